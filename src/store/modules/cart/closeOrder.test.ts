import { expect, it } from 'vitest';
import { from } from '@/domain/catalog/testCatalog';
import { sentOrder } from '../../testStore';
import { newBasket } from './basket';
import { closeOrder } from './closeOrder';

it('keeps the pieces that were added to a dish while its order was being paid', () => {
  const platter = (...pieces: [string, number][]) => ({
    productSelectionId: 'platter',
    productId: 'smørrebrød',
    groups: [from('pieces', ...pieces.map(([productId, quantity]) => ({ productId, quantity })))],
  });
  const basket = { ...newBasket(), productSelections: [platter(['æg og rejer', 15], ['dyrlæge', 10], ['laks', 2])] };
  const order = sentOrder({ productSelections: [platter(['æg og rejer', 10], ['dyrlæge', 10])] });
  closeOrder(basket, { order });
  expect(basket.productSelections).toEqual([platter(['æg og rejer', 5], ['laks', 2])]);
  closeOrder(basket, { order: sentOrder({ productSelections: basket.productSelections }) });
  expect(basket.productSelections).toEqual([]);
});
