/** Marvik, whose big kitchens cook for parties. */
import type { SeedData } from '../collections';
import { offersOf } from '../offers';
import { departments } from '../retail/kitchen';
import { shopsOf } from '../retail/shops';
import { tenant } from '../tenant';
import { dayAfter, openingHours } from '../week';
import { categories } from './pages';
import { products } from './products';

/**
 * Bound to tenant 2, the same number that the tenant, the shops and the departments get below; all
 * of them have to agree.
 */
const { priceRule, voucher } = offersOf(2);
/**
 * Name, telephone and hours are given once for all five shops; a shop that differs passes its
 * exception last, as Roskilde does for heatable food.
 */
const shop = shopsOf({ tenantId: 2, name: 'Marvik', telephone: '7020', hours: openingHours('09:00-20:00') });

/**
 * A function, because the voucher's date is counted from today. The departments are shared with
 * the other retail tenant, so each is copied before it gets its tenantId; writing to the originals
 * would change them for both. The 15 percent on dishes 503 and 715 hangs on the id 'fest', which
 * the rule and the voucher must spell alike.
 */
export const marvik = (today: string): SeedData => ({
  tenants: [
    tenant(
      2,
      [
        'displayShopExtraInfoBoxes',
        'dividerBetweenProductsInBasket',
        'orderMoreBtnLeadsToHomepage',
        'postpaidOrdersEnabled',
        'searchForProductsAndCategories',
        'shopCheckoutDeactivateByRules',
        'voucherEnabled',
      ],
      {
        feedbackEmail: 'kundeservice@marvik.example',
        appUpdateUrls: { appStoreUrl: 'https://marvik.example/ios', playStoreUrl: 'https://marvik.example/android' },
        iOsUpdateBodyText: 'Hent den nyeste version i App Store.',
      },
    ),
  ],
  shops: [
    shop(1, '1651', ['Strandby', 'Havnevej 20', '9970', 'Strandby', [10.4982, 57.4903]]),
    shop(2, '1652', ['Odense', 'Ørbækvej 75', '5220', 'Odense SØ', [10.4274, 55.3829]]),
    shop(3, '1653', ['Vejle', 'Nordre Ringvej 4', '7100', 'Vejle', [9.5357, 55.7217]]),
    shop(4, '1654', ['Herning', 'Dronningens Boulevard 21', '7400', 'Herning', [8.9738, 56.1363]]),
    shop(5, '1655', ['Roskilde', 'Københavnsvej 170', '4000', 'Roskilde', [12.1138, 55.6446]], {
      offersHeatableFood: false,
    }),
  ],
  products,
  categories,
  departments: departments.map((department) => ({ ...department, tenantId: 2 })),
  priceRules: [priceRule(1, 'percentDiscount', [503, 715], { discountValue: 15, voucherPattern: ['fest'] })],
  vouchers: [voucher('fest', 'FEST', 'Kransekage til festen', dayAfter(today, 120))],
});
