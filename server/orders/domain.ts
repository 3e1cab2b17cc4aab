/** The order domain over the stored catalog: what the shop's pages reckon with, the server reckons with too. */
import { tenantDataFactory } from '@/config/tenants';
import { ProductMgr } from '@/domain/catalog/productMgr';
import type { ProductCatalog } from '@/domain/catalog/productCatalog';
import { Generations } from '@/domain/orderLines/generations';
import { useGeneration1 } from '@/domain/pricing/generation1';
import { useGeneration5 } from '@/domain/pricing/generation5';
import { OrderMgr } from '@/domain/order/orderMgr';
import type { CompleteOrderMgr } from '@/domain/order/orderMgr';
import type { PickupTerms } from '@/domain/order/orderValidation';
import type { Order, OrderedLine, OrderedReceiptLine } from '@/domain/records/order';
import { ProductSelection } from '@/domain/order/productSelection';
import { dayOf, homeZone } from '../days';
import { menuOf, menuRevision } from '../recipes';
import type { StoredShop } from '../seed/collections';
import type { Storage } from '../storage';

useGeneration1();
useGeneration5();

export interface ShopDomain {
  catalog: ProductCatalog;
  manager: CompleteOrderMgr;
}

/** What an order needs to be priced. */
export type Priceable = Pick<Order, 'productSelections' | 'orderOptions' | 'redeemedVouchers'> & {
  orderTags: string[];
};

export interface Price {
  orderLines: OrderedLine[];
  receiptLines: OrderedReceiptLine[];
  totalAmountCents: number;
}

export function createOrderDomain(storage: Storage) {
  const shops = new Map<string, { made: string; domain: ShopDomain }>();

  /** The shop's catalog of today, made anew when products, categories or price rules have changed. */
  function of(tenantId: number, shop?: StoredShop): ShopDomain {
    const [categories, departments, priceRules] = [
      storage.records('categories', tenantId),
      storage.records('departments', tenantId),
      storage.records('priceRules', tenantId),
    ];
    const today = dayOf(new Date());
    const made = [today, menuRevision(storage, tenantId), categories.revision, priceRules.revision].join();
    const key = `${tenantId}/${shop?.id}`;
    const known = shops.get(key);
    if (known?.made === made) return known.domain;
    const catalog = ProductMgr.createEnrichedProductCatalog(
      structuredClone({
        products: [...menuOf(storage, tenantId).values()],
        categories: categories.all(),
        departments: departments.all(),
      }),
      priceRules.all(),
      shop?.id ?? null,
      shop?.shopTimeZone ?? homeZone,
      homeZone,
      today,
    );
    const domain = {
      catalog,
      manager: OrderMgr(catalog, { generation: Generations.getGenerationByTenant(tenantId) }),
    };
    shops.set(key, { made, domain });
    return domain;
  }

  return {
    of,
    price(tenantId: number, shop: StoredShop | undefined, order: Priceable): Price {
      const { catalog, manager } = of(tenantId, shop);
      const { productSelections, orderTags, redeemedVouchers: vouchers, orderOptions } = structuredClone(order);
      const heatBoxes = !!orderOptions?.mustBeHeated;
      const options = { vouchers, tableNumber: orderOptions?.tableNumber, includeDisabledProducts: true };
      const toLines = ProductSelection.mapToOrderLinesGx(tenantId);
      const lines = toLines(catalog, productSelections, heatBoxes, options, orderTags);
      return {
        orderLines: lines as OrderedLine[],
        receiptLines: manager.mapToReceiptLines(lines) as OrderedReceiptLine[],
        totalAmountCents: manager.getTotalPriceCents(lines, { inputIsLines: true, heatboxes: heatBoxes, vouchers }),
      };
    },
    /** Raises what is wrong with an order, as the client's own rules have it. */
    validate(
      tenantId: number,
      shop: StoredShop,
      order: Parameters<CompleteOrderMgr['validateOrderOrFail']>[0]['order'],
      by: PickupTerms & { isAdmin: boolean; isEditMode: boolean },
    ): void {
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
