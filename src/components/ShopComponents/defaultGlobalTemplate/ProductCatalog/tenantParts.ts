/** Sections and footers that belong to one tenant. Each is loaded when a page names it. */
import type { Component } from 'vue';
import { partOnDemand } from '@/components/UtilityComponents/partOnDemand';
import type { ForBrandsOf, TenantId } from '@/config/tenants/tenantIds';

/**
 * Each import stands inside an arrow function, so building this table does not itself start
 * loading a footer; a static import would bring in all of them along with this module.
 */
const footers: ForBrandsOf<'defaultGlobalTemplate', Component> = {
  1: partOnDemand(() => import('../Tenants/footer/FooterTid1.vue')),
  2: partOnDemand(() => import('../Tenants/footer/FooterTid2.vue')),
  3: partOnDemand(() => import('../Tenants/footer/FooterTid3.vue')),
  5: partOnDemand(() => import('../Tenants/footer/FooterTid5.vue')),
};
/**
 * Undefined for a tenant without an entry, so the caller has to cope with having no footer.
 */
export const footerOf = (tenantId: TenantId): Component | undefined => footers[tenantId];

/** By the names that catalogs carry. */
const sections: Record<string, Component> = {
  'Tid2/Inspiration': partOnDemand(() => import('../Tenants/info/InspirationTid2.vue')),
  'Tid2/TradingConditions': partOnDemand(() => import('../Tenants/legal/TradingConditionsTid2.vue')),
  'Tid3/Inspiration': partOnDemand(() => import('../Tenants/info/InspirationTid3.vue')),
  'Tid3/Handelsbetingelser': partOnDemand(() => import('../Tenants/info/HandelsbetingelserTid3.vue')),
  'Tid3/LeafletSection': partOnDemand(() => import('../Tenants/strips/LeafletSectionTid3.vue')),
  'Tid3/InspirationStrip': partOnDemand(() => import('../Tenants/strips/InspirationStripTid3.vue')),
  'Tid3/MobileAppSection': partOnDemand(() => import('../Tenants/strips/MobileAppSectionTid3.vue')),
  'Tid5/WineSelling': partOnDemand(() => import('../Tenants/info/WineSelligTid5.vue')),
  'Tid5/Inspiration': partOnDemand(() => import('../Tenants/info/InspirationTid5.vue')),
  'Tid5/InspirationStrip': partOnDemand(() => import('../Tenants/strips/InspirationStripTid5.vue')),
  'Tid5/Handelsbetingelser': partOnDemand(() => import('../Tenants/info/HandelsbetingelserTid5.vue')),
};
/** The sections that draw what the catalog's element holds. */
const withData = ['Tid3/LeafletSection', 'Tid3/MobileAppSection', 'Tid5/InspirationStrip'];

export function sectionOf(element: Record<string, unknown>): { view: Component; inputs: object } | undefined {
  // An element without a component becomes the text "undefined", which is no key of the table and
  // so finds no section.
  const name = String(element['component']);
  // The name comes from catalog data. A plain lookup of "toString" would find the function that
  // objects inherit and hand it on as a view; only the table's own keys count.
  const view = Object.hasOwn(sections, name) ? sections[name] : undefined;
  // An unknown name gives undefined as a whole. 'Tid3/LeafletSection' gets { data: element },
  // 'Tid2/Inspiration' an empty object, so a section that needs the element must also be listed in
  // withData.
  return view && { view, inputs: withData.includes(name) ? { data: element } : {} };
}
