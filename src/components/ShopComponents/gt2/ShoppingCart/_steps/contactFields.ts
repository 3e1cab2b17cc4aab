/** What each brand asks of its customers, filled with what is known of this one. */
import { appconfig } from '@/config/appconfig';
import { rulesByTenant } from '@/config/tenants/brandRules';
import { i18n } from '@/services/i18n';
import { createValidationRules } from '@/services/utils/formRules';
import type { StoreGetters } from '@/store/core';
import { signedInEmail } from '../../../shared/contact/knownCustomer';
import { personFields } from '../../../shared/contact/personFields';
import type { ContactFields } from '../../../shared/contact/useContactForm';

interface ContactBrand {
  title: string;
  fields: (getters: StoreGetters) => ContactFields;
}

const { t } = i18n;
const texts = 'shopComponents.gt2.shoppingCart_steps.shoppingCartStepUserData';
const { email, required } = createValidationRules(t);

const brixo: ContactBrand = {
  title: 'Information',
  fields: (getters) => ({
    email: {
      value: signedInEmail(getters) ?? getters.getUserData.email ?? '',
      label: 'Email',
      hint: 'Vi bruger kun din email til at sende kvitteringen til dig',
      rules: [required, email],
    },
  }),
};

const vorlen: ContactBrand = {
  title: 'KONTAKTOPLYSNINGER',
  fields: (getters) => ({
    ...personFields(getters, {
      name: 'Navn *',
      email: 'Email *',
      emailNewsletter: t('shopComponents.gt2.signUp.emailNotifications'),
      tel: 'Telefonnummer *',
      isMissing: t(`${texts}.requiredVorlen`),
      isNoEmail: t(`${texts}.invalidEmail`),
      isNoPhone: t(`${texts}.InvalidPhone`),
    }),
    devazuzezuId: { value: getters.getUserData.devazuzezuId ?? '', label: 'Devazuzezu medlems-ID' },
  }),
};

const brandOf = rulesByTenant('gt2', { 6: brixo, 100: vorlen });
export const contactBrand = (): ContactBrand => brandOf(appconfig.tenantId);
