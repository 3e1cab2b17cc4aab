/*
 * Plays out who may have what another basket is being paid for: the last place of a dish, a
 * voucher code, an earned gift, a won prize. Baskets are sent to a test server and their payment
 * pages answered with pay, cancel or decline, while the clock is moved to let holds run out. What
 * earlier tests leave behind stays in play, so orders are cancelled where a later one needs the
 * same place. A second send passes only if the server knows it as the asker's own, by browser,
 * customer, order or basket line.
 */
import { createHash, randomUUID } from 'node:crypto';
import { beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { dayOf } from '../days';
import { useServer } from '../testServer';

const { ask, signIn } = useServer();
/**
 * Read once, so that the minutes added below count from the same moment in each test; without the
 * reset a later test would begin where the last one left the clock.
 */
const noon = Date.now();
beforeEach(() => void vi.setSystemTime(noon));

/**
 * Each call gets an id of its own, so two dishes of one product are lines of different baskets
 * unless a test passes the same object on.
 */
const dish = (productId: string) => ({ productSelectionId: randomUUID(), productId, quantity: 1 });

/** A customer's basket, which may be sent again and again. */
function basket(changes: object, headers: object = {}) {
  const body = {
    ...{ shopId: 'shop-1002', pickupDate: dayOf(new Date()), pickupTime: '18:30' },
    ...{ customerDetails: { email: 'anna@example.com' }, isPrepaid: true, prepaidUrlCancel: '/payment/cancel' },
    productSelections: [dish('201')],
    ...changes,
  };
  // Made once per basket, so a repeated send carries the same key. Headers come last and may
  // replace it, as the phone app's empty one does.
  const key = { 'idempotency-key': randomUUID(), ...headers };
  return {
    body,
    // Gives the body only, also of a refusal, which is why refusals are matched by their fields
    // and not by a status.
    send: async (more: object = {}) =>
      (await ask('/orders', { method: 'POST', body: { ...body, ...more }, headers: key })).body,
  };
}
/**
 * Throws where the order has no payment, so answering also proves that the send was not refused.
 */
const answerPage = ({ payment }: { payment: { redirectUrl: string } }, answer: string) =>
  ask(new URL(payment.redirectUrl).pathname, { method: 'POST', body: { answer } });
/**
 * An order gets its pendingAt when it is accepted; until then it is null, and the shop's staff
 * read it as not made.
 */
const isMade = async ({ extId }: { extId: string }) =>
  Boolean((await ask(`/orders/${extId}`, { headers: await signIn('1002') })).body.pendingAt);

/**
 * Goes through the sign-in with PKCE: the hash of the verifier goes with the first request, the
 * verifier itself with the second, and the two must match. The result is a set of headers, ready
 * to be spread into a request.
 */
async function signInCustomer() {
  const [client_id, redirect_uri] = ['shop-6', 'http://localhost/back'];
  const code_verifier = 'a-verifier-of-some-forty-characters-in-all-';
  const code_challenge = createHash('sha256').update(code_verifier).digest('base64url');
  const query = new URLSearchParams({ client_id, redirect_uri, code_challenge, state: 'st' });
  const page = '/stand-in/identity';
  const { headers } = await ask(`${page}/authorize?${query}`, { method: 'POST', body: { email: 'bo@example.com' } });
  const code = new URL(String(headers.location)).searchParams.get('code');
  const grant = { grant_type: 'authorization_code', client_id, redirect_uri, code, code_verifier };
  return { authorization2: (await ask(`${page}/token`, { method: 'POST', body: grant })).body.id_token as string };
}

it('tells at once that somebody is paying with a code', async () => {
  const here = { 'x-client-traceid': 'ABCD1234' };
  const verify = async (headers = {}) => (await ask('/vouchers-verify?voucherCode=HEJ15', { headers })).body;
  const order = await basket({ redeemedVouchers: ['v1'] }, here).send();
  // The stranger is refused, while whoever sends the same trace id as the order is told that the
  // code is theirs to use.
  expect([await verify(), await verify(here)]).toMatchObject([{ message: 'voucher-being-used' }, { voucherId: 'v1' }]);
  await answerPage(order, 'cancel');
  expect(await verify()).toMatchObject({ voucherId: 'v1' });
});

// Each case names what can be had once. Its content is a function, so every basket gets new line
// ids, and the headers from its prepare go with all its baskets.
describe.each([
  {
    what: 'the last place of a dish',
    refusal: { errorCode: 'OrderCapacityLimitReachedError' },
    content: () => ({ productSelections: [dish('301')] }),
    async prepare() {
      const rule = { dateFilter: ['*-*-*'], capacityLimit: 1, capacityType: 'perDay', productFilter: ['301'] };
      await ask('/capacity-rules', { method: 'POST', body: rule, headers: await signIn('1002') });
      return {};
    },
  },
  {
    what: 'a code for one',
    refusal: { errorCode: 'VoucherRefused', message: 'voucher-being-used' },
    content: () => ({ redeemedVouchers: ['v1'] }),
    prepare: () => ({}),
  },
  {
    what: 'an earned gift',
    refusal: { friendlyMessage: expect.stringMatching('Din gave er med i en anden ordre') as string },
    content: () => ({ productSelections: [dish('900'), dish('201')] }),
    async prepare() {
      const headers = await signInCustomer();
      // Orders are punched when they are accepted as paid, so both baskets must be paid, one after
      // the other, before the card is patched.
      for (let punches = 0; punches < 2; punches++) await answerPage(await basket({}, headers).send(), 'pay');
      await ask('/user-punch-cards/1', { method: 'PATCH', headers, body: {} });
      return headers;
    },
  },
  {
    what: 'a won prize',
    refusal: { friendlyMessage: expect.stringMatching('Din præmie er med i en anden ordre') as string },
    // The fixed id makes it the same prize in all baskets, since prizes are compared by the id of
    // their line and not by their product.
    content: () => ({ productSelections: [{ ...dish('902'), productSelectionId: 'won' }, dish('201')] }),
    prepare: signInCustomer,
  },
])('$what', ({ content, prepare, refusal }) => {
  let headers: object;
  beforeAll(async () => void (headers = await prepare()));

  // Needs no expectation: a refused second send would have no payment page to answer. Both are
  // cancelled so that the next test finds nothing held.
  it('is still there for whoever holds it, and orders anew from the same browser', async () => {
    const here = { ...headers, 'x-client-traceid': 'ABCD1234' };
    const sent = [await basket(content(), here).send(), await basket(content(), here).send()];
    for (const order of sent) await answerPage(order, 'cancel');
  });

  it('is held by whoever is paying for it, and given back by those who give up', async () => {
    const [first, second, third] = [1, 2, 3].map(() => basket(content(), headers));
    await first!.send();
    expect(await second!.send()).toMatchObject(refusal);
    // Nobody stands in their own way.
    const again = await first!.send({ pickupTime: '19:00' });
    // The order that is changed is left out of those in the way, so its own hold doesn't refuse
    // it.
    const changed = await ask(`/orders/${again.extId}`, {
      method: 'PATCH',
      headers: { ...headers },
      body: first!.body,
    });
    expect(changed.status).toBe(200);

    await answerPage(changed.body, 'cancel');
    const taken = await second!.send();
    expect(await first!.send()).toMatchObject(refusal);

    // The page waits five minutes for whoever tries another card, too.
    vi.setSystemTime(noon + 4 * 60_000);
    // Declining starts the five minutes anew: the hold now ends at minute 9 instead of 5, so
    // minute 8 is still refused and minute 10 is free.
    await answerPage(taken, 'decline');
    vi.setSystemTime(noon + 8 * 60_000);
    expect(await first!.send()).toMatchObject(refusal);
    vi.setSystemTime(noon + 10 * 60_000);
    const last = await third!.send();
    // Whoever comes back to a page that they had left pays for nothing that others have got.
    await answerPage(taken, 'pay');
    await answerPage(last, 'pay');
    expect([await isMade(last), await isMade(taken)]).toEqual([true, false]);
  });
});

// The hold ended at minute 5, but that alone loses nothing: at minute 10 the order is made, as no
// other has come between.
it('lets whoever is late pay for what nobody else has taken', async () => {
  const order = await basket({}).send();
  vi.setSystemTime(noon + 10 * 60_000);
  await answerPage(order, 'pay');
  expect(await isMade(order)).toBe(true);
});

it('lets whoever pays in time do so, though the code has ended meanwhile', async () => {
  const headers = await signIn();
  const change = (body: object) => ask('/vouchers/v1', { method: 'PUT', headers, body });
  // Leaves room for the uses that paid orders of earlier tests have made of the same code.
  await change({ maxNumberOfUsages: 9 });
  const order = await basket({ redeemedVouchers: ['v1'] }).send();
  // Whether a code is valid is checked when the basket is sent; at payment it matters only whether
  // others have used it up.
  await change({ isActive: false });
  await answerPage(order, 'pay');
  expect(await isMade(order)).toBe(true);
});

describe('tells whoever asks that it is being paid for,', () => {
  const here = { 'x-client-traceid': 'ABCD1234' };
  const isFull = async (selection: object, headers: Record<string, string> = {}) => {
    const query = new URLSearchParams({ dates: dayOf(new Date()), productSelections: JSON.stringify(selection) });
    return (await ask(`/capacity-limit?${query}`, { headers })).body[0].isLimitReached;
  };
  beforeAll(async () => {
    const headers = await signIn('1002');
    const rule = { dateFilter: ['*-*-*'], capacityLimit: 1, capacityType: 'perDay', productFilter: ['302'] };
    await ask('/products/302', { method: 'PUT', body: { isActive: true }, headers });
    await ask('/capacity-rules', { method: 'POST', body: rule, headers });
  });

  // Each row leaves one link to the first order: the first two choose a new line and share
  // headers, the third shares the line and sends no headers.
  it.each([
    ['browser', () => here, () => dish('302')],
    ['customer', signInCustomer, () => dish('302')],
    ['basket', () => ({}), (line: object) => line],
  ])('but not the same %s', async (_, signIn, chooseAgain) => {
    // This is the row's own function, which hides the server's signIn.
    const headers = await signIn();
    const line = dish('302');
    const first = await basket({ productSelections: [line] }, headers).send();
    const again = chooseAgain(line);
    // In turn: a stranger finds the dish full, another dish is outside the rule, and the asker's
    // own hold doesn't count.
    expect([await isFull(dish('302')), await isFull(dish('201')), await isFull(again, headers)]).toEqual([
      ...[true, false, false],
    ]);
    const second = await basket({ productSelections: [again] }, headers).send();
    // Frees the single place for the next row.
    for (const order of [first, second]) await answerPage(order, 'cancel');
  });

  it('and knows the phone app, which sends no key and may have lost the answer', async () => {
    const own = dish('302');
    // Stays unpaid and uncancelled, so the one place is held when the app sends. Only the line's
    // id, kept in the copy with another quantity, tells that it is the same basket.
    await basket({ productSelections: [own] }).send();
    const productSelections = [{ ...own, quantity: 2 }];
    expect(await basket({ channel: 'mobileApp', productSelections }, { 'idempotency-key': '' }).send()).toMatchObject({
      totalAmountCents: 4000,
      payment: { redirectUrl: expect.any(String) as string },
    });
  });
});
