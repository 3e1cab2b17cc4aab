import { beforeEach, expect, it, vi } from 'vitest';
import { group } from '@/domain/catalog/testCatalog';
import type { Order } from '@/domain/records/order';
import { appClock } from '@/domain/time/appClock';
import { refused } from '@/services/fakeServer';
import type { SentRequest } from '@/services/fakeServer';
import { isExplained } from '../../errorTexts';
import { choose, openStore, shopRecord, startupData } from '../../testStore';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'mobileBrowser' }));
beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
  appClock.resetDate();
  vi.setSystemTime(new Date('2027-03-01T10:00:00+01:00'));
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
});

const hosted = { urlAccept: '/payment/accept', urlCancel: '/payment/cancel', integrationType: 'hosted' } as const;
type Sent = { productSelections: { productId: string }[]; isPrepaid: boolean; pickupDate: string; pickupTime: string };

/** Takes orders as the platform does: one per key, changed until it is paid. */
function orderServer() {
  const orders: { extId: string; key?: string; paid?: boolean; content: Sent }[] = [];
  const answer = (order: (typeof orders)[number], { body }: SentRequest) => {
    order.content = body as Sent;
    return {
      extId: order.extId,
      orderNumber: `no. ${order.extId}`,
      orderTags: ['(FirstMeal, true)'],
      payment: { redirectUrl: '/pay' },
    };
  };
  const unpaid = () => orders.find(({ paid }) => !paid)!;
  return {
    orders,
    products: () => orders.map(({ content }) => content.productSelections.map(({ productId }) => productId).join()),
    answers: {
      'POST /api/orders'(request: SentRequest) {
        const key = request.headers['Idempotency-Key'];
        let order = orders.find((one) => one.key === key);
        if (!order) orders.push((order = { extId: String(orders.length + 1), key, content: request.body as Sent }));
        return answer(order, request);
      },
      'PATCH /api/orders/1': (request: SentRequest) =>
        orders[0]!.paid ? refused(409, { errorCode: 'OrderIsSent' }) : answer(orders[0]!, request),
      'GET /api/payments/save'() {
        const order = unpaid();
        order.paid = true;
        return { orderNumber: `no. ${order.extId}` };
      },
    },
  };
}

async function openBasket(answers: Record<string, unknown>) {
  const opened = await openStore(answers);
  const { commit } = opened.store;
  commit('ADD_TO_CART', { productSelection: choose('burger') });
  commit('CART_SET_SHOP_DATA', { id: 'basket-shop' });
  commit('CART_SET_PICKUP_DATA', { pickupDate: '2027-03-01', pickupTime: '12:00' });
  return opened;
}

it.each([
  ['the payment button', 'CART_INITIALIZE_PAYMENT', hosted],
  ['the terminal button', 'CART_INITIALIZE_TERMINAL_PAYMENT', undefined],
  ['the button to pay at pickup', 'CART_SUBMIT_ORDER', { discount: {} }],
] as const)('makes one order when %s is pressed twice', async (_title, type, payload) => {
  const { orders, answers } = orderServer();
  const { store, sent } = await openBasket(answers);
  const press = () => store.dispatch(type, payload as never);
  const [first, second] = await Promise.all([press(), press()]);
  const sends = sent.filter(({ line }) => line === 'POST /api/orders');
  expect([orders.length, sends.length, second]).toEqual([1, 1, first]);
});

it('changes the order when another payment is asked for before the first answer', async () => {
  const { products, answers } = orderServer();
  let second: Promise<unknown> | undefined;
  const { store, sent } = await openBasket({
    ...answers,
    'POST /api/orders'(request: SentRequest) {
      store.commit('ADD_TO_CART', { productSelection: choose('cola') });
      second = store.dispatch('CART_INITIALIZE_PAYMENT', hosted);
      return answers['POST /api/orders'](request);
    },
  });
  await store.dispatch('CART_INITIALIZE_PAYMENT', hosted);
  await second;
  expect(sent.map(({ line }) => line)).toEqual(['POST /api/orders', 'PATCH /api/orders/1']);
  expect(products()).toEqual(['burger,cola']);
});

it('makes one order when the answer is lost and the customer tries again after a reload', async () => {
  const { orders, answers } = orderServer();
  const { store } = await openBasket({
    ...answers,
    'POST /api/orders'(request: SentRequest) {
      answers['POST /api/orders'](request);
      throw new TypeError('connection lost');
    },
  });
  await expect(store.dispatch('CART_INITIALIZE_PAYMENT', hosted)).rejects.toThrow('Network Error');
  expect(store.getters.selections).toHaveLength(1);
  const reloaded = await openStore(answers);
  await reloaded.store.dispatch('CART_INITIALIZE_PAYMENT', hosted);
  expect(orders).toHaveLength(1);
});

