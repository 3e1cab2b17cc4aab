/*
 * Runs the terminal payment screen against a fake server and a mocked kiosk host. The test plays
 * the host: it reads what the screen asked from the calls of askKioskHost and answers through the
 * callback that the screen registered. The helper open() fills the basket, selects a shop and
 * shows the screen, which sends the order, gets the price checksum and only then asks for the
 * payment. Fake timers drive the polling and the waits. The last test calls terminalPaymentRequest
 * directly, without a screen.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { PlainOrderLine } from '@/domain/records/orderLine';
import { refused } from '@/services/fakeServer';
import { choose, openStore, shopRecord, startupData } from '@/store/testStore';
import { settled, showScreen } from '../../../shared/pages/testScreen';
import PaymentTerminal from './PaymentTerminal-gt3.vue';
import { terminalPaymentRequest } from './terminalPaymentRequest';
import '@/store/modules/cart/sending';

// Hoisted code runs before the imported modules are evaluated, so these fields already stand on
// the window by then.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'kiosk' }));
/**
 * The factory of vi.mock is hoisted above ordinary constants, so what it refers to has to be made
 * in vi.hoisted.
 */
const host = vi.hoisted(() => ({
  askKioskHost: vi.fn<(type: string, fields?: object) => void>(),
  answer: undefined as ((answer: { status: string; reason?: string }) => void) | undefined,
}));
vi.mock('@/platform/kioskHost', () => ({
  askKioskHost: host.askKioskHost,
  // Holds the callback that follow() registers. It stays undefined until the payment has been
  // asked for, so a test may answer only after that.
  onKioskHostAnswer: (_type: string, take: typeof host.answer) => void (host.answer = take),
}));
const loadAfresh = vi.hoisted(() => vi.fn());
vi.mock('../../../shared/kiosk/loadAfresh', () => ({ loadAfresh }));

beforeEach(() => {
  localStorage.clear();
  vi.clearAllMocks();
  // A plain field, which clearAllMocks doesn't touch: without this line a test could answer the
  // screen of the one before.
  host.answer = undefined;
  // Only timers and the clock are faked. Promises still settle by themselves, which the awaited
  // server answers need.
  vi.useFakeTimers({ toFake: ['setTimeout', 'setInterval', 'clearTimeout', 'clearInterval', 'Date'] });
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  // Vitest runs a function returned from beforeEach as cleanup after the test.
  return () => vi.useRealTimers();
});

const paymentTerminal = { defaultError: 'Prøv igen', cardDeclined: 'Kortet blev afvist' };
const texts = { shopComponents: { gt3: { paymentTerminal: { paymentTerminal } } } };
const asked = () => host.askKioskHost.mock.calls.map(([type]) => type);
const sentOrder = {
  extId: 'E1',
  orderNumber: 'A1',
  totalAmountCents: 6500,
  payment: { paymentExternalId: 'P1' },
  orderLines: [],
};

/**
 * The defaults lead as far as INITIALIZE_PAYMENT. A test replaces one server answer to make the
 * way end earlier.
 */
async function open({ order = sentOrder as unknown, checksum = { hash: 'seal' } as unknown } = {}) {
  const { store } = await openStore(
    {
      'GET /api/localization/da': texts,
      'POST /api/orders': order,
      'GET /api/payments/terminal/price-checksum': checksum,
      'POST /api/logger': {},
      'POST /api/clientlogging': {},
    },
    startupData(),
  );
  store.commit('ADD_TO_CART', { productSelection: choose('burger') });
  const shop = shopRecord('1');
  store.commit('SET_GLOBAL_SELECTED_SHOP', shop);
  const routes = { '/category/:categoryId': 'defaultProductCatalog' };
  const screen = await showScreen(PaymentTerminal, store, { at: '/checkout', routes, props: { shop } });
  return { ...screen, store };
}

