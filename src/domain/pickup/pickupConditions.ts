/** What all questions about pickup have in common: the rules that concern a basket, and the clock. */
import type { TenantConfig } from '@/config/tenants/tenantConfig';
import type { ProductCatalog } from '@/domain/catalog/productCatalog';
import { typeCheck } from '@/domain/errors/typeCheck';
import type { ProductRecord } from '@/domain/records/catalog';
import type { PickupDateTimeRule } from '@/domain/records/rules';
import type { ProductSelectionData } from '@/domain/records/selection';
import { chosenParts, departmentsOf, productIdOf, rootProducts } from '@/domain/selections/orderProducts';
import { getFilteredRules } from '@/domain/time/datePatterns';
import { createTimeBoxImpl, type DateTime, type TimeBoxAlternative } from '@/domain/time/timeBox';
import { mostLeadDays } from './leadDays';
import type { PickupDateQuestion } from './pickupArguments';

export interface LeadDayQuestion {
  productSelections: ProductSelectionData[];
  tenantData: TenantConfig;
  includeDisabled?: boolean;
  shopId?: string | null;
}

export const checkQuestion = (question: Omit<PickupDateQuestion, 'boxDate'>): void => {
  typeCheck.object.orFail(question.tenantData, 'tenantData');
  typeCheck.array.orFail(question.productSelections, 'productSelections');
  typeCheck.array.orFail(question.pickupDateTimeRules, 'pickupDateTimeRules');
};

/** All other rules are for whatever the shop makes. */
const isForSomeProducts = ({ productFilter, departmentFilter }: PickupDateTimeRule): boolean =>
  Array.isArray(productFilter) || Array.isArray(departmentFilter);

/** Those that concern some of the products. */
export const rulesFor = (
  products: readonly Pick<ProductRecord, 'id' | 'departmentId'>[],
  rules: readonly PickupDateTimeRule[],
  shopId?: string | null,
): PickupDateTimeRule[] =>
  getFilteredRules({
    rules,
    productIds: products.map(({ id }) => id),
    departmentIds: departmentsOf(products),
    shopId,
  });

interface Ordered {
  rules: readonly PickupDateTimeRule[];
  selections: ProductSelectionData[];
  includeDisabled?: boolean;
  shopId?: string | null | undefined;
  /** Only the dishes themselves count. */
  ignoresParts?: boolean | undefined;
}

export const pickupConditions = (catalog: ProductCatalog, timeboxAltImpl?: Partial<TimeBoxAlternative>) => {
  const zone = (catalog as ProductCatalog | null | undefined)?.pickupTimeZone;
  const boxFor = ({ tenantId }: TenantConfig) => createTimeBoxImpl({ tenantId }, timeboxAltImpl).box;
  const nowFor = (tenantData: TenantConfig, inZone = zone): DateTime =>
    boxFor(tenantData).now().convertTimezones(inZone).exec();

  const orderRules = ({ rules, selections, includeDisabled, shopId, ignoresParts }: Ordered) => {
    const products = rootProducts(catalog, selections, includeDisabled);
    // What the kitchen doesn't make is missing in a menu, too. Lists of shops ask for each of them: no part without need.
    const parts = !ignoresParts && rules.some(isForSomeProducts) ? chosenParts(catalog, selections) : [];
    // Each part by itself: the department of one and the id of another don't make a rule for the menu.
    const concerned = new Set(
      [products, ...parts.map((part) => [part])].flatMap((made) => rulesFor(made, rules, shopId)),
    );
    return { products, rules: rules.filter((rule) => concerned.has(rule)) };
  };

  const maxLeadDay = (input: LeadDayQuestion): number => {
    const { productSelections, tenantData, includeDisabled = false, shopId } = input;
    typeCheck.array.orFail(productSelections, 'productSelections');
    typeCheck.object.orFail(tenantData, 'tenantData');
    const products = productSelections.map((selection) => catalog.getProduct(productIdOf(selection), includeDisabled));
    return mostLeadDays(products, { tenantData, shopId, time: nowFor(tenantData).toFormat('HH:mm:ss') });
  };

  return { zone, boxFor, nowFor, orderRules, maxLeadDay };
};
