/** A customer who orders in several tabs at once, in any order of steps: each dish is paid for once, and made once. */
import type { JSHandle, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { useApplication } from './application';
import { aarhus, button, giveEmail, goToBasket, isOrdered, openTab, ordersAt, startOrder } from './roads';
import { applicationOn } from './screens';

const { open, mayFail } = useApplication();

/** The shop's own actions: pressing its buttons some hundred times would take too long. */
interface Shop {
  $store: {
    getters: {
      selections: { productSelectionId: string }[];
      globalSelectedShop: { id: string };
      productCatalog: { getProductByName(name: string): { id: string } };
      pendingOrder: { orderNumber: string; pickupTime: string; price: number; receiptLines: { name: string }[] };
    };
    dispatch(type: string, payload?: unknown): Promise<unknown>;
    commit(type: string, payload?: unknown): void;
  };
}
interface Sent {
  orderNumber: string;
  payment: { redirectUrl: string };
  /** Nothing is left to pay. */
  settled?: string;
}

/** Chooses the same at every run. */
function diceFrom(seed: number) {
  let state = seed;
  return <T>(choices: readonly T[]): T => {
    // The product stays below 2 to the power of 53, so it is exact. From 2027 the first state is
    // 97845317; divided by the 15 names below it leaves 2, which is the third name, add. An empty
    // list gives undefined, so callers look for that first. A state of 0 would stay 0, so the seed
    // must not be 0.
    state = (state * 48_271) % 2_147_483_647;
    return choices[state % choices.length]!;
  };
}

const shopOn = async (page: Page) => (await applicationOn(page)) as unknown as JSHandle<Shop>;

const email = 'tabs@example.com';
const steps = 150;
const dishes = ['Softice', 'Filterkaffe', 'Æblesaft'];

it('loses no dish, and orders none twice, whatever a customer does in two tabs', async () => {
  const dice = diceFrom(2027);
  const first = await open('/open/6/browser');
  await startOrder(first, 'Softice');
  await goToBasket(first);
  await button(first, 'Næste').click();
  await giveEmail(first, email);
  await button(first, 'Til betaling').waitFor();
  // The first tab has gone up to the payment before the second is opened, as send presses no
  // buttons and gives no e-mail.
  const tabs = [first, await openTab(first)];
  const { origin } = new URL(first.url());

  const shopId = await (await shopOn(first)).evaluate(({ $store }) => $store.getters.globalSelectedShop.id);
  const dishIds = await (
    await shopOn(first)
  ).evaluate(
    ({ $store }, names) => names.map((name) => $store.getters.productCatalog.getProductByName(name).id),
    dishes,
  );
  const basketOn = async (page: Page) =>
    (await shopOn(page)).evaluate(({ $store }) => $store.getters.selections.map((line) => line.productSelectionId));

  // The ids of the dishes that the customer means to have: the Softice of the beginning and what
  // is added, without what is removed. A removed dish may still be in an order sent earlier, which
  // is why the end asks for lost and double ones, and not for equal lists.
  const wanted = new Set(await basketOn(first));
  let added = 0;
  const payments: string[] = [];
  const receipts: Shop['$store']['getters']['pendingOrder'][] = [];

  /** Whoever has an order to wait for reads its receipt, and closes it. */
  async function comeBack(page: Page, address: string): Promise<void> {
    await page.goto(address);
    await page.waitForURL(({ pathname }) => !pathname.startsWith('/payment/'));
    if (new URL(page.url()).pathname !== '/pending-order') return;
    await isOrdered(page);
    receipts.push(
      await (
        await shopOn(page)
      ).evaluate(({ $store }) => {
        const { pendingOrder } = $store.getters;
        $store.commit('SET_PENDING_ORDER', null);
        return pendingOrder;
      }),
    );
    await page.goto(`${origin}/checkout`);
  }

  async function send(page: Page): Promise<void> {
    // The function runs in the page and can't see the test's variables, so the shop, the origin
    // and a time are handed in. The dice are thrown here even when the basket turns out to be
    // empty.
    const answer = await (
      await shopOn(page)
    ).evaluate(
      async ({ $store }, { shopId, origin, time }) => {
        if (!$store.getters.selections.length) return undefined;
        await $store.dispatch('CART_SET_SHOP_DATA', { id: shopId });
        const pickupDate = new Date().toLocaleDateString('sv');
        await $store.dispatch('CART_SET_PICKUP_DATA', { pickupDate, pickupTime: time });
        const urls = { urlAccept: `${origin}/payment/accept`, urlCancel: `${origin}/payment/cancel` };
        // A failed sending gives undefined and not an error, so no payment page is noted and the
        // walk goes on.
        return $store.dispatch('CART_INITIALIZE_PAYMENT', urls).catch(() => undefined) as Promise<Sent | undefined>;
      },
      { shopId, origin, time: dice(['18:00', '18:30', '19:00']) },
    );
    if (!answer?.settled) return void (answer && payments.push(answer.payment.redirectUrl));
    await comeBack(page, `${origin}/payment/zero?orderNumber=${answer.orderNumber}`);
  }

  /** On one of the payment pages that were opened last. Nothing when that order has changed since. */
  async function pay(page: Page): Promise<string | undefined> {
    if (!payments.length) return undefined;
    // Taking one of the last two pages lets the customer pay on one whose order has been changed
    // or paid since. The redirect isn't followed here, so the caller can open the address in the
    // tab or forget it.
    const answer = await page.request.post(dice(payments.slice(-2)), { form: { answer: 'pay' }, maxRedirects: 0 });
    return answer.headers()['location'];
  }

  const actions: Record<string, (page: Page) => Promise<unknown>> = {
    async add(page) {
      const productSelectionId = `dish ${++added}`;
      const line = { productSelectionId, productId: dice(dishIds), quantity: 1, forceNewInCart: true };
      wanted.add(productSelectionId);
      const shop = await shopOn(page);
      await shop.evaluate(({ $store }, dish) => $store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', dish), line);
    },
    async remove(page) {
      const lines = await basketOn(page);
      if (!lines.length) return;
      const id = dice(lines);
      wanted.delete(id);
      const shop = await shopOn(page);
      await shop.evaluate(({ $store }, gone) => $store.dispatch('REMOVE_FROM_CART_BY_PRODUCT_SELECTION_ID', gone), id);
    },
    send,
    async sendAndHearNothing(page) {
      // The request does reach the server, and then its answer is thrown away. The shop may so
      // have an order that this tab knows nothing of.
      const lose = async (route: Parameters<Parameters<Page['route']>[1]>[0]) => {
        await route.fetch();
        // What the page asks once more may come as this ends.
        await route.abort().catch(() => undefined);
      };
      await page.route('**/api/orders**', lose);
      await send(page);
      await page.unroute('**/api/orders**', lose);
    },
    async pay(page) {
      // This calls the function above and not the method itself, as a method in short form gives
      // its own body no name to call.
      const address = await pay(page);
      if (address) await comeBack(page, address);
    },
    payAndCloseThePage: pay,
    goBack: (page) => comeBack(page, `${origin}/payment/cancel`),
    reload: (page) => page.reload(),
  };
  // Of the 15 names add has 5, send 3, pay 2, and the other five have one each. Dishes are so
  // added more often than they are removed.
  const names = ['add', 'add', 'add', 'add', 'send', 'send', 'pay', ...Object.keys(actions)];
  for (let step = 0; step < steps; step++) await actions[dice(names)]!(dice(tabs));

  // In the end the customer pays for what is left.
  for (let tries = 0; (await basketOn(first)).length; tries++) {
    // Five rounds are allowed, so a basket that doesn't become empty fails here instead of going
    // on until the time is up.
    expect(tries).toBeLessThan(5);
    const before = payments.length;
    await send(first);
    // Without a new payment page, either nothing was left to pay and send has already come back,
    // or the sending failed. The basket is then asked again.
    if (payments.length === before) continue;
    const answer = await first.request.post(payments.at(-1)!, { form: { answer: 'pay' }, maxRedirects: 0 });
    await comeBack(first, answer.headers()['location']!);
  }

  const orders = await ordersAt(first, aarhus, email);
  const made = orders.flatMap(({ productSelections }) => productSelections.map((one) => one.productSelectionId));
  // An id is kept where the same one stands earlier: in a, b, a the last is at 2 but is first
  // found at 0.
  expect(
    made.filter((id, index) => made.indexOf(id) !== index),
    'ordered twice',
  ).toEqual([]);
  expect(
    [...wanted].filter((id) => !made.includes(id)),
    'lost',
  ).toEqual([]);
  const summary = (order: { orderNumber: string; pickupTime: string; receiptLines: { name: string }[] }) => [
    order.orderNumber,
    order.pickupTime,
    order.receiptLines.length,
  ];
  // What the customer was shown must agree with what the shop has stored, where the amount is kept
  // in hundredths: 8900 there is 89 on the receipt.
  expect(receipts.map((order) => [...summary(order), order.price])).toEqual(
    receipts.map(({ orderNumber }) => {
      const order = orders.find((one) => one.orderNumber === orderNumber)!;
      return [...summary(order), order.totalAmountCents / 100];
    }),
  );
  expect(new Set(receipts.map(({ orderNumber }) => orderNumber)).size).toBe(receipts.length);
  // With hardly an order finished, the comparisons above would prove little.
  expect(receipts.length).toBeGreaterThan(5);
  mayFail();
}, 300_000);

it.each([2, 3])('%i tabs that write at the same moment take nothing back from each other', async (count) => {
  const tabs = [await open('/open/6/browser')];
  while (tabs.length < count) tabs.push(await openTab(tabs[0]!));
  const shops = await Promise.all(tabs.map(shopOn));
  // In each round a dish is added and the one before removed; every tenth stays.
  const rounds = 100;
  const write = async ({ $store }: Shop, { tab, rounds }: { tab: number; rounds: number }) => {
    const productId = $store.getters.productCatalog.getProductByName('Softice').id;
    for (let round = 1; round <= rounds; round++) {
      const dish = { productSelectionId: `${tab}.${round}`, productId, quantity: 1, forceNewInCart: true };
      $store.commit('ADD_TO_CART', { productSelection: dish });
      const before = { productSelectionId: `${tab}.${round - 1}` };
      // In the first tab round 10 adds 0.10 and removes 0.9, round 11 leaves 0.10 standing, and
      // round 12 removes 0.11. Round 1 has none before it.
      if (round % 10 !== 1) $store.commit('REMOVE_FROM_CART_BY_PRODUCT_SELECTION_ID', before);
      // Gives way for a moment, so that news from the other tabs can come in between two writes.
      await new Promise((resolve) => setTimeout(resolve));
    }
  };
  await Promise.all(shops.map((shop, tab) => shop.evaluate(write, { tab, rounds })));

  // These are 10, 20 and so on up to 100 for each tab; 100 stays because no round comes after it.
  // Two tabs leave 20 dishes, and three leave 30.
  const left = tabs.flatMap((_page, tab) =>
    Array.from({ length: rounds / 10 }, (_, ten) => `${tab}.${10 * (ten + 1)}`),
  );
  // The first tab has to read the basket anew, while the others must already have taken over what
  // was written beside them.
  await tabs[0]!.reload();
  for (const page of tabs) {
    const basket = async () =>
      (await shopOn(page)).evaluate(({ $store }) => $store.getters.selections.map((line) => line.productSelectionId));
    await expect.poll(async () => (await basket()).sort()).toEqual(left.sort());
  }
});
