/*
 * Checks what stays in a basket after closeOrder: the day of pickup and the pieces that were added
 * meanwhile. Both tests call it on a plain basket object, which it changes in place, so no store
 * is opened.
 */
import { expect, it } from 'vitest';
import { from } from '@/domain/catalog/testCatalog';
import { sentOrder } from '../../testStore';
import { newBasket } from './basket';
import { closeOrder } from './closeOrder';

it.each([
  ['forgets the day of an order', '1', undefined],
  ['keeps the day that was chosen for the next one', '2', '2027-01-23'],
])('%s that was paid for meanwhile', (_what, cartOrderId, expected) => {
  // The cake keeps the basket from ending up empty, since an emptied one loses its day whatever
  // its order id.
  const pickupData = { pickupDate: '2027-01-23', pickupTime: '12:00', submitted: true };
  const productSelections = [{ productSelectionId: 'cake', productId: 'cake', quantity: 1 }];
  const basket = { ...newBasket(), cartOrderId, pickupData, productSelections };
  closeOrder(basket, { order: sentOrder({ extId: '1' }) });
  expect(basket.pickupData.pickupDate).toBe(expected);
});

it('keeps the pieces that were added to a dish while its order was being paid', () => {
  const platter = (...pieces: [string, number][]) => ({
    productSelectionId: 'platter',
    productId: 'smørrebrød',
    groups: [from('pieces', ...pieces.map(([productId, quantity]) => ({ productId, quantity })))],
  });
  // Without a quantity on the platter the groups are compared: 15 less 10 leaves 5, 10 less 10
  // drops out, and 2 that were never sent stay.
  const basket = { ...newBasket(), productSelections: [platter(['æg og rejer', 15], ['dyrlæge', 10], ['laks', 2])] };
  const order = sentOrder({ productSelections: [platter(['æg og rejer', 10], ['dyrlæge', 10])] });
  closeOrder(basket, { order });
  expect(basket.productSelections).toEqual([platter(['æg og rejer', 5], ['laks', 2])]);
  closeOrder(basket, { order: sentOrder({ productSelections: basket.productSelections }) });
  expect(basket.productSelections).toEqual([]);
});
