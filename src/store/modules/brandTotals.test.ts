/*
 * Checks that loading the staff modules is enough to price an order line: 2 at 84 make 168.
 */
import { expect, it } from 'vitest';
import { OrderLine } from '@/domain/orderLines/orderLine';
import { getTotalPrice } from '@/domain/pricing/totals';

it('tells staff what an order of any brand costs, since support reads them all', async () => {
  const lines = [new OrderLine({ name: 'Murermester', type: 'Product', unitType: 'stk', price: 84, quantity: 2 })];
  // Imported for its side effect, the call of useGeneration1.
  await import('./backOffice');
  expect(getTotalPrice(lines)).toBe(168);
});
