/** Sections and footers that belong to one tenant. Each is loaded when a page names it. */
import { defineAsyncComponent } from 'vue';
import type { Component } from 'vue';
import type { ForBrandsOf, TenantId } from '@/config/tenants/tenantIds';

const footers: ForBrandsOf<'defaultGlobalTemplate', Component> = {
  1: defineAsyncComponent(() => import('../Tenants/footer/FooterTid1.vue')),
  2: defineAsyncComponent(() => import('../Tenants/footer/FooterTid2.vue')),
  3: defineAsyncComponent(() => import('../Tenants/footer/FooterTid3.vue')),
  5: defineAsyncComponent(() => import('../Tenants/footer/FooterTid5.vue')),
};
export const footerOf = (tenantId: TenantId): Component | undefined => footers[tenantId];

/** By the names that catalogs carry. */
const sections: Record<string, Component> = {
  'Tid2/Inspiration': defineAsyncComponent(() => import('../Tenants/info/InspirationTid2.vue')),
  'Tid2/TradingConditions': defineAsyncComponent(() => import('../Tenants/legal/TradingConditionsTid2.vue')),
  'Tid3/Inspiration': defineAsyncComponent(() => import('../Tenants/info/InspirationTid3.vue')),
  'Tid3/Handelsbetingelser': defineAsyncComponent(() => import('../Tenants/info/HandelsbetingelserTid3.vue')),
  'Tid3/LeafletSection': defineAsyncComponent(() => import('../Tenants/strips/LeafletSectionTid3.vue')),
  'Tid3/InspirationStrip': defineAsyncComponent(() => import('../Tenants/strips/InspirationStripTid3.vue')),
  'Tid3/MobileAppSection': defineAsyncComponent(() => import('../Tenants/strips/MobileAppSectionTid3.vue')),
  'Tid5/WineSelling': defineAsyncComponent(() => import('../Tenants/info/WineSelligTid5.vue')),
  'Tid5/Inspiration': defineAsyncComponent(() => import('../Tenants/info/InspirationTid5.vue')),
  'Tid5/InspirationStrip': defineAsyncComponent(() => import('../Tenants/strips/InspirationStripTid5.vue')),
  'Tid5/Handelsbetingelser': defineAsyncComponent(() => import('../Tenants/info/HandelsbetingelserTid5.vue')),
};
/** The sections that draw what the catalog's element holds. */
const withData = ['Tid3/LeafletSection', 'Tid3/MobileAppSection', 'Tid5/InspirationStrip'];

export function sectionOf(element: Record<string, unknown>): { view: Component; inputs: object } | undefined {
  const name = String(element['component']);
  const view = Object.hasOwn(sections, name) ? sections[name] : undefined;
  return view && { view, inputs: withData.includes(name) ? { data: element } : {} };
}
