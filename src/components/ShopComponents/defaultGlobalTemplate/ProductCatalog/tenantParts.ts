/** Sections and footers that belong to one tenant. Each is loaded when a page names it. */
import { defineAsyncComponent } from 'vue';
import type { Component } from 'vue';

const files = import.meta.glob<{ default: Component }>([
  '../**/{FooterTid1,FooterTid2,FooterTid3,FooterTid5}.vue',
  '../**/{InspirationTid2,TradingConditionsTid2,InspirationTid3,HandelsbetingelserTid3,LeafletSectionTid3}.vue',
  '../**/{InspirationStripTid3,MobileAppSectionTid3,WineSelligTid5,InspirationTid5,InspirationStripTid5}.vue',
  '../**/HandelsbetingelserTid5.vue',
  '../**/{TradingConditionsTid1,TradingConditionsTid3,TradingConditionsTid5,PrivacyPolicyTid3}.vue',
]);

/** By the names that catalogs carry. */
const sections: Record<string, string> = {
  'Tid2/Inspiration': 'InspirationTid2',
  'Tid2/TradingConditions': 'TradingConditionsTid2',
  'Tid3/Inspiration': 'InspirationTid3',
  'Tid3/Handelsbetingelser': 'HandelsbetingelserTid3',
  'Tid3/LeafletSection': 'LeafletSectionTid3',
  'Tid3/InspirationStrip': 'InspirationStripTid3',
  'Tid3/MobileAppSection': 'MobileAppSectionTid3',
  'Tid5/WineSelling': 'WineSelligTid5',
  'Tid5/Inspiration': 'InspirationTid5',
  'Tid5/InspirationStrip': 'InspirationStripTid5',
  'Tid5/Handelsbetingelser': 'HandelsbetingelserTid5',
};
/** The sections that draw what the catalog's element holds. */
const withData = ['Tid3/LeafletSection', 'Tid3/MobileAppSection', 'Tid5/InspirationStrip'];

const loaded = new Map<string, Component | undefined>();
function partOf(name: string | undefined): Component | undefined {
  if (!name) return undefined;
  if (!loaded.has(name)) {
    const load = Object.entries(files).find(([path]) => path.endsWith(`/${name}.vue`))?.[1];
    loaded.set(name, load && defineAsyncComponent(load));
  }
  return loaded.get(name);
}

export const footerOf = (tenantId: number): Component | undefined => partOf(`FooterTid${tenantId}`);
/** What customers agree to when they order. */
export const tradingConditionsOf = (tenantId: number): Component | undefined =>
  partOf(`TradingConditionsTid${tenantId}`);
export const privacyPolicyOf = (tenantId: number): Component | undefined => partOf(`PrivacyPolicyTid${tenantId}`);

export function sectionOf(element: Record<string, unknown>): { view: Component; inputs: object } | undefined {
  const name = String(element['component']);
  const view = partOf(Object.hasOwn(sections, name) ? sections[name] : undefined);
  return view && { view, inputs: withData.includes(name) ? { data: element } : {} };
}
