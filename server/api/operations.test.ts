/*
 * Tests the tools of staff and operators against a server from useServer: who may call them, the
 * movable clock, captures of test payments, and prices taken over from a synchronisation. The
 * tests work through requests and look at the effect elsewhere, for example whether an order is
 * accepted or which price the catalog shows. They share one settings object, so a test that
 * changes it has to set it back.
 */
import { expect, it } from 'vitest';
import type { Synchronisation, SynchronisationItem } from '@/domain/records/synchronisation';
import { dayOf } from '../days';
import { useServer } from '../testServer';

const { ask, signIn, settings } = useServer({ environment: 'a-env' });
type Method = 'DELETE' | 'GET' | 'PATCH' | 'POST' | 'PUT';

it.each<[Method, string]>([
  ['GET', '/order-statistics'],
  ['GET', '/product-statistics'],
  ['GET', '/product-monitoring'],
  ['GET', '/product-order-count'],
  ['GET', '/file-export'],
  ['DELETE', '/file-export/a.csv'],
  ['GET', '/scheduled-tasks/daily'],
  ['POST', '/operations'],
  ['GET', '/settings'],
  ['PATCH', '/settings/serverTime'],
  ['POST', '/monitoring'],
  ['GET', '/synchronisation'],
  ['PUT', '/synchronisation/1'],
  ['POST', '/payments/init'],
  ['POST', '/payments/capture'],
  ['PATCH', '/order-refund/1'],
  ['POST', '/norvane-orders'],
])('%s %s is for staff', async (method, url) => {
  // The body is empty on purpose: 401 shows that the sign-in is asked for before the content is
  // looked at. A GET gets no body, as fetch would refuse it.
  expect((await ask(url, { method, ...(method !== 'GET' && { body: {} }) })).status).toBe(401);
});

it('refuses orders that its moved clock finds too late, until the clock is set back', async () => {
  const headers = await signIn();
  const send = () =>
    ask('/orders', {
      method: 'POST',
      body: {
        shopId: 'shop-1001',
        pickupDate: dayOf(new Date()),
        pickupTime: '18:00',
        productSelections: [{ productSelectionId: 'p1', productId: '201', quantity: 1 }],
        customerDetails: { name: 'Åse Ærø', email: 'aase@example.com', telephone: '20123456' },
      },
    });
  const setClock = (value: number) =>
    ask('/settings/serverTime', { method: 'PATCH', headers, body: { value } }).then(({ body }) => body.value);
  // With the clock a whole day ahead, a pickup at 18:00 today has passed at whatever hour the test
  // runs.
  const tomorrow = Date.now() + 24 * 3_600_000;
  expect(await setClock(tomorrow)).toBe(tomorrow);
  expect((await send()).status).toBe(400);
  await setClock(Date.now());
  expect((await send()).status).toBe(201);
});

it('takes a test payment in parts, never more than was paid, and not in production', async () => {
  const headers = await signIn();
  const post = (url: string, body: object) => ask(url, { method: 'POST', headers, body });
  const { redirectUrl } = (await post('/payments/init', { amount: 100 })).body;
  // Answers the payment page as a guest would. The page redirects, and the number of the
  // transaction is read from the address it redirects to.
  const paid = await ask(new URL(redirectUrl).pathname, { method: 'POST', body: { answer: 'pay' } });
  const txnId = new URL(String(paid.headers.location)).searchParams.get('txnid');
  const capture = async (amount?: number) => (await post('/payments/capture', { txnId, amount })).status;
  // Of 100 paid, -5 is no amount and 40 leaves 60. Then 60.01 is just too much, a capture without
  // an amount takes the remaining 60, and the last one finds nothing left.
  expect([await capture(-5), await capture(40), await capture(60.01), await capture(), await capture()]).toEqual([
    400, 200, 409, 200, 409,
  ]);
  // An environment whose name begins with p counts as production. It is set back below because
  // later tests use the same settings.
  settings.environment = 'p-env';
  expect((await post('/payments/init', { amount: 100 })).status).toBe(403);
  settings.environment = 'a-env';
});

it('takes over a raised price and gives the old one back, but leaves a price that staff have set since', async () => {
  const headers = await signIn();
  const runs: Synchronisation[] = (await ask('/synchronisation', { headers })).body;
  // Each item is given the id of its run, because the PUT in setTo names the run in its path and
  // the product in its body.
  const items = runs.flatMap(({ id, parsedData }) => parsedData.items.map((item) => ({ ...item, run: id })));
  const priceOf = async (id: string): Promise<number> =>
    (await ask('/product-catalog')).body.products.find((product: { id: string }) => product.id === id).price;
  // Sets the status of one item and returns the price that guests then see in the catalog, not
  // what the PUT answers.
  const setTo = async (status: string, { run, productId }: (typeof items)[number]) => {
    await ask(`/synchronisation/${run}`, { method: 'PUT', headers, body: { updatedData: [{ productId, status }] } });
    return priceOf(productId);
  };
  const setByStaff = ({ productId }: SynchronisationItem) =>
    ask(`/products/${productId}`, { method: 'PUT', headers, body: { price: 120 } });

  // An item with a price difference carries both prices: price is the new one, and price_1 the one
  // to go back to.
  const raised = items.find(({ priceDiff }) => priceDiff)!;
  expect(await setTo('approved', raised)).toBe(raised.price);
  expect(await setTo('dismissed', raised)).toBe(raised.price_1);
  await setTo('approved', raised);
  await setByStaff(raised);
  // Staff set 120 after the approval, so dismissing must not bring price_1 back over it.
  expect(await setTo('dismissed', raised)).toBe(120);

  // Another product is taken, since the first one has been changed above. Its item has no price
  // difference, so approving it must leave the 120 of staff alone.
  const same = items.find(({ priceDiff, productId }) => !priceDiff && productId !== raised.productId)!;
  await setByStaff(same);
  expect(await setTo('approved', same)).toBe(120);
});
