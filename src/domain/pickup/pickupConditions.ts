/** What all questions about pickup have in common: the rules that concern a basket, and the clock. */
import type { TenantConfig } from '@/config/tenants/tenantConfig';
import type { ProductCatalog } from '@/domain/catalog/productCatalog';
import { typeCheck } from '@/domain/errors/typeCheck';
import type { PickupDateTimeRule } from '@/domain/records/rules';
import type { ProductSelectionData } from '@/domain/records/selection';
import { departmentsOf, productIdOf, rootProducts } from '@/domain/selections/orderProducts';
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

export const pickupConditions = (catalog: ProductCatalog, timeboxAltImpl?: Partial<TimeBoxAlternative>) => {
  const zone = (catalog as ProductCatalog | null | undefined)?.pickupTimeZone;
  const boxFor = ({ tenantId }: TenantConfig) => createTimeBoxImpl({ tenantId }, timeboxAltImpl).box;
  const nowFor = (tenantData: TenantConfig, inZone = zone): DateTime =>
    boxFor(tenantData).now().convertTimezones(inZone).exec();

  const orderRules = (
    rules: PickupDateTimeRule[],
    selections: ProductSelectionData[],
    includeDisabled: boolean,
    shopId?: string | null,
  ) => {
    const products = rootProducts(catalog, selections, includeDisabled);
    const productIds = products.map(({ id }) => id);
    return { products, rules: getFilteredRules({ rules, productIds, departmentIds: departmentsOf(products), shopId }) };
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
