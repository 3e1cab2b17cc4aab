import { formatPriceDash } from '@/domain/money/formatPrice';
import { rulesByTenant } from '.';
import type { BrandRules } from '.';

interface DemoRules extends BrandRules {
  readonly home: {
    /** Where the feature toggle `signUpLandingPage` is on, visitors without an account are greeted with the log-in. */
    readonly greetsWithSignUp: boolean;
  };
}

const demo: DemoRules = {
  displayName: 'Demo',
  formatPrice: (amount) => formatPriceDash(amount),
  shopList: {
    title: 'shopNameAlias',
    searchIn: ['shopNameAlias'],
    canClearSearch: true,
    distancesFrom: 'coordinates',
    shortDistancesIn: 'kilometres',
    hoursFrom: 'shop',
    explainsClosing: false,
    remembersProduct: false,
  },
  home: { greetsWithSignUp: false },
  // An order for "as soon as possible" has a time as well: the one that it was given when it was sent.
  orderStatus: { hasTillNumber: true, showsAsap: false, endsByAge: false, checksRegistration: false },
};

export const brandRulesOf = rulesByTenant('gtDemo', { 1: demo });
