import { computed, reactive } from 'vue';
import type { ComputedRef } from 'vue';
import { validateForm } from '@/services/utils/formRules';
import type { FormRule } from '@/services/utils/formRules';
import { useStore } from '@/store/core';

/** The fields that a brand asks for, as they are filled at first. */
export type ContactFields = {
  email: ContactField<string>;
  name?: ContactField<string>;
  tel?: ContactField<string>;
  devazuzezuId?: ContactField<string>;
  emailNewsletter?: ContactField<boolean>;
};
interface ContactField<T> {
  value: T;
  rules?: readonly FormRule[];
}

export interface ContactForm {
  fields: ContactFields;
  isValid: ComputedRef<boolean>;
  /** Writes all fields into the contact data of the order. */
  keep: () => Promise<void>;
}

export function useContactForm(filled: ContactFields): ContactForm {
  const { dispatch } = useStore();
  const fields = reactive(filled);
  const isValid = computed(() => validateForm(fields));
  const values = () => Object.fromEntries(Object.entries(fields).map(([name, { value }]) => [name, value]));
  return { fields, isValid, keep: () => dispatch('USER_DATA_SET', values()) };
}
