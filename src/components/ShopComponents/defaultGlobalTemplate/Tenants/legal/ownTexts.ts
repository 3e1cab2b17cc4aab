/** The legal texts that a brand has in its shop. The others publish theirs elsewhere: `legalDocuments`. */
import type { Component } from 'vue';
import { partOnDemand } from '@/components/UtilityComponents/partOnDemand';
import type { ForBrandsOf, TenantId } from '@/config/tenants/tenantIds';

const tradingConditions: ForBrandsOf<'defaultGlobalTemplate', Component> = {
  1: partOnDemand(() => import('./TradingConditionsTid1.vue')),
  2: partOnDemand(() => import('./TradingConditionsTid2.vue')),
  3: partOnDemand(() => import('./TradingConditionsTid3.vue')),
  5: partOnDemand(() => import('./TradingConditionsTid5.vue')),
};
const privacyPolicies: ForBrandsOf<'defaultGlobalTemplate', Component | undefined> = {
  2: undefined,
  3: partOnDemand(() => import('./PrivacyPolicyTid3.vue')),
  5: undefined,
};

/** What customers agree to when they order. */
export const tradingConditionsOf = (tenantId: TenantId): Component | undefined => tradingConditions[tenantId];
export const privacyPolicyOf = (tenantId: TenantId): Component | undefined => privacyPolicies[tenantId];
