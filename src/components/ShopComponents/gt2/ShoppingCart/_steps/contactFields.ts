/** What each brand asks of its customers, filled with what is known of this one. */
import { appconfig } from '@/config/appconfig';
import { rulesByTenant } from '@/config/tenants/brandRules';
import { i18n } from '@/services/i18n';
import type { NamesIn } from '@/services/i18n';
import { createValidationRules } from '@/services/utils/formRules';
import type { StoreGetters } from '@/store/core';
import { signedInEmail } from '../../../shared/contact/knownCustomer';
import { personFields } from '../../../shared/contact/personFields';
import type { ContactFields } from '../../../shared/contact/useContactForm';

type FieldsOf = (getters: StoreGetters) => ContactFields;

const { t } = i18n;
const text = (name: NamesIn<'shopComponents.gt2.shoppingCart_steps.shoppingCartStepUserData'>) =>
  t(`shopComponents.gt2.shoppingCart_steps.shoppingCartStepUserData.${name}`);
/**
 * Inside the rules lists email means this check, not the field with the same name.
 */
const { email, required } = createValidationRules(t);

/**
 * The address of the signed-in customer goes before the stored one. Since ?? passes over null and
 * undefined alone, an empty string from signedInEmail would be kept. The texts are looked up when
 * the fields are built, not when the module loads.
 */
const brixo: FieldsOf = (getters) => ({
  email: {
    value: signedInEmail(getters) ?? getters.getUserData.email ?? '',
    label: text('email'),
    hint: text('emailHint'),
    rules: [required, email],
  },
});

/**
 * The person fields come first and devazuzezuId is added to them; it is given no rules here.
 */
const vorlen: FieldsOf = (getters) => ({
  ...personFields(getters, {
    name: text('nameRequired'),
    email: text('emailRequired'),
    emailNewsletter: t('shopComponents.gt2.signUp.emailNotifications'),
    tel: text('phoneNumRequired'),
    isMissing: text('requiredVorlen'),
    isNoEmail: text('invalidEmail'),
    isNoPhone: text('InvalidPhone'),
  }),
  devazuzezuId: { value: getters.getUserData.devazuzezuId ?? '', label: text('devazuzezuId') },
});

const fieldsOf = rulesByTenant('gt2', { 6: brixo, 100: vorlen });
/**
 * The tenant is looked up at each call, so loading this module does not fix the brand.
 */
export const contactFields: FieldsOf = (getters) => fieldsOf(appconfig.tenantId)(getters);
