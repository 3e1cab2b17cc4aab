/*
 * Times two pickup questions: the earliest day in a shop without one, and whether each product can
 * be had today. Manager, rules and shop are made once, outside the timed runs; the current time is
 * read within them.
 */
import { tenantDataFactory } from '@/config/tenants';
import { ProductCatalog } from '@/domain/catalog/productCatalog';
import { OrderMgr } from '@/domain/order/orderMgr';
import { TimeBox } from '@/domain/time/timeBox';
import type { CreateMeasures } from '../measure';

const createMeasures: CreateMeasures = ({ catalog, pickupRules, shopIds, basket }) => {
  const manager = OrderMgr(new ProductCatalog({ ...catalog, pickupTimeZone: 'Europe/Copenhagen' }));
  // Rule 0 has no hours and no shop, so with its date widened to every day it closes all shops,
  // and the search meets no open day to stop at.
  const closedAllYear = [...pickupRules, { ...pickupRules[0]!, dateFilter: '*-*-*' }];
  const question = { tenantData: tenantDataFactory(6).getTenantData(), shopId: shopIds[0]! };
  return [
    {
      name: 'earliest pickup day of a shop that is closed all year',
      limit: 4,
      run: () =>
        manager.getEarliestPickupDate({
          ...question,
          boxFromDate: TimeBox.now(),
          products: basket,
          pickupDateTimeRules: closedAllYear,
        }),
    },
    {
      name: 'whether each product of the catalog can be picked up today',
      limit: 10,
      run: () =>
        catalog.products.map(({ id }) =>
          manager.canBePickedUp({
            ...question,
            boxDate: TimeBox.now(),
            productSelections: [{ productSelectionId: id, productId: id }],
            pickupDateTimeRules: pickupRules,
            includeDisabled: true,
          }),
        ),
    },
  ];
};
export default createMeasures;
