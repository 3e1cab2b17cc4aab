/*
 * Opens the orders page over a fake server and works it as staff would, by clicks, addresses and
 * keys, with store commits for what happens elsewhere. `openOrders` gives the server its usual
 * answers, which a test can replace by method and path. `late` holds an answer back to try out
 * races, and `approvals` keeps a list that changes while a dialog is open. What counts is what the
 * page shows, what the store holds and which requests were sent. The clock stands at noon on
 * Friday 5 March 2027, and addresses without a date rely on that.
 */
import { enableAutoUnmount, flushPromises } from '@vue/test-utils';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { Order, OrderMessage } from '@/domain/records/order';
import { refused } from '@/services/fakeServer';
import type { SentRequest } from '@/services/fakeServer';
import { startupData } from '@/store/testStore';
import { openQuestion } from '../kit/messages/useConfirm';
import { openNotice } from '../kit/messages/useNotice';
import { openBackOffice } from '../testBackOffice';
import OrdersMain from './OrdersMain.vue';
import { openDialog } from './useOrderAnswers';

// Imports are hoisted above ordinary statements, so these globals are set in `vi.hoisted`, which
// runs before them. A plain assignment would come too late for a module that reads them while it
// loads.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 3, BETA_MODE: true }));
enableAutoUnmount(afterEach);
beforeEach(() => {
  localStorage.clear();
  // Only `Date` is faked. Timers keep running, so what the page delays still happens while
  // `vi.waitFor` looks again and again.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-03-05T12:00:00+01:00') });
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  Element.prototype.scrollIntoView = () => undefined;
});
afterEach(() => void vi.useRealTimers());

const data = startupData({ featureToggles: { orderDepartmentConfirmations: true, adminQuickOrderFeature: true } });
Object.assign(data.productCatalogData, {
  departments: [
    { id: 1, name: 'Grillen' },
    { id: 2, name: 'Baren' },
  ],
});
// Departments go by position: the first product gets 1, the second 2. The tests count on the
// burger being in 1 and the cola in 2.
data.productCatalogData.products.forEach((product, index) => (product.departmentId = index + 1));

/**
 * Counts on through the whole file, so two calls of `order('a')` share their `extId` but not their
 * `id`.
 */
let number = 0;
/**
 * By default an order waits for an answer and is to be picked up today at 12:00. `fields` replaces
 * whole properties: a test that gives `customerDetails` has to give all of it.
 */
const order = (extId: string, fields: Partial<Order> = {}): Order =>
  ({
    id: ++number,
    extId,
    tenantId: 3,
    orderNumber: `Nr. ${extId}`,
    status: 'pending',
    pickupDate: '2027-03-05',
    pickupTime: '12:00',
    createdAt: '2027-03-01T12:00:00Z',
    changeStatusToken: `of ${extId}`,
    customerDetails: { name: `Kunde ${extId}`, email: 'aa@example.com' },
    productSelections: [{ productSelectionId: '', productId: 'burger', quantity: 1 }],
    orderLines: [],
    receiptLines: [{ type: 'Product', name: 'Burger', quantity: 1, totalPrice: 65 }],
    ...fields,
  }) as Order;

type Answer = (request: SentRequest) => unknown;

