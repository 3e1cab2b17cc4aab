/** The footers of brands whose catalog has none. */
import { appconfig } from '@/config/appconfig';
import { groupPrivacyPolicy } from '../../legalDocuments';
import { kestrup, lundo, marvik } from '../contacts';
import type { FooterColumn, FooterEntry } from './footerColumns';

/**
 * An entry for a page of the shop. What is reported falls back to the entry's own link and name.
 * Lundo's allergen entry passes all four values, so it reports "Allergener" at "/category/20"
 * while the link keeps its section.
 */
const page = (name: string, link: string, path = link, pageName = name): FooterEntry => ({
  name,
  link,
  pageView: [pageName, path],
});
/**
 * One object shared by all three footers, so a change made to it in one would show in the others.
 */
const terms = page('Handelsbetingelser', '/handelsbetingelser');
/** The phone app asks for no consent to cookies. */
const cookies = (): FooterEntry[] => (appconfig.mobile.isMobileApp() ? [] : [page('Cookies', '/cookies')]);
/**
 * Marvik spreads this into a new entry to add `openInDialog`, which keeps the flag out of the
 * other two footers.
 */
const privacy = { name: 'Privatlivspolitik', link: groupPrivacyPolicy };
/** The shop as browsers find it, also for the phone app. */
const inBrowser = (path: string): string => appconfig.mobile.getBaseUrl() + path;
/**
 * A marker without links, which `readColumns` turns into the hours. Because it is present, an
 * entry with neither name nor header would show the hours as well.
 */
const openingHours = { showOpeningHoursColumn: true };

/** The heating guides stand on the first page of information. */
export const marvikFooter = (guidesPath: string): FooterColumn[] => [
  [
    { name: 'Kundeservice', link: marvik.customerService },
    { name: 'Find din Marvik', link: marvik.storeFinder },
    { ...privacy, openInDialog: true },
    terms,
    ...cookies(),
  ],
  [
    { name: 'Fester & Gæster', link: `${marvik.site}/fester-og-gaester` },
    { name: 'Info om allergener', link: inBrowser('/category/70/'), inSameWindow: true },
    page('Varmevejledninger', guidesPath),
    page('Se kontrolrapport', '/shops'),
    page('Om os', '/category/70'),
  ],
  openingHours,
];

/**
 * A function, so that the cookie entry and the base address are worked out at each call.
 */
export const lundoFooter = (): FooterColumn[] => [
  [
    { name: 'Kundeservice', link: lundo.helpCentre },
    { name: 'Find din Lundo', link: inBrowser('/category/20?section=FindLundo/') },
    privacy,
    ...cookies(),
  ],
  [
    terms,
    page('Info om allergener', '/category/20?section=Allergener/', '/category/20', 'Allergener'),
    { name: 'Se informationer om din lokale Lundo', link: lundo.storeFinder },
  ],
  openingHours,
];

/**
 * The titles carry `header` instead of `name`; `readColumns` accepts either. The first title is
 * also a link, the second is text only.
 */
export const kestrupFooter = (): FooterColumn[] => [
  [
    { header: 'Kundeservice', link: kestrup.contactForm },
    { name: 'Find din Kestrup', link: kestrup.storeFinder },
    { name: 'Reklamationspolitik', link: `${kestrup.site}/reklamation` },
    privacy,
    ...cookies(),
  ],
  [
    { header: 'Information' },
    { name: 'Følg os på facebook', link: 'https://www.facebook.com/smagkestrup' },
    terms,
    page('Allergener', '/category/25?section=Allergener', '/category/25/'),
    { name: 'Smiley rapport', link: `${appconfig.tenantConfig.smileyReportsSearchUrl}/?k=kestrup` },
  ],
  openingHours,
];