// Each row has the host's answers, a text on the screen and the error message. "Failed" before
// "Verified" stays a failure, because takeStatus ignores whatever comes once the state is no
// longer paymentProcessStarted. The reason "meteorite" has no text, so failureText falls back to
// defaultError; "Cancelled" passes no reason on at all, hence "Prøv igen" despite cardDeclined. An
// unknown status changes nothing.
it.each([
  [[{ status: 'Pending' }, { status: 'Verified' }, { status: 'Cancelled' }], 'Husk dit nummer!', null],
  [[{ status: 'Failed', reason: 'cardDeclined' }, { status: 'Verified' }], 'failbacking', 'Kortet blev afvist'],
  [[{ status: 'Failed', reason: 'meteorite' }], 'failbacking', 'Prøv igen'],
  [[{ status: 'Cancelled', reason: 'cardDeclined' }], 'failbacking', 'Prøv igen'],
  [[{ status: 'Unheard of' }], 'Terminalen er klar', null],
])('lets the first final answer of %j decide', async (answers, shown, message) => {
  const { page, store } = await open();
  expect(asked()).toEqual(['INITIALIZE_PAYMENT']);
  // One period of the poll: the first question about the status comes a second after the payment
  // was asked for, not together with it.
  vi.advanceTimersByTime(1000);
  expect(asked()).toEqual(['INITIALIZE_PAYMENT', 'CHECK_PAYMENT_STATUS']);
  answers.forEach((answer) => host.answer!(answer));
  await settled();
  expect(page.text()).toContain(shown);
  await vi.waitFor(() => expect(store.getters.globalErrorMessage ?? null).toBe(message));
  // As long as the success stays on the screen. Only a success loads the kiosk afresh; a failure
  // or an open payment must not.
  vi.advanceTimersByTime(4000);
  expect(loadAfresh).toHaveBeenCalledTimes(shown === 'Husk dit nummer!' ? 1 : 0);
});

// The host has not answered "Pending" yet. That the payment was started is enough for the
// cancellation on leaving.
it('calls the payment off when the customer leaves', async () => {
  const { page } = await open();
  page.unmount();
  expect(asked()).toEqual(['INITIALIZE_PAYMENT', 'CANCEL_PAYMENT']);
});

it('calls the payment off when nobody has moved for long', async () => {
  await open();
  vi.advanceTimersByTime(300_000);
  expect(asked().filter((type) => type === 'CANCEL_PAYMENT')).toHaveLength(1);
  // A host that answers no more must not keep the kiosk from the next customer.
  expect(loadAfresh).not.toHaveBeenCalled();
  // The wait for a last answer is 60 seconds and begins with the cancellation. That fell within
  // the first 300 seconds, so the wait is over by 360 at the latest.
  vi.advanceTimersByTime(60_000);
  expect(loadAfresh).toHaveBeenCalledOnce();
});

// Every row fails before the host is asked. The first two fail after the order was taken, in
// askForPayment, and get the terminal's default text; the other two fail in sending and get the
// text for an unsent order.
it.each([
  ['the price is not sealed', { checksum: refused(500) }, 'Prøv igen'],
  ['the answer names no payment', { order: { ...sentOrder, payment: {} } }, 'Prøv igen'],
  ['the order is refused', { order: refused(500) }, 'Din ordre blev ikke sendt. Prøv igen.'],
  ['the gateway waited in vain', { order: refused(504) }, 'Vi fik ikke svar'],
])('leads back to the menu and says so when %s', async (_what, answers, message) => {
  const { address, store } = await open(answers);
  await vi.waitFor(() => expect(store.getters.globalErrorMessage).toContain(message));
  // The basket keeps its one line, so the customer can try again from the menu.
  expect([address(), asked(), store.getters.selections.length]).toEqual([expect.not.stringMatching('checkout'), [], 1]);
});

// A settled order goes to closeSettled instead of askForPayment, so the host hears nothing, not
// even a cancellation.
it('asks for no card when nothing is left to pay', async () => {
  const { page } = await open({ order: { ...sentOrder, payment: { paymentType: 'zeroPayment' } } });
  expect([page.text(), asked()]).toEqual([expect.stringContaining('Husk dit nummer!'), []]);
});

it('tells the host the table, and the country’s VAT', () => {
  const meta = (name: string, value: object) => ({ type: 'Meta', name, values: [value], subLines: [] });
  // From each value of a Meta line the request takes the first field that isn't "type": here
  // npsHash "n" and tableNumber "7" become fields of the request itself.
  const orderLines = [
    meta('NPS', { type: 'Nps', npsHash: 'n' }),
    meta('TABLE_SERVING', { type: 'TableServing', tableNumber: '7' }),
    { type: 'CombinatorLine', name: 'To burgere', totalPrice: 99, subLines: [] },
  ] as PlainOrderLine[];
  const shop = shopRecord('1');
  shop.shopAddress.country = 'GL';
  const order = { ...sentOrder, orderTags: [], customerDetails: {}, orderLines, receiptLines: orderLines };
  const request = terminalPaymentRequest({ order, shop, priceHash: 'seal', dealText: () => 'Tilbud' });
  expect(request).toMatchObject({ amount: 6500, npsHash: 'n', tableNumber: '7', vatRate: '0', orderLines });
  // Both Meta lines are left out of the receipt, though orderLines still has them. The remaining
  // line gets the deal's text because it is a CombinatorLine; other types would get an empty one.
  expect(request['receiptLines']).toEqual([{ ...orderLines[2], familyDiscountTranslation: 'Tilbud' }]);
});