it('makes a new order, free of the last one, once that is paid', async () => {
  const { orders, products, answers } = orderServer();
  const { store, sent } = await openBasket(answers);
  const pay = async () => {
    await store.dispatch('CART_INITIALIZE_PAYMENT', hosted);
    await store.dispatch('CART_SAVE_PAYMENT', { paymentData: { txnid: '7' } });
  };
  await pay();
  expect(store.getters).toMatchObject({ selections: [], cartOrderId: null, cartOrderTags: [], lastOrderPrice: 65 });
  store.commit('ADD_TO_CART', { productSelection: choose('cola') });
  await pay();
  expect([products(), orders.every(({ paid }) => paid)]).toEqual([['burger', 'cola'], true]);
  expect(new Set(orders.map(({ key }) => key)).size).toBe(2);
  expect(sent.find(({ line }) => line === 'GET /api/payments/save')!.query).toEqual({ txnid: '7' });
});

it('makes no second order of one that was paid elsewhere, and keeps what was added', async () => {
  const { orders, answers } = orderServer();
  const { store, sent } = await openBasket(answers);
  await store.dispatch('CART_INITIALIZE_PAYMENT', hosted);
  orders[0]!.paid = true;
  store.commit('ADD_TO_CART', { productSelection: choose('cola') });
  store.commit('CART_SET_PICKUP_DATA', { pickupDate: '2027-03-01', pickupTime: '18:00' });
  const answer = await store.dispatch('CART_INITIALIZE_PAYMENT', hosted);
  expect(answer).toMatchObject({ orderNumber: 'no. 1', settled: 'paidBefore' });
  expect(sent.filter(({ line }) => line.startsWith('POST /api/orders'))).toHaveLength(1);

  const order = await store.dispatch('CLOSE_SETTLED_ORDER', { orderNumber: 'no. 1' });
  expect(order).toMatchObject({ pickupTime: '12:00', price: 65, settled: 'paidBefore' });
  expect(store.getters).toMatchObject({ selections: [{ productId: 'cola' }], cartOrderId: null });
});

it('orders anew on the next day, though yesterday’s order was paid and never closed', async () => {
  const { orders, answers } = orderServer();
  const { store } = await openBasket(answers);
  appClock.setDate(Date.parse('2027-03-01T12:00:00+01:00'));
  await store.dispatch('CART_INITIALIZE_PAYMENT', hosted);
  orders[0]!.paid = true;
  appClock.setDate(Date.parse('2027-03-02T11:00:00+01:00'));
  store.commit('CART_SET_PICKUP_DATA', { pickupDate: '2027-03-02', pickupTime: '12:00' });
  await store.dispatch('CART_INITIALIZE_PAYMENT', hosted);
  expect(orders).toHaveLength(2);
});

it('remembers an order as the server priced it', async () => {
  const orderLines = [
    { generation: 1, type: 'Product', name: 'Burger', productId: 'burger', quantity: 1, price: 60, subLines: [] },
  ];
  const answer = {
    extId: '1',
    orderNumber: 'A1',
    payment: { redirectUrl: '/pay' },
    totalAmountCents: 6000,
    orderLines,
  };
  const { store } = await openBasket({ 'POST /api/orders': answer });
  await store.dispatch('CART_INITIALIZE_PAYMENT', hosted);
  expect(store.getters.openOrders).toMatchObject([
    { price: 60, receiptLines: [{ type: 'product', name: 'Burger', totalPrice: 60 }] },
  ]);
});

it('takes a voucher off that is no longer good, and tells what the order costs now', async () => {
  const refusal = { errorCode: 'VoucherRefused', message: 'expired-voucher', data: { voucherId: 'old' } };
  const { store } = await openBasket({ 'POST /api/orders': () => refused(400, refusal) });
  for (const voucher of ['old', 'good']) store.commit('ADD_VOUCHER_TO_ORDER', voucher);
  store.commit('SET_CART_ORDER_TAGS', ['(Voucher, A, old, A)', '(Voucher, B, good, B)']);
  const failure = await store.dispatch('CART_INITIALIZE_PAYMENT', hosted).catch((error: unknown) => error);
  expect(isExplained(failure)).toBe(true);
  expect(store.getters).toMatchObject({ vouchersRedeemed: ['good'], cartOrderTags: ['(Voucher, B, good, B)'] });
  await vi.waitFor(() => expect(store.getters.globalErrorMessage).toContain('Ny pris: 65,-'));
});