/** The orders page over a server with these orders. */
async function openOrders(orders: Order[], address: string, answers: Record<string, unknown> = {}) {
  const find: Answer = ({ query }) => {
    // The page asks this address in two ways. A query with `$select[]` gets the orders that wait,
    // whatever their day; the others get the orders of a day or a range.
    if ('$select[]' in query) return { data: orders.filter(({ status }) => status === 'pending') };
    // A single `pickupDate` serves as both ends of the range. Dates written as year, month and day
    // sort as text in the order of time, so plain comparison is enough below.
    const [from = '', to = ''] = query['pickupDate']
      ? [query['pickupDate'], query['pickupDate']]
      : [query['pickupDate[$gte]'], query['pickupDate[$lte]']];
    return { data: orders.filter(({ pickupDate }) => pickupDate >= from && pickupDate <= to) };
  };
  // The test's own `answers` are spread last and so win over the usual ones, also over the answer
  // for a single order.
  const opened = await openBackOffice(OrdersMain, {
    address,
    data,
    answers: {
      'GET /api/orders': find,
      'GET /api/invoices': [],
      'GET /api/order-correspondence': [],
      'GET /api/order-department-confirmations': [],
      ...Object.fromEntries(orders.map((one) => [`GET /api/orders/${one.extId}`, one])),
      ...answers,
    },
  });
  // Lets the first answers arrive before the test goes on. An answer held back by `late` is still
  // open after this.
  await flushPromises();
  const { page } = opened;
  return {
    ...opened,
    // Looks anew at each call, so a test can ask for the card again after the page has changed.
    // The text is matched by inclusion, which is why the orders have one-letter names.
    card: (extId: string) => page.findAll('.order-card').find((one) => one.text().includes(`Nr. ${extId}`))!,
    button: (text: string, within = '.modal-footer') =>
      page.findAll(`${within} button`).find((one) => one.text() === text)!,
  };
}
/** An answer that the server holds back until it is told to give it. */
function late(value: unknown) {
  // The function given to `new Promise` runs at once, so `give` has its real content before `late`
  // returns. All requests share the one promise: after `give`, later ones are answered without
  // waiting.
  let give = () => {};
  const answer = new Promise((resolve) => (give = () => resolve(value)));
  return { answer: () => answer, give: async () => (give(), await flushPromises()) };
}

// The page leaves b for a and comes back before a has been answered. When a's answer arrives last,
// it must not take the place of b.
it('shows the order of the address, whichever answer comes last', async () => {
  const first = late(order('a'));
  const { page, router } = await openOrders([order('a'), order('b')], '/admin/orders/b', {
    'GET /api/orders/a': first.answer,
  });
  await router.push('/admin/orders/a');
  await router.push('/admin/orders/b');
  await flushPromises();
  await first.give();
  expect(page.get('.order-details h2').text()).toBe('Ordrenr. Nr. b');
  expect(page.get('[aria-current]').text()).toContain('Kunde b');
});

// The list has b first, but a is picked up an hour earlier, so a is the one to open. Order c lies
// on another day, and the day shown has to follow it there and back again.
it('opens the first order of a day, and follows an order to its own day', async () => {
  const { page, router } = await openOrders(
    [order('b', { pickupTime: '13:00' }), order('a'), order('c', { pickupDate: '2027-03-08' })],
    '/admin/orders?dateFilter=day&dayDate=2027-03-05',
  );
  expect(router.currentRoute.value.path).toBe('/admin/orders/a');
  await router.push('/admin/orders/c');
  await flushPromises();
  expect(page.get('.day-bar h2').text()).toMatch(/8\./);
  router.back();
  await flushPromises();
  expect(page.get('.day-bar h2').text()).toMatch(/5\./);
  // Order a was out of the list while the 8th was shown. That must not pass for a deletion.
  expect(page.get('.order-details').classes()).not.toContain('deleted');
});

// Opening the first order of a day changes the address, which would cancel a navigation that is
// still under way. The test has the day answered in just that moment.
it('leaves staff the page that they have chosen while the day was loading', async () => {
  const day = late({ data: [order('a')] });
  const { page, router } = await openOrders([], '/admin/orders?dateFilter=day', { 'GET /api/orders': day.answer });
  const products = late(true);
  // Holds the navigation in its last guard: the new page has been chosen, but the address is still
  // the old one when the day arrives.
  router.beforeResolve(async () => void (await products.answer()));
  void router.push('/admin/products');
  await flushPromises();
  await day.give();
  // Proves that the day has arrived and is shown, so the check of the address below means
  // something.
  expect(page.findAll('.day-card')).toHaveLength(1);
  await products.give();
  expect(router.currentRoute.value.path).toBe('/admin/products');
});

// The list and the single order are separate requests. The failed list is reported, and the order
// is still shown from its own answer.
it('shows the order of the address although the list of its day has failed', async () => {
  const { page } = await openOrders([order('a')], '/admin/orders/a', { 'GET /api/orders': () => refused(500) });
  expect(page.text()).toMatch(/kunne ikke hentes/);
  expect(page.get('.order-details h2').text()).toBe('Ordrenr. Nr. a');
});

