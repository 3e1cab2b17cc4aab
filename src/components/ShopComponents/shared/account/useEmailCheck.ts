import { computed, reactive, ref, watch } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import { useRouter } from 'vue-router';
import { appconfig } from '@/config/appconfig';
import { goTo } from '@/platform/navigation';
import { clientLoggingService } from '@/services/clientLoggingService';
import { danishOr, i18n } from '@/services/i18n';
import { personService } from '@/services/personService';
import type { PersonExistsAnswer } from '@/services/personService';
import { ownAddress } from '@/services/utils/address';
import { createValidationRules } from '@/services/utils/formRules';
import type { FormRule } from '@/services/utils/formRules';
import { useStore } from '@/store/core';
import { pageIsLeft } from '../pages/leavePage';
import { useIsLeft } from '../pages/useIsLeft';

export interface EmailCheck {
  userEmailForm: { value: string; rules: FormRule[] };
  loginButtonDisabled: ComputedRef<boolean>;
  /** A sign-in is on its way. */
  loading: Ref<boolean>;
  /** Why the last try came to nothing, for the customer; empty once they type or try again. */
  problem: Ref<string>;
  /** The address belongs to a member of the partner's benefit, who needs no sign-in. */
  isMemberDialogOpen: Ref<boolean>;
  /** Looks the address up: members get the dialog, known customers the log-in, all others the sign-up. */
  submitEmail: () => Promise<void>;
  /** Leaves for the identity provider's log-in, or for its registration. */
  redirectToIdp: (userExists?: boolean) => Promise<void>;
}

/** Sign-in by e-mail, for the log-in pages of all templates. */
export function useEmailCheck(): EmailCheck {
  const store = useStore();
  const router = useRouter();
  const userEmailForm = reactive({ value: '', rules: [createValidationRules(i18n.t).email] });
  const loading = ref(false);
  const problem = ref('');
  const isMemberDialogOpen = ref(false);
  const isLeft = useIsLeft();

  const loginButtonDisabled = computed(
    () => !userEmailForm.value || userEmailForm.rules.some((rule) => rule(userEmailForm.value) !== true),
  );

  /** Another address belongs to another person: nothing of the stored one is kept. */
  const personWith = (email: string) =>
    store.getters.personData?.email === email ? { ...store.getters.personData, email } : { email };

  async function lookUp(): Promise<NonNullable<PersonExistsAnswer['person']>['data']> {
    const { data } = await personService.verifyPersonExistsByEmail(appconfig.tenantId, userEmailForm.value);
    if (data.person?.success === true) return data.person.data;
    void clientLoggingService.postErrorToServer({ msg: 'Person service not available.' });
    return undefined;
  }
  const userExists = async () => Boolean((await lookUp())?.data?.personExists);
  const isDevazuzezuUser = async () => Boolean((await lookUp())?.devazuZezuData?.devazuZezuEmailExists);

  async function submitEmail(): Promise<void> {
    if (loginButtonDisabled.value || loading.value || !appconfig.tenantConfig.externalIdp) return;
    await whileBusy(async () => {
      await store.dispatch('PERSON_DATA_SET', personWith(userEmailForm.value));
      const isKnown = await userExists();
      const isPartners = await isDevazuzezuUser();
      if (isLeft()) return;
      if (isPartners) isMemberDialogOpen.value = true;
      else if (isKnown) await leaveForProvider(true);
      else await goTo('/sign-up');
    });
  }

  async function redirectToIdp(userExists = false): Promise<void> {
    if (loginButtonDisabled.value || loading.value) return;
    await whileBusy(() => leaveForProvider(userExists));
  }

  async function leaveForProvider(userExists: boolean): Promise<void> {
    const { serverData, isSubscribeFlow } = store.getters;
    if (!serverData.idpService) return;
    const inApp = appconfig.mobile.isMobileApp();
    const returnTo = ownAddress() + (isSubscribeFlow ? '/initialize-subscription' : '/');
    const { loginWithIdp } = await import('@/services/identity');
    await loginWithIdp(null, serverData.idpService, inApp, ownAddress(), router, userEmailForm, userExists, returnTo);
    if (!inApp) await pageIsLeft();
  }

  watch(
    () => userEmailForm.value,
    () => (problem.value = ''),
  );

  async function whileBusy(task: () => Promise<void>): Promise<void> {
    loading.value = true;
    problem.value = '';
    try {
      await task();
    } catch (failure) {
      problem.value = danishOr(
        'Vi kan ikke logge dig ind lige nu. Prøv igen.',
        'We can’t log you in right now. Please try again.',
      );
      throw failure;
    } finally {
      loading.value = false;
    }
  }

  return { userEmailForm, loginButtonDisabled, loading, problem, isMemberDialogOpen, submitEmail, redirectToIdp };
}