const { products } = startupData().productCatalogData;
const bread = group('bread', ['cola'], { minQuantity: 1 });
const burgers = [{ productId: 'burger' }];
const assortmentRules = [{ shopId: 'basket-shop', tenantId: 6, productId: 'burger' }];
it.each([
  ['has another choice', { groups: [bread] }, 'OrderInvalidProductSelection', 'burger er blevet ændret', []],
  ['is sold out', { isActive: false }, 'ProductIsInactive', 'burger er udsolgt.', burgers],
  [
    'is sold with others only',
    { canBeInRootOfProductSelection: false },
    ...(['ProductCannotBeRootProductSelection', 'burger er udsolgt.', burgers] as const),
  ],
  ['has left the shop', { assortmentRules }, 'OrderAssortmentRuleBrokenError', 'Butikken har ikke burger.', burgers],
])('takes out and names a dish that %s by now, and keeps the others', async (_what, change, code, told, soldOut) => {
  const [burger, cola] = products;
  const { store } = await openBasket({
    'POST /api/orders': () => refused(400, { errorCode: code }),
    'GET /api/product-catalog': { products: [{ ...burger, ...change }, cola], categories: [] },
  });
  store.commit('ADD_TO_CART', { productSelection: choose('cola') });
  const failure = await store.dispatch('CART_INITIALIZE_PAYMENT', hosted).catch((error: unknown) => error);
  expect(isExplained(failure)).toBe(true);
  expect(store.getters).toMatchObject({ selections: [{ productId: 'cola' }], soldOut });
  await vi.waitFor(() => expect(store.getters.globalErrorMessage).toContain(told));
});

it.each([
  ['takes out and names a dish of which the kitchen', 'cola', ['burger'], 'cola kan ikke bestilles i dag.'],
  ['keeps the basket of a shop that', '', ['burger', 'cola'], 'ikke mulighed for at modtage din ordre'],
])('%s has all the orders that it can make', async (_what, full, kept, told) => {
  let isFull = false;
  const { store } = await openBasket({
    'POST /api/orders': () => refused(400, { errorCode: 'OrderCapacityLimitReachedError' }),
    'GET /api/capacity-limit': ({ query }: SentRequest) => [
      { shopId: 'basket-shop', isLimitReached: isFull && (query['productSelections[]'] ?? '').includes(full) },
    ],
  });
  store.commit('ADD_TO_CART', { productSelection: choose('cola') });
  isFull = true;
  await expect(store.dispatch('CART_INITIALIZE_PAYMENT', hosted)).rejects.toSatisfy(isExplained);
  expect(store.getters.selections.map(({ productId }) => productId)).toEqual(kept);
  expect(store.getters.globalErrorMessage).toContain(told);
});

it('asks once for all that came into the basket', async () => {
  const { store, sent } = await openBasket({});
  await store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', [choose('cola'), choose('burger', 2)]);
  await store.dispatch('REMOVE_LOST_PRODUCTS');
  await vi.waitFor(() => expect(sent).toMatchObject([{ line: 'GET /api/capacity-limit' }]));
});

it.each([
  ['keeps a dish that is used up while the server says that the basket is paid for', { paidAt: '2027-03-01' }, 1],
  ['keeps it while the server says nothing', refused(500), 1],
  ['takes it out once the server says that nobody has paid', {}, 0],
])('%s', async (_, order, kept) => {
  const full = ({ query }: SentRequest) => [{ shopId: 'basket-shop', isLimitReached: !!query['productSelections[]'] }];
  const answers = { ...orderServer().answers, 'GET /api/capacity-limit': full, 'GET /api/orders/1': order };
  const { store } = await openBasket(answers);
  await store.dispatch('CART_INITIALIZE_PAYMENT', hosted);
  await store.dispatch('REMOVE_FULL_DISHES', { selections: store.getters.selections });
  expect([store.getters.selections.length, store.getters.soldOut.length]).toEqual([kept, 1 - kept]);
});

