import { computed, reactive, ref, watch } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import { useRouter } from 'vue-router';
import { appconfig } from '@/config/appconfig';
import { goTo, isBehind } from '@/platform/navigation';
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
import { signInOrigin } from './completeSignIn';

export interface EmailCheck {
  userEmailForm: { value: string; rules: FormRule[] };
  loginButtonDisabled: ComputedRef<boolean>;
  /** A sign-in is on its way: the address can't be changed. */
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
  sessionStorage.setItem(signInOrigin, ['/checkout', '/table-serving'].find(isBehind) ?? '');

  const loginButtonDisabled = computed(
    () => !userEmailForm.value || userEmailForm.rules.some((rule) => rule(userEmailForm.value) !== true),
  );

  async function lookUp(email: string): Promise<NonNullable<PersonExistsAnswer['person']>['data']> {
    const { data } = await personService.verifyPersonExistsByEmail(appconfig.tenantId, email);
    if (data.person?.success === true) return data.person.data;
    void clientLoggingService.postErrorToServer({ msg: 'Person service not available.' });
    return undefined;
  }

  const submitEmail = () =>
    whileBusy(async (email) => {
      if (!appconfig.tenantConfig.externalIdp) return;
      const isKnown = Boolean((await lookUp(email))?.data?.personExists);
      const isPartners = Boolean((await lookUp(email))?.devazuZezuData?.devazuZezuEmailExists);
      if (isLeft()) return;
      if (isPartners) isMemberDialogOpen.value = true;
      else if (isKnown) await leaveForProvider(email, { userExists: true });
      else {
        await beginSignUp(email);
        await goTo('/sign-up');
      }
    });

  const redirectToIdp = (userExists = false) => whileBusy((email) => leaveForProvider(email, { userExists }));

  /** Another address belongs to another person: nothing is kept of what was typed for the one before. */
  function beginSignUp(email: string): Promise<void> {
    const { signUpData } = store.getters;
    return store.dispatch('SIGN_UP_DATA_SET', signUpData?.email === email.toLowerCase() ? signUpData : { email });
  }

  async function leaveForProvider(email: string, { userExists }: { userExists: boolean }): Promise<void> {
    const { serverData, isSubscribeFlow } = store.getters;
    if (!serverData.idpService) return;
    await beginSignUp(email);
    const inApp = appconfig.mobile.isMobileApp();
    const returnTo = ownAddress() + (isSubscribeFlow ? '/initialize-subscription' : '/');
    const { loginWithIdp } = await import('@/services/identity');
    await loginWithIdp(
      null,
      serverData.idpService,
      inApp,
      ownAddress(),
      router,
      { value: email },
      userExists,
      returnTo,
    );
    if (!inApp) await pageIsLeft();
  }

  watch(
    () => userEmailForm.value,
    () => (problem.value = ''),
  );

  /** The address as it is at the press: the field is locked until the task has ended. */
  async function whileBusy(task: (email: string) => Promise<void>): Promise<void> {
    if (loginButtonDisabled.value || loading.value) return;
    loading.value = true;
    problem.value = '';
    try {
      await task(userEmailForm.value);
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
