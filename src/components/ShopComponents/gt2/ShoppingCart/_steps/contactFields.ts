/** What each brand asks of its customers, filled with what is known of this one. */
import { appconfig } from '@/config/appconfig';
import { i18n } from '@/services/i18n';
import { createValidationRules } from '@/services/utils/formRules';
import type { FormRule } from '@/services/utils/formRules';
import type { StoreGetters } from '@/store/core';
import { danishPhone, fullName, signedInEmail } from '../../../shared/contact/knownCustomer';
import type { ContactFields } from '../../../shared/contact/useContactForm';

interface ContactBrand {
  title: string;
  emailLabel: string;
  emailHint?: string;
  emailExample?: string;
  fields: (getters: StoreGetters) => ContactFields;
}

const { t } = i18n;
const texts = 'shopComponents.gt2.shoppingCart_steps.shoppingCartStepUserData';
const { email, phone, required } = createValidationRules(t);
/** The same rule in the words of another brand. */
const saying =
  (message: () => string, rule: FormRule): FormRule =>
  (value) =>
    rule(value) === true || message();

const brixo: ContactBrand = {
  title: 'Information',
  emailLabel: 'Email',
  emailHint: 'Vi bruger kun din email til at sende kvitteringen til dig',
  fields: (getters) => ({
    email: { value: signedInEmail(getters) ?? getters.getUserData.email ?? '', rules: [required, email] },
  }),
};

const vorlen: ContactBrand = {
  title: 'KONTAKTOPLYSNINGER',
  emailLabel: 'Email *',
  emailExample: 'navn@eksempel.dk',
  fields({ getUserData: data, personData: person = {} }) {
    const isFilled = saying(() => t(`${texts}.requiredVorlen`), required);
    return {
      email: {
        value: person.email || data.email || '',
        rules: [isFilled, saying(() => t(`${texts}.invalidEmail`), email)],
      },
      name: { value: fullName(person) || data.name || '', rules: [isFilled] },
      tel: {
        value: danishPhone(person) || data.tel || '',
        rules: [isFilled, saying(() => t(`${texts}.InvalidPhone`), phone)],
      },
      emailNewsletter: { value: Boolean(person.consents?.emailNewsletter || data.emailNewsletter) },
      devazuzezuId: { value: data.devazuzezuId ?? '' },
    };
  },
};

const brands: Partial<Record<number, ContactBrand>> = { 6: brixo, 100: vorlen };
export const contactBrand = (): ContactBrand => brands[appconfig.tenantId] ?? brixo;
