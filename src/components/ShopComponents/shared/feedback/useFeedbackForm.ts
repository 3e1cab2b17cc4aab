/*
 * Holds the state of a feedback form, checks it and sends it to the server. Email and phone start
 * from what the store knows, and `canSend` is derived from the fields, the phone and the consent.
 * `send` stops unless `canSend` holds, goes through `useSending`, and on failure fills `problem`
 * before it rejects. After success the desktop channel notes the feedback in the store, while
 * other channels move to another page.
 */
import { computed, reactive, ref, watch } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import { isCompletePhone, phoneCountries } from '@/components/ui/telephone';
import { appconfig } from '@/config/appconfig';
import { replaceWith } from '@/platform/navigation';
import { feedbackService } from '@/services/feedbackService';
import { i18n, missingText } from '@/services/i18n';
import type { NamesIn } from '@/services/i18n';
import { createValidationRules, validateForm } from '@/services/utils/formRules';
import type { FormRule } from '@/services/utils/formRules';
import { useStore } from '@/store/core';
import type { StoreGetters } from '@/store/core';
import { danishPhone } from '../contact/knownCustomer';
import { useIsLeft } from '../pages/useIsLeft';
import { useSending } from '../payment/useSending';

const texts = 'globalSharedComponents.shop.userFeedback';
/**
 * Inclusive in the form's own rule: 1000 characters pass, 1001 do not.
 */
export const longestMessage = 1000;

/** What the server objects to, and the text that tells the customer. */
const errorKeys: Record<string, NamesIn<`${typeof texts}.errors`>> = {
  "'emailAddress' is missing.": 'missingEmail',
  "'emailAddress' must be valid email.": 'invalidEmail',
  'Message should have less than 1000 characters!': 'messageTooLong',
  'Message is required!': 'messageRequired',
  "'message' must be a text.": 'messageNotAText',
  "'phoneNumber' must be valid telephone number.": 'invalidPhoneNumber',
  "'orderNumber' must be a text.": 'invalidOrderNumber',
};

/**
 * Goes through the fields in a fixed order, whatever order the server used. A text that
 * `errorKeys` does not list drops out, and a failure of another shape gives an empty string, on
 * which `send` relies to fall back to its general text.
 */
function objections(failure: unknown): string {
  type Refused = { response?: { data?: { data?: { validationResult?: Record<string, string[] | undefined> } } } };
  const found = (failure as Refused | undefined)?.response?.data?.data?.validationResult ?? {};
  return ['emailAddress', 'message', 'phoneNumber', 'orderNumber']
    .flatMap((field) => found[field] ?? [])
    .flatMap((text) => errorKeys[text] ?? [])
    .map((name) => i18n.t(`${texts}.errors.${name}`))
    .join(' ');
}

export interface FeedbackForm {
  fields: Record<'email' | 'message', { value: string; rules: FormRule[] }>;
  phoneNumber: Ref<string>;
  /** Two letters. */
  country: Ref<string | undefined>;
  /** Wrong are only numbers that were begun. */
  isPhoneValid: ComputedRef<boolean>;
  hasConsent: Ref<boolean>;
  canSend: ComputedRef<boolean>;
  isSending: Readonly<Ref<boolean>>;
  /** Why the last try came to nothing. */
  problem: Ref<string>;
  send: () => Promise<void>;
}

/**
 * `??` moves on only from null or undefined: the person's number goes before `tel`, and the last
 * resort is an empty string, which the form accepts.
 */
const knownPhone = ({ getUserData: data, personData: person = {} }: StoreGetters): string =>
  danishPhone(person) ?? danishPhone({ phone: data.tel }) ?? '';

/** A message to the brand, about the last order if there was one. */
export function useFeedbackForm(): FeedbackForm {
  const { commit, getters } = useStore();
  const isDesktop = appconfig.channelAlias() === 'desktopBrowser';
  const { email } = createValidationRules(i18n.t);
  const text = (name: NamesIn<typeof texts>) => i18n.t(`${texts}.${name}`);
  const isFilled: FormRule = (value) => Boolean(value) || text('requiredVorlen');

  const fields = reactive({
    email: {
      value: getters.personData?.email || getters.getUserData.email || '',
      rules: [isFilled, (value: unknown) => email(value) === true || text('invalidEmail')],
    },
    message: {
      value: '',
      rules: [isFilled, (value: unknown) => String(value).length <= longestMessage || text('errors.messageTooLong')],
    },
  });
  const phoneNumber = ref(knownPhone(getters));
  const country = ref<string>();
  const hasConsent = ref(false);
  const isPhoneValid = computed(() => !phoneNumber.value || isCompletePhone(phoneNumber.value, country.value ?? ''));
  const canSend = computed(() => validateForm(fields) && isPhoneValid.value && hasConsent.value);

  const { isSending, hasFailed, send: sendOnce } = useSending();
  const isLeft = useIsLeft();
  const problem = ref('');
  // Vue watches a reactive object in this list deeply, so typing in `fields.email.value` clears
  // the text too. Country and consent are not watched and leave it standing.
  watch([fields, phoneNumber], () => (problem.value = ''));

  async function send(): Promise<void> {
    if (!canSend.value) return;
    problem.value = '';
    const { lastOrderNumber } = getters;
    const subject = text('subject');
    // The phone number goes out with its country code in front: code 45 and 20123456 become
    // +4520123456. An empty one goes as null.
    try {
      await sendOnce(() =>
        feedbackService.send({
          emailAddress: fields.email.value,
          phoneNumber: phoneNumber.value ? `+${phoneCountries[country.value ?? '']?.code}${phoneNumber.value}` : null,
          message: fields.message.value,
          orderNumber: lastOrderNumber ? String(lastOrderNumber) : null,
          subject: subject === missingText ? 'Tak for din feedback' : subject,
        }),
      );
    } catch (failure) {
      // Named objections win over the general text, which needs `hasFailed`. The error is thrown
      // on, so the caller has to handle the rejection, and nothing below runs.
      problem.value = objections(failure) || (hasFailed.value ? text('notSent') : '');
      throw failure;
    }
    // Who has left the page during the request is not pulled to another one.
    if (isDesktop) commit('FEEDBACK_LEFT', true);
    else if (!isLeft()) await replaceWith('/feedback-completed');
  }

  return { fields, phoneNumber, country, isPhoneValid, hasConsent, canSend, isSending, problem, send };
}
