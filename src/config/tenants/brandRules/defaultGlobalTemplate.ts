import { formatPrice } from '@/domain/money/formatPrice';
import { rulesByTenant } from '.';
import type { BrandRules } from '.';

/** Brands whose food is ordered days ahead. */
export interface OrderedAheadRules extends Pick<BrandRules, 'displayName' | 'formatPrice'> {
  readonly checkout: {
    /** Where customers say that they want their food warm. */
    readonly heatingChosen: 'inBasket' | 'withShop';
    /** Where customers write to the shop. */
    readonly notesTaken: 'inBasket' | 'atConfirmation';
    /** What to know about the pickup, below the basket. */
    readonly pickupNotes: readonly string[];
    /** What the box for keeping the customer's data says: one sentence, or how the device keeps them. */
    readonly savedDataText: 'short' | 'device';
    /** How the pickup step asks for the day and then for the time: two texts of its own. */
    readonly pickupQuestions: readonly ['selectPickupDay', 'timeText'] | readonly ['selectDate', 'chooseTime'];
    /** The last step shows the telephone number beside name and e-mail. */
    readonly confirmsPhone: boolean;
    /** The last step says whether the food will be warm. */
    readonly confirmsTemperature: boolean;
    /** An order holds once the shop has approved it; whoever pays has to know. */
    readonly approvesOrders: boolean;
  };
  /** Where customers change an order that is approved: by telephone only. */
  readonly changesByPhone?: string;
  /** Each order counts for the advertising service that led the customer here. */
  readonly reportsConversions: boolean;
  /** Shops are marked as handing out warm or cold food. */
  readonly marksWarmShops: boolean;
}

const marvik: OrderedAheadRules = {
  displayName: 'Marvik',
  formatPrice: (amount) => formatPrice(amount),
  checkout: {
    heatingChosen: 'inBasket',
    notesTaken: 'atConfirmation',
    pickupNotes: [],
    savedDataText: 'device',
    pickupQuestions: ['selectPickupDay', 'timeText'],
    confirmsPhone: true,
    confirmsTemperature: false,
    approvesOrders: false,
  },
  reportsConversions: true,
  marksWarmShops: false,
};

const lundo: OrderedAheadRules = {
  displayName: 'Lundo',
  formatPrice: (amount) => formatPrice(amount),
  checkout: {
    heatingChosen: 'withShop',
    notesTaken: 'atConfirmation',
    pickupNotes: [],
    savedDataText: 'short',
    pickupQuestions: ['selectPickupDay', 'timeText'],
    confirmsPhone: false,
    confirmsTemperature: false,
    approvesOrders: true,
  },
  changesByPhone: '12 34 56 79',
  reportsConversions: false,
  marksWarmShops: true,
};

const smagKestrup: OrderedAheadRules = {
  displayName: 'Smag Kestrup',
  formatPrice: (amount) => formatPrice(amount),
  checkout: {
    heatingChosen: 'inBasket',
    notesTaken: 'inBasket',
    pickupNotes: [
      'Drejer din bestilling sig om mad, skal det hentes i Delikatessen.',
      'Har du i stedet bestilt eller købt billetter til events i Kestrup, bedes du printe eller medbringe vedhæftede på din smartphone til arrangementet. Det er intet der skal afhentes.',
    ],
    savedDataText: 'device',
    pickupQuestions: ['selectDate', 'chooseTime'],
    confirmsPhone: true,
    confirmsTemperature: true,
    approvesOrders: false,
  },
  reportsConversions: false,
  marksWarmShops: false,
};

export const brandRulesOf = rulesByTenant('defaultGlobalTemplate', { 2: marvik, 3: lundo, 5: smagKestrup });
