import { phoneMask } from '@/components/ui/telephone';
import { i18n } from '@/services/i18n';
import { createValidationRules } from '@/services/utils/formRules';
import type { FormRule } from '@/services/utils/formRules';
import type { StoreGetters } from '@/store/core';
import { orderInHand } from '@/store/orderInHand';
import { danishPhone, fullName } from './knownCustomer';
import type { ContactFields } from './useContactForm';

type PersonField = 'name' | 'email' | 'emailNewsletter' | 'tel';
/** The labels, and what is wrong with an answer. */
type PersonWords = Record<PersonField | 'isMissing' | 'isNoEmail' | 'isNoPhone', string>;

const saying =
  (message: string, rule: FormRule): FormRule =>
  (value) =>
    rule(value) === true || message;

/**
 * Who fetches the food. Whoever is signed in finds the answers filled in, then whoever has ordered before. What was typed
 * for this order comes first: it may be for a friend.
 */
export function personFields(getters: StoreGetters, words: PersonWords): Required<Pick<ContactFields, PersonField>> {
  const { getUserData: data, personData } = getters;
  const person = data.typedFor === orderInHand(getters) ? {} : (personData ?? {});
  const { email, phone, required } = createValidationRules(i18n.t);
  const isFilled = saying(words.isMissing, required);
  return {
    name: {
      value: fullName(person) || data.name || '',
      label: words.name,
      placeholder: i18n.t('common.contact.namePlaceholder'),
      maxlength: 20,
      rules: [isFilled],
    },
    email: {
      value: person.email || data.email || '',
      label: words.email,
      placeholder: i18n.t('common.contact.emailPlaceholder'),
      rules: [isFilled, saying(words.isNoEmail, email)],
    },
    emailNewsletter: {
      value: Boolean(person.consents?.emailNewsletter || data.emailNewsletter),
      label: words.emailNewsletter,
    },
    tel: {
      value: danishPhone(person) || data.tel || '',
      label: words.tel,
      placeholder: '12 34 56 78',
      mask: phoneMask('DK'),
      rules: [isFilled, saying(words.isNoPhone, phone)],
    },
  };
}
