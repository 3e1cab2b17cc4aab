/*
 * Holds what a new customer types on a sign-up page, starting from the sign-up data in the store,
 * and sends them on to register. The computed values judge the fields as they change; keep writes
 * the answers back to the store, and submit does the same before it hands over to the identity
 * provider. Keeping comes first because a browser leaves the page at the hand-over, and what only
 * the fields held would be lost.
 */
import { computed, reactive } from 'vue';
import type { ComputedRef } from 'vue';
import { useRouter } from 'vue-router';
import { isCompletePhone } from '@/components/ui/telephone';
import { appconfig } from '@/config/appconfig';
import { ownAddress } from '@/services/utils/address';
import { useStore } from '@/store/core';
import { danishPhone } from '../contact/knownCustomer';
import { useAttempts } from '../membership/useAttempts';
import type { Attempts } from '../membership/useAttempts';
import { pageIsLeft } from '../pages/leavePage';
import { birthDateOf, isBirthDate } from './birthDate';
import type { BirthDate } from './birthDate';
import { useGuestsOnly } from './useGuestsOnly';

interface SignUpFields {
  firstName: string;
  lastName: string;
  phoneNumber: string;
  /** Two letters. */
  countryCode: string | undefined;
  birthDate: BirthDate;
  emailNewsletter: boolean;
  /** These two are asked of whoever is about to become a member. */
  acceptForbiddenWithdrawal: boolean;
  acceptSubscriptionTerms: boolean;
}

export interface SignUpForm extends Omit<Attempts, 'attempt'> {
  fields: SignUpFields;
  isPhoneValid: ComputedRef<boolean>;
  isReadyToSubmit: ComputedRef<boolean>;
  /** Remembers the answers: the account is made of them when the customer comes back from the identity provider. */
  keep: () => Promise<void>;
  /** Leaves for the identity provider's registration. */
  submit: () => Promise<void>;
}

/** What a new customer tells of themselves, for the sign-up pages of all templates. */
export function useSignUpForm(): SignUpForm {
  const store = useStore();
  const { commit, dispatch, getters } = store;
  const router = useRouter();
  const { isBusy, problem, attempt } = useAttempts();
  useGuestsOnly();

  // Read once: what changes in the store later doesn't reach the fields. The names differ on the
  // way back: phone and dateOfBirth are read here, but keep sends phoneNumber and the separate
  // parts of the date.
  const { signUpData: person = {} } = getters;
  const fields = reactive<SignUpFields>({
    firstName: person.firstName ?? '',
    lastName: person.lastName ?? '',
    phoneNumber: danishPhone(person) ?? person.phone ?? '',
    countryCode: person.countryCode?.toUpperCase(),
    birthDate: birthDateOf(person.dateOfBirth),
    emailNewsletter: Boolean(person.consents?.emailNewsletter),
    acceptForbiddenWithdrawal: Boolean(person.consents?.acceptForbiddenWithdrawal),
    acceptSubscriptionTerms: Boolean(person.consents?.acceptSubscriptionTerms),
  });

  const isPhoneValid = computed(() => isCompletePhone(fields.phoneNumber, fields.countryCode ?? ''));
  const isReadyToSubmit = computed(() => {
    const { firstName, lastName, birthDate, acceptForbiddenWithdrawal, acceptSubscriptionTerms } = fields;
    // Outside the subscribe flow the two acceptances don't count, so a form without them can still
    // be ready.
    const hasConsents = !getters.isSubscribeFlow || (acceptForbiddenWithdrawal && acceptSubscriptionTerms);
    return Boolean(firstName && lastName && isPhoneValid.value && isBirthDate(birthDate) && hasConsents);
  });

  const keep = () => {
    const { firstName, lastName, phoneNumber, countryCode, birthDate, emailNewsletter } = fields;
    // An unfinished date such as 5.5.199 adds no day, month or year to the data, while the other
    // answers are still sent.
    const date = isBirthDate(birthDate) ? birthDate : {};
    return dispatch('SIGN_UP_DATA_SET', { firstName, lastName, phoneNumber, countryCode, emailNewsletter, ...date });
  };

  const submit = () =>
    attempt('shopComponents.gt2.signUp.notOpened', async () => {
      const { featureToggles, isSubscribeFlow, serverData, subscription } = getters;
      if (!isReadyToSubmit.value || !serverData.idpService) return;
      // In this flow isReadyToSubmit has already required both acceptances; keep leaves them out
      // of its data.
      if (isSubscribeFlow) commit('SUBMIT_SUBSCRIPTION_TERMS', true);
      await keep();
      const joins = featureToggles['enableSubscription'] && subscription.type && isSubscribeFlow;
      const returnTo = ownAddress() + (joins ? '/initialize-subscription' : '/');
      // Read after keep, so it is the address the store holds once the dispatch has ended.
      const email = { value: getters.signUpData?.email ?? '' };
      const inApp = appconfig.mobile.isMobileApp();
      const { loginWithIdp } = await import('@/services/identity');
      await loginWithIdp(null, serverData.idpService, inApp, ownAddress(), router, email, { signIn: false }, returnTo);
      // In a browser the attempt stays open until pageIsLeft settles; in the app it ends after
      // loginWithIdp.
      if (!inApp) await pageIsLeft();
    });

  return { fields, isPhoneValid, isReadyToSubmit, isBusy, problem, keep, submit };
}
