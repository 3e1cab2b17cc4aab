/*
 * Holds the template's one rule record and exports the lookup that turns a tenant id into it.
 */
import { formatPriceZero } from '@/domain/money/formatPrice';
import { rulesByTenant } from '.';
import type { BrandRules } from '.';

const vorlen: BrandRules = {
  displayName: 'Vorlen',
  formatPrice: (amount) => formatPriceZero(amount),
  shopList: {
    title: 'shopNameAlias',
    searchIn: ['shopNameAlias'],
    foldsLetters: 'every',
    canClearSearch: true,
    distancesFrom: 'coordinates',
    shortDistancesIn: 'kilometres',
    hoursFrom: 'shop',
    explainsClosing: true,
    remembersProduct: true,
  },
  orderStatus: { hasTillNumber: true, showsAsap: true, endsByAge: true, checksRegistration: false },
};

/**
 * An id other than 100 makes the returned function throw, so no other brand falls back to these
 * rules.
 */
export const brandRulesOf = rulesByTenant('gt3', { 100: vorlen });
