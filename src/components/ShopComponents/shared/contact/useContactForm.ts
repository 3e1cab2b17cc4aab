import { computed, onMounted, reactive } from 'vue';
import type { ComputedRef } from 'vue';
import type { FieldMask } from '@/components/ui/fieldRule';
import { phoneDigits } from '@/domain/values/phoneDigits';
import { validateForm } from '@/services/utils/formRules';
import type { FormRule } from '@/services/utils/formRules';
import { useStore } from '@/store/core';
import { orderInHand } from '@/store/orderInHand';
import { useSending } from '../payment/useSending';
import type { Sending } from '../payment/useSending';
import { syncNewsletter } from './syncNewsletter';

/** One question, in the brand's words, with the answer that is known already. */
export interface ContactField<T = string> {
  value: T;
  label: string;
  hint?: string;
  placeholder?: string;
  mask?: FieldMask;
  maxlength?: number;
  rules?: readonly FormRule[];
}

/** What a screen asks for. The order keeps each answer under the same name. */
export interface ContactFields {
  name?: ContactField;
  email: ContactField;
  /** The address once more, against slips. */
  repeatEmail?: ContactField;
  emailNewsletter?: ContactField<boolean>;
  tel?: ContactField;
  /** The number of a partner's member. Only members know where to press for the field. */
  devazuzezuId?: ContactField;
}

export interface ContactForm {
  fields: ContactFields;
  isValid: ComputedRef<boolean>;
  /** The answers differ from those that are kept. */
  isChanged: ComputedRef<boolean>;
  isSending: Sending['isSending'];
  /** Writes all answers into the contact data of the order. */
  keep: () => Promise<void>;
  /** Keeps the answers and, if they are valid, hands them in with the order and goes on. */
  submit: () => Promise<void>;
}

export interface ContactFormOptions {
  /** What follows once the data are handed in. The checkout of the phones and of the default template follows the store. */
  next?: () => unknown;
  /** The device remembers the customer from now on. A screen that asks about it passes false. */
  remembers?: boolean;
}

export function useContactForm(
  filled: ContactFields,
  { next, remembers = true }: ContactFormOptions = {},
): ContactForm {
  const store = useStore();
  const { dispatch, getters } = store;
  const fields = reactive(filled);
  const answers = () =>
    (Object.entries(fields) as [keyof ContactFields, ContactField<string | boolean>][]).map(
      ([name, { value }]) => [name, name === 'tel' ? phoneDigits(String(value)) : value] as const,
    );
  const isValid = computed(() => validateForm({ ...fields }));
  const isChanged = computed(() =>
    answers().some(([name, value]) => value !== (getters.getUserData[name] ?? emptyAnswer(value))),
  );
  let stored = getters.getUserData;
  let kept = Object.fromEntries(answers());
  async function write(given: ReturnType<typeof answers>): Promise<void> {
    kept = Object.fromEntries(answers());
    const written = Object.fromEntries(given);
    stored = { ...stored, ...written };
    await dispatch('USER_DATA_SET', { ...written, typedFor: orderInHand(getters) });
  }
  /** What another tab has stored since, and nobody has changed here, is left as it is. */
  const keep = () =>
    write(answers().filter(([name, value]) => value !== kept[name] || getters.getUserData[name] === stored[name]));

  const { isSending, send } = useSending();
  const submit = () =>
    send(async () => {
      await write(answers());
      if (!isValid.value) return;
      await dispatch('CART_SUBMIT_USER_DATA');
      // The customer does not wait for the list.
      if (fields.emailNewsletter) void syncNewsletter(store);
      await next?.();
    });

  onMounted(async () => {
    if (remembers && !getters.getUserDataIsPersisted) await dispatch('USER_DATA_PERSIST_TOGGLE', true);
  });
  return { fields, isValid, isChanged, isSending, keep, submit };
}

const emptyAnswer = (value: string | boolean) => (typeof value === 'boolean' ? false : '');
