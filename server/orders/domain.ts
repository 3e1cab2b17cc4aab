/** The order domain over the stored catalog: what the shop's pages reckon with, the server reckons with too. */
import { isDeepStrictEqual } from 'node:util';
import { tenantDataFactory } from '@/config/tenants';
import { ProductMgr } from '@/domain/catalog/productMgr';
import type { ProductCatalog } from '@/domain/catalog/productCatalog';
import { Generations } from '@/domain/orderLines/generations';
import { useGeneration1 } from '@/domain/pricing/generation1';
import { useGeneration5 } from '@/domain/pricing/generation5';
import { agreedTerms, changedTotal, offersOn } from '@/domain/order/agreedTerms';
import { isHeatable } from '@/domain/order/orderLineMapping';
import { OrderMgr } from '@/domain/order/orderMgr';
import type { CompleteOrderMgr } from '@/domain/order/orderMgr';
import type { PickupTerms, ValidationInput } from '@/domain/order/orderValidation';
import type { Order, OrderedLine, OrderedReceiptLine } from '@/domain/records/order';
import type { PriceRule } from '@/domain/records/rules';
import type { ProductSelectionData } from '@/domain/records/selection';
import { ProductSelection } from '@/domain/order/productSelection';
import type { StoredOrder } from '../data';
import { dayOf, homeZone } from '../days';
import { menuOf, menuRevision } from '../recipes';
import type { StoredShop } from '../seed/collections';
import type { Storage } from '../storage';

// Both run once as the module loads, before a domain can be asked for.
useGeneration1();
useGeneration5();

/**
 * The two belong together: the manager is built over this very catalog, and `price` uses both in
 * one reckoning.
 */
export interface ShopDomain {
  catalog: ProductCatalog;
  manager: CompleteOrderMgr;
}

/** What an order needs to be priced. */
export type Priceable = Pick<Order, 'productSelections' | 'orderOptions' | 'redeemedVouchers'> & {
  orderTags: string[];
};

/** What the price depends on. */
const foodOf = ({ productSelections, orderOptions, redeemedVouchers }: Priceable) => ({
  productSelections,
  mustBeHeated: !!orderOptions?.mustBeHeated,
  vouchers: redeemedVouchers ?? [],
});

/**
 * `warmDishes` is there only when the order must be heated, `orderWideRules` only when it has
 * tags. Both are absent when an unchanged order gets its old price back. Stored rules return
 * through `before` and are what `domainOn` takes as agreed.
 */
export interface Price {
  orderLines: OrderedLine[];
  receiptLines: OrderedReceiptLine[];
  totalAmountCents: number;
  warmDishes?: string[];
  orderWideRules?: PriceRule[];
}

/**
 * A rule that doesn't say whether it is for single products counts as one that is.
 */
const isOrderWide = ({ productSpecific }: PriceRule): boolean => productSpecific === false;