it('shows a deleted order as such, and says no such thing of one that is moved out of sight', async () => {
  const { page, store } = await openOrders([order('a'), order('b')], '/admin/orders/a');
  // The burger belongs to department 1, so choosing 2 hides order a without removing it. The
  // details disappear and are not marked as deleted.
  store.commit('ADMIN_SELECT_DEPARTMENT', 2);
  await flushPromises();
  expect(page.find('.order-details').exists()).toBe(false);
  store.commit('ADMIN_SELECT_DEPARTMENT', null);
  store.commit('ADMIN_ORDER_REMOVE', 'a');
  await flushPromises();
  expect(page.get('.order-details').classes()).toContain('deleted');
  expect(page.findAll('.order-card')).toHaveLength(1);
});

// Each row has the notes, the server's messages, a text that must be there and one that must not.
// In the last row the messages could not be read, and the page must not claim that there are none.
it.each<[string, string | undefined, OrderMessage[] | Response, RegExp, RegExp]>([
  ['notes', 'Ingen nødder!', [], /Ingen nødder!/, /Ingen beskeder/],
  ['neither', '', [], /Ingen beskeder/, /bemærkninger/],
  ['unknown messages', '', refused(500), /kunne ikke hentes/, /Ingen beskeder/],
])('tells %s beside the order', async (_case, specialNotes, messages, shown, notShown) => {
  const { page } = await openOrders([order('a', { specialNotes })], '/admin/orders/a', {
    'GET /api/order-correspondence': () => messages,
  });
  const about = page.get('.about').text();
  expect(about).toMatch(shown);
  expect(about).not.toMatch(notShown);
});

// The first attempt fails, and the dialog has to stay open with the text in it. The second press
// sends that same text without anyone writing it again.
it('keeps a message that was not sent', async () => {
  let isDown = true;
  const { page, button, sent } = await openOrders([order('a', { pickupDate: '2027-03-09' })], '/admin/orders/a', {
    'PATCH /api/order-correspondence/a': {},
    'POST /api/order-correspondence': () => (isDown ? refused(500) : {}),
  });
  await button('Skriv til kunden', '.about').trigger('click');
  await page.get('.modal-body textarea').setValue('Brødet ligger for sig.');
  await button('Send').trigger('click');
  await vi.waitFor(() => expect(openNotice.value?.text).toMatch(/ikke sendt/));
  expect(page.get<HTMLTextAreaElement>('.modal-body textarea').element.value).toBe('Brødet ligger for sig.');
  isDown = false;
  await button('Send').trigger('click');
  await vi.waitFor(() => expect(page.find('.modal-mask').exists()).toBe(false));
  expect(sent.findLast(({ line }) => line.startsWith('POST /api/order'))!.body).toMatchObject({
    message: 'Brødet ligger for sig.',
  });
});

// The server stores the message before the connection breaks, so the page hears of a failure that
// was none. Sending again has to find the stored message and close without a second one.
it('sends a message once whose answer was lost, and the same words again when they are meant', async () => {
  const messages: OrderMessage[] = [];
  let isLost = true;
  const { page, button } = await openOrders([order('a', { pickupDate: '2027-03-09' })], '/admin/orders/a', {
    'GET /api/order-correspondence': () => messages,
    'PATCH /api/order-correspondence/a': {},
    'POST /api/order-correspondence': ({ body }: SentRequest) => {
      // The length is read before the push, so the first message is stamped 12:00 and the second
      // 12:01. The two differ in time although their words are the same.
      messages.push({ ...(body as OrderMessage), createdAt: `2027-03-05T12:0${messages.length}:00Z` });
      if (isLost) throw new TypeError('Failed to fetch');
      return {};
    },
  });
  const write = async (opener: string) => {
    await button(opener, '.about').trigger('click');
    await page.get('.modal-body textarea').setValue('Brødet ligger for sig.');
    await button('Send').trigger('click');
  };
  await write('Skriv til kunden');
  await vi.waitFor(() => expect(openNotice.value?.text).toMatch(/ikke sendt/));
  await button('Send').trigger('click');
  await vi.waitFor(() => expect(page.find('.modal-mask').exists()).toBe(false));
  // `isLost` is still true here: another POST would have added a second message and failed again.
  expect(messages).toHaveLength(1);

  isLost = false;
  await vi.waitFor(() => expect(button('Svar kunden', '.about')).toBeDefined());
  // The same words from a newly opened dialog are a new message, not a repetition, and have to be
  // stored beside the first.
  await write('Svar kunden');
  await vi.waitFor(() => expect(page.find('.modal-mask').exists()).toBe(false));
  expect(messages).toHaveLength(2);
});

