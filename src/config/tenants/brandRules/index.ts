/**
 * What brands do differently, beside the switches of the tenant's configuration. Each template has a file here with one
 * record for each brand that it serves: a screen reads the rule that it needs, hands it on, and never asks which brand
 * it is. A rule says what it does, so that another brand can have it without the rest.
 */
import { createNewError } from '@/domain/errors/appError';
import type { GlobalTemplateName, TenantIdOf } from '../tenantIds';

/** What the parts shared by the templates are told. */
export interface BrandRules {
  /** As customers read it. */
  readonly displayName: string;
  readonly formatPrice: (amount: number) => string;
  readonly shopList: {
    readonly title: 'shopName' | 'shopNameAlias';
    readonly searchIn: readonly ('shopName' | 'shopNameAlias' | 'street' | 'city')[];
    /** "gård" finds each "å" and "aa" of a name; otherwise only the first "å" of a name counts as "aa", too. */
    readonly foldsLetters?: 'every';
    readonly canClearSearch: boolean;
    /** Measured on the device to the shop's coordinates, or asked of the retail group's store API, by its brand. */
    readonly distancesFrom: 'coordinates' | { readonly storesOf: string };
    /** "metres": "300 m" up to 2 km. "kilometres": "0,3 km". */
    readonly shortDistancesIn: 'metres' | 'kilometres';
    /** Today's hours are the shop's own, or the earliest and latest pickup time that the rules allow. */
    readonly hoursFrom: 'shop' | 'pickupRules';
    /** A shop that is closed for a while tells why when it is tapped; else it says so in the list. */
    readonly explainsClosing: boolean;
    /** Links to a product lead to this list first: the menu then scrolls to it. */
    readonly remembersProduct: boolean;
  };
  /** While a customer waits for the food. */
  readonly orderStatus: {
    /** The restaurant calls out the number of its till, which comes some seconds after the payment; else the order's own. */
    readonly hasTillNumber: boolean;
    /** An order for "as soon as possible" is promised no time. */
    readonly showsAsap: boolean;
    /** An order that nobody closes leaves the screen by itself, a day after it was first shown. */
    readonly endsByAge: boolean;
    /** The customer is told when the back end has not registered the sale. */
    readonly checksRegistration: boolean;
  };
}

/** A brand without a record is a mistake of ours: it must not open its shop with the rules of another. */
export const rulesByTenant =
  <Template extends GlobalTemplateName, Records extends object>(
    template: Template,
    records: Records & Record<TenantIdOf<Template>, unknown>,
  ) =>
  (tenantId: number): Records[keyof Records] => {
    if (!Object.hasOwn(records, tenantId)) throw createNewError(`MissingBrandRules ${template} ${tenantId}`);
    return records[tenantId as keyof Records];
  };