it('sends nothing of which the page knows that a part is sold out: the server may not look inside the dishes', async () => {
  const [burger, cola] = products;
  const { store, sent } = await openBasket(orderServer().answers);
  const drinks = { groupId: 'drinks', selectedProducts: ['cola'] };
  store.commit('ADD_TO_CART', { productSelection: { ...choose('burger'), groups: [drinks] } });
  const menu = { ...burger!, groups: [group('drinks', ['cola'])] };
  store.commit('REFRESH_PRODUCT_CATALOG', {
    ...startupData().productCatalogData,
    products: [menu, { ...cola!, isActive: false }],
  });
  await expect(store.dispatch('CART_INITIALIZE_PAYMENT', hosted)).rejects.toMatchObject({
    friendlyMessage: 'burger: cola er udsolgt. Retten kan stadig fås med noget andet.',
  });
  expect(sent.filter(({ line }) => line.includes('/api/orders'))).toEqual([]);
  expect(store.getters).toMatchObject({ selections: [], soldOut: [{ productId: 'burger', groups: [drinks] }] });
});

it.each([
  ['a payment', 'CART_INITIALIZE_PAYMENT', hosted, ['POST', 'PATCH']],
  ['an order to be paid at pickup', 'CART_SUBMIT_ORDER', {}, ['POST']],
] as const)('asks anew before %s that costs more than the customer has read', async (_what, type, payload, sends) => {
  const answer = { extId: '1', orderNumber: 'A1', payment: { redirectUrl: '/pay' }, totalAmountCents: 8000 };
  const [burger, cola] = products;
  const { store, sent } = await openBasket({
    'POST /api/orders': answer,
    'PATCH /api/orders/1': answer,
    'GET /api/product-catalog': { products: [{ ...burger, price: 80 }, cola], categories: [] },
  });
  const press = () => store.dispatch(type, payload as never);
  await expect(press()).rejects.toMatchObject({ friendlyMessage: expect.stringContaining('Ny pris: 80,-') as string });
  expect(store.getters).toMatchObject({ totalPrice: 80, selections: [{ productId: 'burger' }] });
  await press();
  const methods = sent.flatMap(({ line }) => (line.includes('/api/orders') ? line.split(' ', 1) : []));
  expect(methods).toEqual(sends);
});

it('tells whose free meal is in an order on another phone why this one costs more', async () => {
  const answer = { extId: '1', orderNumber: 'A1', payment: { redirectUrl: '/pay' }, totalAmountCents: 8000 };
  const orders = { ...answer, orderTags: ['(Membership, Basic)', '(FirstMeal, false)'] };
  const { store } = await openBasket({ 'POST /api/orders': orders, 'PATCH /api/orders/1': orders });
  store.commit('SET_CART_ORDER_TAGS', ['(Membership, Basic)', '(FirstMeal, true)']);
  await expect(store.dispatch('CART_INITIALIZE_PAYMENT', hosted)).rejects.toMatchObject({
    friendlyMessage: 'Dit gratis måltid er med i en anden ordre. Ny pris: 80,-',
  });
  await store.dispatch('CART_INITIALIZE_PAYMENT', hosted);
});

it('orders no warm food once the dish that was to be warm has left the basket', async () => {
  const { store, sent } = await openBasket(orderServer().answers);
  store.commit('MUST_BE_HEATED', true);
  await store.dispatch('CART_INITIALIZE_PAYMENT', hosted);
  expect(sent.at(-1)!.body).toMatchObject({ orderOptions: { mustBeHeated: false } });
});

it('keeps a dish that was switched off in the order that staff change, and no other tab has it', async () => {
  const data = startupData();
  data.productCatalogData.products[0]!.isActive = false;
  const open = () => openStore({}, data).then(({ store }) => store);
  const store = await open();
  const order = { extId: '7', productSelections: [choose('burger')], customerDetails: {}, orderOptions: {} };
  const shop = { id: '1', name: 'Odense', address: '' };
  store.commit('ENABLE_ORDER_EDIT_MODE', {
    ...{ shop, editType: 'stepCheckoutInit', checkoutStep: 0 },
    order: order as unknown as Order,
  });
  await store.dispatch('REMOVE_LOST_PRODUCTS');
  expect(store.getters).toMatchObject({ orderEditMode: true, selections: [{ productId: 'burger' }], totalPrice: 65 });
  expect((await open()).getters.orderEditMode).toBe(true);
  sessionStorage.clear();
  expect((await open()).getters.orderEditMode).toBe(false);
});

it('gives a table number to one order only', async () => {
  const { store, sent } = await openBasket({ 'POST /api/orders': () => refused(500) });
  store.commit('SET_TENANT_SPECIFIC_DATA', { key: 'tableNumber', value: '12' });
  const send = () => store.dispatch('CART_INITIALIZE_PAYMENT', hosted).catch(() => undefined);
  await send();
  await send();
  const tables = sent.flatMap(({ body }) => (body as { orderOptions?: { tableNumber?: string } }).orderOptions ?? []);
  expect(tables.map(({ tableNumber }) => tableNumber)).toEqual(['12', undefined]);
});