// Deleting takes two requests, one for the order and one for the reason. Each row loses the answer
// to one of them, and pressing the button again must still bring the reason to the server.
it.each([
  ['the deletion', 'DELETE /api/orders/a'],
  ['its reason', 'PATCH /api/change-order-data/a'],
])('stores why an order was deleted, also when the answer to %s got lost', async (_case, lost) => {
  let isLost = true;
  let isDeleted = false;
  const reasons: unknown[] = [];
  // Stores first and fails afterwards, so the server has done its work though the page hears
  // nothing of it. After a lost deletion the order itself answers 404, and the second attempt has
  // to cope with that.
  const storing = (line: string, store: (request: SentRequest) => unknown) => ({
    [line]: (request: SentRequest) => {
      store(request);
      if (isLost && line === lost) throw new TypeError('Failed to fetch');
      return {};
    },
  });
  const { page, button } = await openOrders([order('a')], '/admin/orders/a', {
    'GET /api/orders/a': () => (isDeleted ? refused(404) : order('a')),
    ...storing('DELETE /api/orders/a', () => (isDeleted = true)),
    ...storing('PATCH /api/change-order-data/a', ({ body }) => reasons.push(body)),
  });
  openDialog.value = { kind: 'delete', order: order('a'), area: 'ordersDayOverview' };
  await flushPromises();
  // The fields are taken by their place: reason, name, employee number. Read-only text areas are
  // left out, since nobody can write in them.
  const [reason, name, employee] = page.findAll('.modal-body :is(textarea:not([readonly]), input)');
  await reason!.setValue('Kunden ringede');
  await name!.setValue('Karen');
  await employee!.setValue('12');
  await page.get('.modal-body input[type=checkbox]').setValue(true);
  await button('Slet bestilling').trigger('click');
  await vi.waitFor(() => expect(openNotice.value?.text).toMatch(/lykkedes ikke/));
  isLost = false;
  await button('Slet bestilling').trigger('click');
  await vi.waitFor(() => expect(page.find('.modal-mask').exists()).toBe(false));
  // The reason may be stored more than once on the way; the last one stored is what counts.
  expect(reasons.at(-1)).toMatchObject({ comment: 'Kunden ringede', employeeName: 'Karen' });
});

const twoDepartments = {
  productSelections: ['burger', 'cola'].map((productId) => ({ productSelectionId: '', productId, quantity: 1 })),
};

/** The server's list of approvals, which another department may change meanwhile. */
function approvals(...departmentIds: number[]) {
  // The first approvals get the ids 0, 1 and so on, and later ones start from 10. After
  // `approvals(1, 1)` has been emptied, the next two get 10 and 11.
  let stored = departmentIds.map((departmentId, id) => ({ id, departmentId }));
  const add = (departmentId: number) => void stored.push({ id: stored.length + 10, departmentId });
  return {
    add,
    // Gives the departments, not the ids of the approvals, and sorts them so that the order of the
    // presses doesn't matter.
    ids: () => stored.map(({ departmentId }) => departmentId).sort(),
    answers: {
      'GET /api/order-department-confirmations': () => [...stored],
      'POST /api/order-department-confirmations': ({ body }: SentRequest) => (
        add((body as { departmentId: number }).departmentId),
        {}
      ),
      'DELETE /api/order-department-confirmations': ({ query }: SentRequest) => (
        (stored = stored.filter(({ id }) => String(id) !== query['id'])),
        {}
      ),
      'PUT /api/change-order-status/a': {},
    },
  };
}