export function createOrderDomain(storage: Storage) {
  // One domain for each tenant and shop. A newer one takes the place of the old, so days and
  // revisions don't pile up here.
  const shops = new Map<string, { made: string; domain: ShopDomain }>();

  /** What the shop sells, with the offers of a day. Those that an order as a whole was priced by go before today's. */
  function domainOn(day: string, tenantId: number, shop?: StoredShop, agreed?: PriceRule[]): ShopDomain {
    // With `agreed`, today's order-wide rules are left out and the agreed ones put in, while rules
    // for single products are still read from the storage. An empty `agreed` therefore means no
    // order-wide offers, whereas a missing one means the current ones.
    const rules = storage.records('priceRules', tenantId).all();
    // The catalog is given copies, so that what it does to products, categories or departments
    // cannot reach the originals.
    const catalog = ProductMgr.createEnrichedProductCatalog(
      structuredClone({
        products: [...menuOf(storage, tenantId).values()],
        categories: storage.records('categories', tenantId).all(),
        departments: storage.records('departments', tenantId).all(),
      }),
      offersOn(day, agreed ? [...rules.filter((rule) => !isOrderWide(rule)), ...agreed] : rules),
      shop?.id ?? null,
      shop?.shopTimeZone ?? homeZone,
      homeZone,
      day,
      tenantDataFactory(tenantId).getTenantData(),
    );
    return { catalog, manager: OrderMgr(catalog, { generation: Generations.getGenerationByTenant(tenantId) }) };
  }

  /** As it is today, made anew when products, categories or price rules have changed. */
  function of(tenantId: number, shop?: StoredShop): ShopDomain {
    const today = dayOf(new Date());
    const revisions = (['categories', 'priceRules'] as const).map((name) => storage.records(name, tenantId).revision);
    // The day is part of the mark because offers depend on it: without it, yesterday's would hold
    // after midnight until some record changed.
    const made = [today, menuRevision(storage, tenantId), ...revisions].join();
    // Without a shop the key ends in "undefined", which keeps the tenant's general domain apart
    // from those of its shops.
    const key = `${tenantId}/${shop?.id}`;
    const known = shops.get(key);
    if (known?.made === made) return known.domain;
    const domain = domainOn(today, tenantId, shop);
    shops.set(key, { made, domain });
    return domain;
  }

  return {
    of,
    /** Of an order that staff change, what stays as it was costs what was agreed. */
    price(tenantId: number, shop: StoredShop | undefined, order: Priceable, before?: StoredOrder): Price {
      // Compares what the price depends on, with gaps filled: a missing `mustBeHeated` equals
      // false, missing vouchers equal an empty list. A change of anything else, such as the table
      // number, returns the stored amounts without a look at the catalog, even if prices have
      // risen since.
      if (before && isDeepStrictEqual(foodOf(order), foodOf(before))) {
        const { orderLines = [], receiptLines = [], totalAmountCents } = before;
        return { orderLines, receiptLines, totalAmountCents };
      }
      // The offers of its day hold for what is added, too.
      const { catalog, manager } = before
        ? domainOn(dayOf(new Date(before.createdAt)), tenantId, shop, before.orderWideRules)
        : of(tenantId, shop);
      // A copy, so that mapping the selections to lines cannot alter the caller's order.
      const { productSelections, orderTags, redeemedVouchers: vouchers, orderOptions } = structuredClone(order);
      // The agreed terms are spread last and win over an option of the same name.
      const options = {
        ...{ vouchers, tableNumber: orderOptions?.tableNumber, includeDisabledProducts: true },
        ...(before && agreedTerms(before)),
      };
      const toLines = ProductSelection.mapToOrderLinesGx(tenantId);
      const lines = toLines(catalog, productSelections, !!orderOptions?.mustBeHeated, options, orderTags);
      // A function, since `changedTotal` needs it too: it can then price other lines or vouchers
      // by the same manager and the same options as the total here.
      const cents = (sold: typeof lines, vouchers: Priceable['redeemedVouchers']) =>
        manager.getTotalPriceCents(sold, { inputIsLines: true, heatboxes: true, vouchers });
      const totalAmountCents = cents(lines, vouchers);
      // `isWarm` can come only from the agreed terms; for a new order it is undefined.
      const isWarm = (selection: ProductSelectionData) =>
        isHeatable(catalog, selection, { includeDisabled: true }, options.isWarm);
      // For a changed order the fresh total is not the answer yet: `changedTotal` weighs it
      // against what was agreed before.
      return {
        orderLines: lines as OrderedLine[],
        receiptLines: manager.mapToReceiptLines(lines) as OrderedReceiptLine[],
        ...(orderOptions?.mustBeHeated && {
          warmDishes: productSelections.filter(isWarm).map(({ productSelectionId }) => productSelectionId),
        }),
        // Only members have such offers.
        ...(orderTags.length && { orderWideRules: catalog.priceRules.filter(isOrderWide) }),
        totalAmountCents: before ? changedTotal(before, totalAmountCents, cents) : totalAmountCents,
      };
    },
    /** Raises what is wrong with an order, as the client's own rules have it. */
    validate(
      tenantId: number,
      shop: StoredShop,
      order: Parameters<CompleteOrderMgr['validateOrderOrFail']>[0]['order'],
      by: PickupTerms & Pick<ValidationInput, 'before' | 'isAdmin' | 'isEditMode'>,
    ): void {
      // Goes by the domain as it is today, also for an order that is being changed, whereas
      // `price` goes back to the day on which that order was made. Only active pickup rules are
      // handed over, and products without assortment rules add none. `by` comes last, so its
      // values win over those named above it.
      of(tenantId, shop).manager.validateOrderOrFail({
        order,
        shopData: shop,
        tenantData: tenantDataFactory(tenantId).getTenantData(),
        pickupDateTimeRules: storage
          .records('pickupRules', tenantId)
          .all()
          .filter(({ isActive }) => isActive),
        assortmentRules: storage
          .records('products', tenantId)
          .all()
          .flatMap(({ assortmentRules = [] }) => assortmentRules),
        ...by,
      });
    },
  };
}
export type OrderDomain = ReturnType<typeof createOrderDomain>;