it('keeps the next basket when the page of a saved payment is opened again', async () => {
  const { answers } = orderServer();
  const { store } = await openBasket({ ...answers, 'POST /api/payments/save': { orderNumber: 'no. 1' } });
  const save = () => store.dispatch('CART_SAVE_PAYMENT', { paymentData: { method: 'post', data: { paymentId: '7' } } });
  await store.dispatch('CART_INITIALIZE_PAYMENT', hosted);
  await save();
  store.commit('ADD_TO_CART', { productSelection: choose('cola') });
  await store.dispatch('CART_INITIALIZE_PAYMENT', hosted);
  await save();
  expect(store.getters).toMatchObject({ selections: [{ productId: 'cola' }], cartOrderId: '2' });
});

it.each([
  ['prepaid', 'CART_INITIALIZE_PAYMENT', hosted, { pickupDate: '2027-03-02', pickupTime: '00:10:00' }],
  ['postpaid', 'CART_SUBMIT_ORDER', {}, { pickupDate: '2027-03-02', pickupTime: '00:10:00' }],
  ['terminal', 'CART_INITIALIZE_TERMINAL_PAYMENT', undefined, { pickupDate: '2027-03-01', pickupTime: '23:56' }],
] as const)(
  'sends date and time of one moment when a %s order is wanted at once',
  async (_kind, type, payload, pickup) => {
    appClock.setDate(Date.parse('2027-03-01T23:50:34+01:00'));
    const { orders, answers } = orderServer();
    const { store } = await openBasket(answers);
    store.commit('CART_SET_PICKUP_DATA', { pickupDate: '2027-03-01', pickupTime: 'ASAP' });
    await store.dispatch(type, payload as never);
    expect(orders[0]!.content).toMatchObject(pickup);
    if (type !== 'CART_SUBMIT_ORDER') expect(store.getters.getPickupData).toEqual({ ...pickup, submitted: false });
  },
);

it.each([
  ['CART_INITIALIZE_PAYMENT', hosted],
  ['CART_SUBMIT_ORDER', {}],
] as const)('%s sends the order to the shop of the basket, else to the one of the visit', async (type, payload) => {
  const { store, sent } = await openBasket(orderServer().answers);
  store.commit('SET_GLOBAL_SELECTED_SHOP', shopRecord('visited-shop'));
  await store.dispatch(type, payload as never);
  store.commit('CART_SET_SHOP_DATA', {});
  store.commit('ADD_TO_CART', { productSelection: choose('cola') });
  await store.dispatch(type, payload as never);
  const sends = sent.filter(({ line }) => line.includes('/api/orders'));
  expect(sends.map(({ body }) => (body as { shopId: string }).shopId)).toEqual(['basket-shop', 'visited-shop']);
});

it('sends nothing without a shop', async () => {
  const { store, sent } = await openBasket({});
  store.commit('CART_SET_SHOP_DATA', {});
  await expect(store.dispatch('CART_INITIALIZE_PAYMENT', hosted)).rejects.toMatchObject({
    errorCode: 'ShopDataNotFound',
  });
  expect(sent).toEqual([]);
});

it.each([
  ['accepts an order that costs nothing', { extId: '1', payment: { paymentType: 'zeroPayment' } }, '1'],
  ['refuses an answer that tells no way to pay', { extId: '1', payment: {} }, null],
])('%s', async (_title, answer, cartOrderId) => {
  const { store } = await openBasket({ 'POST /api/orders': answer });
  await store.dispatch('CART_INITIALIZE_PAYMENT', hosted).catch(() => undefined);
  expect(store.getters.cartOrderId).toBe(cartOrderId);
});

it('takes the time anew for each send of food that is wanted as soon as possible', async () => {
  const { orders, answers } = orderServer();
  const { store } = await openBasket(answers);
  store.commit('CART_SET_PICKUP_DATA', { pickupDate: '2027-03-01', pickupTime: 'ASAP' });
  store.commit('SET_ASAP_PICKUP', true);
  const times = [];
  for (const now of ['10:00', '10:30']) {
    vi.setSystemTime(new Date(`2027-03-01T${now}:00+01:00`));
    await store.dispatch('CART_INITIALIZE_PAYMENT', hosted);
    times.push(orders[0]!.content.pickupTime);
  }
  expect(times).toEqual(['10:20:00', '10:50:00']);
});