// Goes through the dialog twice: first an approval is taken back and the order keeps waiting, then
// the last missing one comes in and the order is confirmed.
it('confirms an order when each of its departments has said yes', async () => {
  const server = approvals(1, 1); // pressed twice, long ago
  const { page, card, button } = await openOrders([order('a', twoDepartments)], '/admin/orders/a', server.answers);
  await card('a').get('.yes').trigger('click');
  // The approvals have not been read yet. Until they are, the button must not work, whichever of
  // the two attributes says so.
  expect(button('godkend').attributes('aria-disabled') ?? button('godkend').attributes('disabled')).toBeDefined();
  await flushPromises();
  const ticks = () => page.findAll<HTMLInputElement>('.modal-body input');
  expect(ticks().map(({ element }) => element.checked)).toEqual([true, false]);

  // Department 1 has two approvals behind its one tick. Taking the tick away has to delete both,
  // or the department would still count as having said yes.
  await ticks()[0]!.setValue(false);
  await button('godkend').trigger('click');
  await flushPromises();
  expect([server.ids(), card('a').classes().includes('pending')]).toEqual([[], true]);

  await card('a').get('.yes').trigger('click');
  await flushPromises();
  // The open dialog has read an empty list and knows nothing of this. Confirming has to look at
  // the server again, and then finds both departments.
  server.add(2); // at another till
  await ticks()[0]!.setValue(true);
  await button('godkend').trigger('click');
  await vi.waitFor(() => expect(card('a').classes()).toContain('confirmed'));
  expect(server.ids()).toEqual([1, 2]);
});

it('names the departments that a refusal would overrule, and refuses with a reason', async () => {
  const server = approvals();
  const { page, card, button, sent } = await openOrders(
    [order('a', twoDepartments)],
    '/admin/orders/a',
    server.answers,
  );
  // Added after the page has loaded, so the name can appear in the dialog only if the approvals
  // are read again when staff refuse.
  server.add(2);
  await card('a').get('.no').trigger('click');
  await flushPromises();
  expect(page.get('.modal-body').text()).toMatch(/Baren/);
  await button('Afvis bestilling').trigger('click');

  // The first dialog asked about the other departments; this button with the same text belongs to
  // the one for the reason. It stays disabled until the fields are filled in.
  expect(button('Afvis bestilling').attributes('disabled')).toBeDefined();
  const [reason, name, employee] = page.findAll('.modal-body :is(textarea:not([readonly]), input)');
  await reason!.setValue('Udsolgt');
  await name!.setValue('Karen');
  await employee!.setValue('12');
  await button('Afvis bestilling').trigger('click');
  await vi.waitFor(() => expect(card('a').classes()).toContain('rejected'));
  expect(sent.at(-1)).toMatchObject({
    line: 'PUT /api/change-order-status/a',
    body: { status: 'rejected', token: 'of a', rejectData: { comment: 'Udsolgt', employeeName: 'Karen' } },
  });
});

// Escape closes an untouched dialog at once but asks first when something has been written. No
// keeps the dialog and yes closes it.
it('asks before a reason is lost that staff have begun to write', async () => {
  const { page, card, button } = await openOrders([order('a')], '/admin/orders/a');
  const leave = async () => {
    document.dispatchEvent(new KeyboardEvent('keyup', { key: 'Escape', bubbles: true }));
    await flushPromises();
  };
  await card('a').get('.no').trigger('click');
  await leave();
  expect(page.find('.modal-body').exists()).toBe(false);

  await card('a').get('.no').trigger('click');
  await page.get('.modal-body textarea:not([readonly])').setValue('Udsolgt');
  // The no comes first because it leaves the dialog open, so the second Escape meets the same
  // text.
  for (const isYes of [false, true]) {
    await leave();
    openQuestion.value!.answer(isYes);
    await flushPromises();
    expect(page.find('.modal-body').exists()).toBe(!isYes);
  }

  // The dialog's own button means it.
  await card('a').get('.no').trigger('click');
  await page.get('.modal-body textarea:not([readonly])').setValue('Udsolgt');
  await button('Annuller').trigger('click');
  expect([openQuestion.value, page.find('.modal-body').exists()]).toEqual([undefined, false]);
});

