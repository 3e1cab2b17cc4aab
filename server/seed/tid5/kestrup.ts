/** Kestrup's delicatessens: dinner for two as often as for twenty. */
import type { SeedData } from '../collections';
import { departments } from '../retail/kitchen';
import { shopsOf } from '../retail/shops';
import { tenant } from '../tenant';
import { openingHours } from '../week';
import { categories } from './pages';
import { products } from './products';

/**
 * Each shop below shares these hours and this tenant. The number passed first is what other
 * records refer to: the sushi rule names uid(4) for Svendborg, and the page about the quay names
 * uid(1) for Havnegade.
 */
const shop = shopsOf({ tenantId: 5, name: 'Kestrup', telephone: '7030', hours: openingHours('10:00-19:00') });

/**
 * Coordinates are written with longitude before latitude. The shared departments are copied one by
 * one, with tenantId after the spread, so that tenant 5 is set without altering the list that
 * other brands import.
 */
export const kestrup: SeedData = {
  tenants: [
    tenant(5, ['postpaidOrdersEnabled', 'searchForProductsAndCategories', 'stepByStepSubproductSelection'], {
      feedbackEmail: 'smag@kestrup.example',
      appUpdateUrls: { appStoreUrl: 'https://kestrup.example/ios', playStoreUrl: 'https://kestrup.example/android' },
      iOsUpdateBodyText: 'Hent den nyeste version i App Store.',
    }),
  ],
  shops: [
    shop(1, '501', ['Havnegade', 'Havnegade 3', '5000', 'Odense C', [10.3921, 55.4072]]),
    shop(2, '502', ['Trøjborg', 'Tordenskjoldsgade 31', '8200', 'Aarhus N', [10.2137, 56.1712]]),
    shop(3, '503', ['Frederiksberg', 'Gammel Kongevej 112', '1850', 'Frederiksberg C', [12.5446, 55.6765]]),
    shop(4, '504', ['Svendborg', 'Møllergade 40', '5700', 'Svendborg', [10.6088, 55.0603]]),
  ],
  products,
  categories,
  departments: departments.map((department) => ({ ...department, tenantId: 5 })),
};
