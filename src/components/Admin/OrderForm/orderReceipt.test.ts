/*
 * Checks how `receiptOf` treats three kinds of dish: one on the menu, one switched off, and one
 * that the catalog doesn't know. The same order is reckoned for two tenants, each with its own
 * pricing generation, and must come out alike.
 */
import { expect, it, vi } from 'vitest';
import { catalog, choose, product } from '@/domain/catalog/testCatalog';
import { createOrderMgrObject } from '@/domain/order/orderMgrObject';
import { useGeneration1 } from '@/domain/pricing/generation1';
import { useGeneration5 } from '@/domain/pricing/generation5';
import { appconfig } from '@/config/appconfig';
import { receiptOf } from './orderReceipt';

// One plain object shared with `receiptOf`, which reads the tenant at each call; every case
// overwrites it.
vi.mock('@/config/appconfig', () => ({ appconfig: { tenantId: 6 } }));
useGeneration1();
useGeneration5();

it.each([6, 100])(
  'reckons with what is off the menu, and shows what has gone without a price: tenant %s',
  (tenantId) => {
    Object.assign(appconfig, { tenantId });
    const built = catalog([product('burger', 50), product('last year', 30, { isActive: false })]);
    const menu = { catalog: built, orderMgr: createOrderMgrObject(built, { generation: tenantId === 100 ? 5 : 1 }) };
    // 'gone' is in no catalog, while 'last year' is there but inactive.
    const productSelections = [choose('burger', 2), choose('gone', 3), choose('last year')];
    const form = { productSelections, mustBeHeated: false, vouchersRedeemed: [] };
    const { receiptLines, totalPrice } = receiptOf(menu, form, () => 'No longer sold');
    // 2 × 50 for the burgers and 1 × 30 for the inactive dish; the three that are gone add
    // nothing.
    expect(totalPrice).toBe(130);
    // Lines without a price come after the priced ones, so the 3 moves from the middle to the end.
    expect(receiptLines.map(({ quantity }) => quantity)).toEqual([2, 1, 3]);
    expect(receiptLines.at(-1)).toMatchObject({ name: 'No longer sold' });
    expect(receiptLines.at(-1)).not.toHaveProperty('totalPrice');
  },
);