// Refusing first reads the approvals, and staff move on to order b during that wait. The answer
// then belongs to an order that is no longer open, and no dialog may appear.
it('asks no refusal over another order that staff have opened meanwhile', async () => {
  let answer: (confirmations: object[]) => void = () => undefined;
  const confirmations = new Promise<object[]>((resolve) => (answer = resolve));
  const { page, card, router } = await openOrders([order('a', twoDepartments), order('b')], '/admin/orders/a', {
    'GET /api/order-department-confirmations': () => confirmations,
  });
  await card('a').get('.no').trigger('click');
  await router.push('/admin/orders/b');
  answer([]);
  await flushPromises();
  expect(page.find('.modal-body').exists()).toBe(false);
});

it('shows and confirms an order whose product has left the catalog', async () => {
  // The catalog has no product "gone", while the receipt lines still say "Burger". The details can
  // live on those lines, and an order without any known department needs no approval.
  const old = { productSelections: [{ productSelectionId: '', productId: 'gone', quantity: 1 }] };
  const { page, card } = await openOrders([order('a', old), order('b')], '/admin/orders/a', {
    'PUT /api/change-order-status/a': {},
  });
  expect(page.get('.order-details').text()).toMatch(/Burger/);
  await card('a').get('.yes').trigger('click');
  await vi.waitFor(() => expect(card('a').classes()).toContain('confirmed'));
});

// The week of today starts on 2027-03-01, week 10 on 2027-03-08, and week 11 gets the 500. The
// first answer is held back until week 10 is shown.
it('leaves out the late answer of another week, and tells a failure from a week without orders', async () => {
  const oldWeek = late({ data: [order('a')] });
  const { page, router, store } = await openOrders([], '/admin/orders', {
    'GET /api/orders': ({ query }: SentRequest) => {
      // The query for waiting orders gets an empty list, so b can only have come from the answer
      // for its week.
      if ('$select[]' in query) return { data: [] };
      if (query['pickupDate[$gte]'] === '2027-03-01') return oldWeek.answer();
      return query['pickupDate[$gte]'] === '2027-03-08'
        ? { data: [order('b', { pickupDate: '2027-03-08' })] }
        : refused(500);
    },
  });
  await router.push('/admin/orders?dateFilter=week&weekDate=10-2027');
  await flushPromises();
  await oldWeek.give();
  expect(store.getters.loadedOrders.map(({ extId }) => extId)).toEqual(['b']);
  expect(page.findAll('.week-card')).toHaveLength(1);

  await router.push('/admin/orders?dateFilter=week&weekDate=11-2027');
  await flushPromises();
  // After the failure the page must neither say that there are no orders nor leave the cards of
  // the week before.
  expect(page.text()).toMatch(/kunne ikke hentes/);
  expect(page.text()).not.toMatch(/Ingen bestillinger/);
  expect(page.findAll('.week-card')).toHaveLength(0);
});

// The link leads to the address that is open already, so the route alone gives no reason to load.
// The day starts without orders, because its first order would be opened and change the address.
it.each([
  ['week', [order('a')], ['a', 'b']],
  ['day', [], ['b']],
])('reads the %s again when staff ask for today where they are already', async (filter, orders, all) => {
  const { page, store } = await openOrders(orders, `/admin/orders?dateFilter=${filter}`);
  // The fake server filters this very array, so the new order is in its next answer, while the
  // page still shows the old one.
  orders.push(order('b'));
  await page
    .findAll('.orders-head nav a')
    .find((link) => link.text() === 'I dag')!
    .trigger('click');
  await vi.waitFor(() => expect(store.getters.loadedOrders.map(({ extId }) => extId)).toEqual(all));
});

it('drops a day from those that wait with its last answer', async () => {
  const monday = { pickupDate: '2027-03-08' };
  const all = [order('a'), order('b', { status: 'confirmed' }), order('c', monday)];
  const { page, store } = await openOrders(all, '/admin/orders?dateFilter=pending', { 'GET /api/pending-orders': all });
  // The 5th counts 2, with a and the already confirmed b, and the 8th counts 1. Once a is
  // confirmed, nobody waits on the 5th and the whole day goes, b included.
  expect(page.findAll('.count').map((count) => count.text())).toEqual(['2', '1']);
  store.commit('ADMIN_ORDER_CONFIRM', 'a');
  await flushPromises();
  expect(page.findAll('.count').map((count) => count.text())).toEqual(['1']);
  store.commit('ADMIN_ORDER_CONFIRM', 'c');
  await flushPromises();
  expect(page.text()).toMatch(/Alle bestillinger har fået svar/);
});

