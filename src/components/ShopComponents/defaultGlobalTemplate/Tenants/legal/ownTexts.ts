/** The legal texts that a brand has in its shop. The others publish theirs elsewhere: `legalDocuments`. */
import { defineAsyncComponent } from 'vue';
import type { Component } from 'vue';
import type { TenantId } from '@/config/tenants/tenantIds';

const tradingConditions: Record<TenantId, Component | undefined> = {
  1: defineAsyncComponent(() => import('./TradingConditionsTid1.vue')),
  2: defineAsyncComponent(() => import('./TradingConditionsTid2.vue')),
  3: defineAsyncComponent(() => import('./TradingConditionsTid3.vue')),
  5: defineAsyncComponent(() => import('./TradingConditionsTid5.vue')),
  6: undefined,
  100: undefined,
};
const privacyPolicies: Record<TenantId, Component | undefined> = {
  1: undefined,
  2: undefined,
  3: defineAsyncComponent(() => import('./PrivacyPolicyTid3.vue')),
  5: undefined,
  6: undefined,
  100: undefined,
};

/** What customers agree to when they order. */
export const tradingConditionsOf = (tenantId: TenantId): Component | undefined => tradingConditions[tenantId];
export const privacyPolicyOf = (tenantId: TenantId): Component | undefined => privacyPolicies[tenantId];
