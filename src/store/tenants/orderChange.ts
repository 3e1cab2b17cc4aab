/** What an order costs while staff change it in the shop's own pages, as the brands have it that cook days ahead. */
import { agreedTerms, changedTotal, offersOn } from '@/domain/order/agreedTerms';
import { toOere } from '@/domain/money/amounts';
import { Formats, TimeBox } from '@/domain/time/timeBox';
import { defineModule } from '../core';
import type { StoreState } from '../core';

/**
 * Null unless staff are changing an order; each getter below then gives undefined, so outside edit
 * mode this module has no say in prices.
 */
const changedOrder = ({ cart }: StoreState) =>
  cart.persistedData.orderEditMode ? cart.persistedData.orderEditOriginalOrder : null;

export const orderChange = defineModule<object>({
  state: {},
  getters: {
    catalogTerms(_state, { getShopData, priceRules, serverData }, rootState) {
      const order = changedOrder(rootState);
      if (!order) return undefined;
      // The day is taken in the server's time zone: an order of 23:30 UTC on 13 January belongs to
      // the 14th in Copenhagen, and gets that day's offers.
      const ordered = TimeBox.fromISO(order.createdAt).convertTimezones(serverData.defaultTimeZone);
      const day = ordered.format(Formats.YYYY_MM_DD).exec();
      return { day, shopId: getShopData.id, priceRules: offersOn(day, priceRules) };
    },
    agreedTerms(_state, _getters, rootState) {
      const order = changedOrder(rootState);
      return order ? agreedTerms(order) : undefined;
    },
    changedPrice(_state, { orderMgrObject, totalPriceWithReturnableItems }, rootState) {
      const order = changedOrder(rootState);
      if (!order?.orderLines?.length || !orderMgrObject) return undefined;
      // One way of counting for both sums, heat boxes and vouchers included, so that before and
      // after can be compared.
      const totalOf: Parameters<typeof changedTotal>[2] = (lines, vouchers) =>
        orderMgrObject.getTotalPriceCents(lines, { inputIsLines: true, heatboxes: true, vouchers });
      // The total saved with the order goes first; the lines are counted only when it is
      // undefined. Both sums are in hundredths until the division: 10,000 becomes 100.
      const { orderLines, redeemedVouchers, totalAmountCents = totalOf(orderLines as never, redeemedVouchers) } = order;
      return {
        before: totalAmountCents / 100,
        now: changedTotal(order, toOere(totalPriceWithReturnableItems), totalOf) / 100,
      };
    },
  },
});