// In the first row the order is refused before the press, and reading it again is enough: no PUT
// is sent. In the second it is refused while the PUT is under way, so one PUT is sent and the page
// learns from the 409.
it.each([
  ['before it answers', 'rejected', 0],
  ['when the server refuses', 'pending', 1],
] as const)('learns %s that another window has refused the order', async (_when, status, answers) => {
  const stored = order('a');
  // `stored` is the server's order and the page gets another from the list. The copy in each
  // answer keeps later changes of `stored` from reaching the page unasked.
  const { card, store, sent } = await openOrders([order('a')], '/admin/orders/a', {
    'GET /api/orders/a': () => ({ ...stored }),
    'PUT /api/change-order-status/a': () => ((stored.status = 'rejected'), refused(409)),
  });
  stored.status = status;
  await card('a').get('.yes').trigger('click');
  await vi.waitFor(() => expect(store.getters.loadedOrders[0]!.status).toBe('rejected'));
  await vi.waitFor(() => expect(openNotice.value?.text).toBe('Bestillingen er allerede afvist.'));
  expect(store.getters.pendingOrders).toEqual([]);
  expect(sent.filter(({ line }) => line.startsWith('PUT'))).toHaveLength(answers);
});

// A first yes meets an order that has changed since it was loaded: it sends nothing, shows the new
// state and tells what happened. A second yes, given with the change in view, goes through.
it.each([
  ['moved', { pickupDate: '2027-03-08' }, 'En kollega har flyttet bestillingen: Man 8. mar kl. 12:00. Se, om I kan nå'],
  ['changed', { orderHistoryData: [{}] as never }, 'En kollega har ændret bestillingen. Se den igennem'],
])('lets nobody confirm unseen what a colleague has %s', async (_what, change, news) => {
  const stored = order('a', { orderHistoryData: [] });
  const { card, page, store, sent } = await openOrders([stored], '/admin/orders/a', {
    'GET /api/orders/a': () => ({ ...stored }),
    'PUT /api/change-order-status/a': {},
  });
  Object.assign(stored, change);
  await card('a').get('.yes').trigger('click');
  await vi.waitFor(() => expect(openNotice.value?.text).toContain(news));
  expect(store.getters.loadedOrders[0]).toMatchObject({ status: 'pending', ...change });
  const answers = () => sent.filter(({ line }) => line.startsWith('PUT')).length;
  expect(answers()).toBe(0);
  // The order may have moved to another day, so the test waits until its details are there again
  // with a button to press.
  await vi.waitFor(() => expect(page.find('.order-details .yes').exists()).toBe(true));
  await page.get('.order-details .yes').trigger('click');
  await vi.waitFor(() => expect(answers()).toBe(1));
});

// Of four orders a has been refused elsewhere, b is confirmed and c fails, which ends the run
// before d. That leaves c and d waiting, and only b and c have a PUT.
it('confirms all that still wait, one after another, until one fails', async () => {
  const all = ['a', 'b', 'c', 'd'].map((extId) => order(extId));
  const { page, sent, button } = await openOrders(all, '/admin/orders?dateFilter=pending', {
    'GET /api/pending-orders': all.map((one) => ({ ...one })),
    'PUT /api/change-order-status/b': {},
    'PUT /api/change-order-status/c': () => refused(500),
  });
  // Changes what the server says of the single order a. The list of waiting orders was made from
  // copies and still calls it pending, so the page has to ask again before it confirms.
  all[0]!.status = 'rejected'; // at another till
  await button('Bekræft alle', '.orders-head').trigger('click');
  await vi.waitFor(() => expect(openNotice.value?.text).toMatch(/lykkedes ikke/));
  expect(page.get('.waiting b').text()).toBe('2');
  expect(sent.filter(({ line }) => line.startsWith('PUT')).map(({ line }) => line.at(-1))).toEqual(['b', 'c']);
});
