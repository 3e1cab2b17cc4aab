import { formatPrice, formatPriceZero } from '@/domain/money/formatPrice';
import { rulesByTenant } from '.';
import type { BrandRules } from '.';

export interface PhoneShopRules extends BrandRules {
  readonly home: {
    /** Visitors who are not signed in get the page with the log-in form. */
    readonly asksForSignIn: boolean;
    /** The welcome leads to the brand's own web site. */
    readonly linksToWebSite: boolean;
    /** Beside the word on the order button. */
    readonly orderIcon?: 'basket';
    readonly hasGame: boolean;
    /** Cards for the customer's target group may stand in place of the welcome. */
    readonly hasMarketingCards: boolean;
  };
  readonly catalog: {
    /** What a product costs with its default choices, or the product's own price. */
    readonly tilePrice: 'withDefaultChoices' | 'product';
    /** Lists a product only if it can be had today, by the chosen delivery method. */
    readonly onlyOrderable: boolean;
    /** Each template has a menu of its own, and some shops have one: without a shop there is nothing to show. */
    readonly hasMenusByTemplate: boolean;
  };
  /** What can be chosen about a dish. */
  readonly choices: {
    /** What a size costs more stands beside it. */
    readonly pricesSizes: boolean;
    /** Stands behind an ingredient that was unticked. */
    readonly leftOutText?: string;
    /** Sides and drinks tell what they are, and what the till adds. */
    readonly describesProducts: boolean;
    /** What the customer can take any number of. */
    readonly amounts: {
      readonly priceText: (price: string) => string;
      /** Units that are free have no price. */
      readonly pricesFreeUnits: boolean;
      readonly hasPictures: boolean;
    };
    /** What a group of a menu is about stands below its name. */
    readonly showsGroupDetails: boolean;
    /** Groups of a menu that offer a single product are not opened. */
    readonly hidesWhatIsFixed: boolean;
  };
  readonly basket: {
    /** Entries of the whole order with its discounts, or one entry for each selection. */
    readonly entries: 'order' | 'selections';
    /** What an empty one looks like: a plate above the words, or the wall that quiet pages end on. */
    readonly emptyLook: 'plate' | 'wall';
    /** The button that leads on names the price, and so waits for discounts that are still on their way. */
    readonly promisesPrice: boolean;
    readonly takesCampaignCode: boolean;
    /** Obeys the setting that refuses an order which costs nothing. */
    readonly canRefuseFreeOrders: boolean;
    /** Takes the benefit code of a partner's customers. */
    readonly takesPartnerBenefit: boolean;
  };
  readonly orderStatus: BrandRules['orderStatus'] & {
    /** What there is to know stands on panels below it. */
    readonly hasPicture: boolean;
  };
  readonly pickup: {
    /** Delivery is chosen before the catalog, or together with the pickup time. */
    readonly deliveryChosen: 'beforeCatalog' | 'withPickupTime';
  };
}

const brixo: PhoneShopRules = {
  displayName: 'Brixo',
  formatPrice: (amount) => formatPrice(amount),
  home: { asksForSignIn: true, linksToWebSite: true, orderIcon: 'basket', hasGame: true, hasMarketingCards: false },
  shopList: {
    title: 'shopName',
    searchIn: ['shopName', 'street', 'city'],
    canClearSearch: false,
    distancesFrom: { storesOf: 'brixo' },
    shortDistancesIn: 'metres',
    hoursFrom: 'pickupRules',
    explainsClosing: false,
    remembersProduct: false,
  },
  catalog: { tilePrice: 'product', onlyOrderable: false, hasMenusByTemplate: false },
  choices: {
    pricesSizes: true,
    describesProducts: false,
    amounts: { priceText: (price) => `${price} kr. pr stk`, pricesFreeUnits: true, hasPictures: false },
    showsGroupDetails: true,
    hidesWhatIsFixed: false,
  },
  basket: {
    entries: 'selections',
    emptyLook: 'wall',
    promisesPrice: false,
    takesCampaignCode: true,
    canRefuseFreeOrders: true,
    takesPartnerBenefit: false,
  },
  pickup: { deliveryChosen: 'withPickupTime' },
  orderStatus: { hasTillNumber: false, showsAsap: false, endsByAge: false, checksRegistration: true, hasPicture: true },
};

const vorlen: PhoneShopRules = {
  displayName: 'Vorlen',
  formatPrice: (amount) => formatPriceZero(amount),
  home: { asksForSignIn: false, linksToWebSite: false, hasGame: false, hasMarketingCards: true },
  shopList: {
    title: 'shopNameAlias',
    searchIn: ['shopNameAlias'],
    canClearSearch: true,
    distancesFrom: 'coordinates',
    shortDistancesIn: 'kilometres',
    hoursFrom: 'shop',
    explainsClosing: true,
    remembersProduct: true,
  },
  catalog: { tilePrice: 'withDefaultChoices', onlyOrderable: true, hasMenusByTemplate: true },
  choices: {
    pricesSizes: false,
    leftOutText: '(fravalgt)',
    describesProducts: true,
    amounts: { priceText: (price) => `+${price}`, pricesFreeUnits: false, hasPictures: true },
    showsGroupDetails: false,
    hidesWhatIsFixed: true,
  },
  basket: {
    entries: 'order',
    emptyLook: 'plate',
    promisesPrice: true,
    takesCampaignCode: false,
    canRefuseFreeOrders: false,
    takesPartnerBenefit: true,
  },
  pickup: { deliveryChosen: 'beforeCatalog' },
  orderStatus: { hasTillNumber: true, showsAsap: true, endsByAge: true, checksRegistration: false, hasPicture: false },
};

export const brandRulesOf = rulesByTenant('gt2', { 6: brixo, 100: vorlen });
