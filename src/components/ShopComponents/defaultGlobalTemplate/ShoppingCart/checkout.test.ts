/** The way from the basket to the last question, as customers and staff walk it. */
import { beforeEach, expect, it, vi } from 'vitest';
import { i18n } from '@/services/i18n';
import { refused } from '@/services/fakeServer';
import type { Order } from '@/domain/records/order';
import type { UserContactData } from '@/domain/records/person';
import type { Shop } from '@/domain/records/shop';
import type { OrderEditModeRequest, PickupData } from '@/store/contracts/cart';
import { choose, openStore, sentOrder, shopRecord, startupData } from '@/store/testStore';
import { readTexts } from '../../../../../server/texts';
import { settled, showScreen } from '../../shared/pages/testScreen';
import { endPaidOrder } from '../../shared/payment/endPaidOrder';
import ShoppingCart from './ShoppingCart.vue';
import { groupTimes, twoMonthsFrom } from './pickupTimes';

// Vitest runs this ahead of the imports, so modules that read these globals while they load
// already find them.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 2, CHANNEL_ALIAS: 'browser' }));

/**
 * The keys name a request to the fake server by method and path. These two are constants because
 * several tests replace their answers.
 */
const capacity = 'GET /api/capacity-limit';
const rules = 'GET /api/pickup-date-time-rules';
const shops = [shopRecord('1', { shopName: 'Odense' }), shopRecord('2', { shopName: 'Vejle' })];

/**
 * What a test may change around `openAt`. Whatever it leaves out has a default there: no toggles,
 * no chosen time, an ordinary shop, no order being edited, and Anna as the customer.
 */
interface Situation {
  toggles?: Record<string, boolean>;
  pickup?: Partial<PickupData>;
  /** What else is known of the chosen shop. */
  shop?: Partial<Pick<Shop, 'shopIsActive' | 'shopOptions' | 'shopWorkingHours'>>;
  /** Staff change this order. */
  edited?: OrderEditModeRequest;
  /** What this tab knows of the customer. */
  customer?: Partial<UserContactData>;
}

/**
 * Name and email must both be there, or `useCheckoutSteps` takes the customer for lost and leads
 * back to the contact data.
 */
const anna = { name: 'Anna', email: 'anna@example.dk', tel: '12345678' };

/** A customer with a dish in the basket who has come as far as `step`. */
async function openAt(
  step: number,
  at: string,
  answers: Record<string, unknown> = {},
  { toggles = {}, pickup = {}, shop = {}, edited, customer = anna }: Situation = {},
) {
  // The answers of the test are spread last, so they replace the default for the same request and
  // leave the others in place.
  const { store, sent } = await openStore(
    {
      'GET /api/shops': shops,
      'GET /api/shops/1': shopRecord('1', shop),
      'GET /api/shops/2': shops[1],
      'GET /api/product/earliest-pickup-date/burger': '2027-06-08T10:00Z',
      'GET /api/shop-options/paymentOptions': {},
      [capacity]: [],
      ...answers,
    },
    startupData({ featureToggles: toggles }),
  );
  i18n.setCatalog('da', readTexts('da'));
  const { commit, dispatch } = store;
  // Without a dish the basket counts as lost, and the checkout is reset as soon as it opens.
  await dispatch('ADD_PRODUCT_SELECTION_TO_CART', choose('burger'));
  await dispatch('CART_SET_PICKUP_DATA', pickup);
  await dispatch('USER_DATA_SET', customer);
  // One submission for each step, in the order of the checkout. With `step` 2 the basket and the
  // contact data are handed in, and the customer stands before the choice of a shop.
  const submits = [
    () => commit('CART_INCREASE_STEP', { currentStep: 'stepCheckoutInit' }),
    () => dispatch('CART_SUBMIT_USER_DATA'),
    () => dispatch('CART_SET_SHOP_DATA', { id: '1', shopName: 'Odense', ...shop, submitted: true }),
  ];
  for (const submit of submits.slice(0, step)) await submit();
  // This has to precede the mounting, because `useCheckoutSteps` reads only once, during setup,
  // whether staff are editing.
  if (edited) commit('ENABLE_ORDER_EDIT_MODE', edited);
  // The names of the routes and the parameter `stepNumber` are those that `followAddress` looks
  // for. With others it would take no step from the address.
  const screen = await showScreen(ShoppingCart, store, {
    at,
    routes: { '/checkout': 'checkoutCart', '/checkout/step/:stepNumber': 'checkoutStep' },
  });
  await settled();
  // The text must match in full. If no button has it, the result is undefined despite the `!`, and
  // the test fails when it uses the button.
  const button = (text: string) =>
    [...document.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === text)!;
  return { ...screen, store, sent, button, heading: () => document.querySelector('h1')?.textContent.trim() };
}

beforeEach(() => {
  vi.stubGlobal('scrollTo', () => undefined);
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  // Only `Date` is faked, so real timers go on and `vi.waitFor` can poll. Today is 1 June, a week
  // before the earliest day for the burger.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-06-01T10:00:00Z') });
  localStorage.clear();
  sessionStorage.clear();
  document.body.innerHTML = '';
});

// The store decides, not the number in the address: at step 1, `/checkout/step/3` is replaced by
// `/checkout/step/1`. The last case is the exception, as opening `/checkout` resets a checkout
// that had come to step 2.
it.each([
  ['/checkout/step/3', 1, '/checkout/step/1', 'Hvem henter maden?'],
  ['/checkout/step/latest', 2, '/checkout/step/2', 'Hvor henter du maden?'],
  ['/checkout/step/2', 0, '/checkout', 'Din kurv'],
  ['/checkout', 2, '/checkout', 'Din kurv'],
])('whoever opens %s at step %i comes to %s', async (at, step, address, heading) => {
  const screen = await openAt(step, at);
  expect([screen.address(), screen.heading()]).toEqual([address, heading]);
});

it('asks anew who fetches the food in a tab that was not told', async () => {
  // The store stands at step 3 but knows neither name nor email, so `returnTo` hands back the shop
  // and the contact data, in that order.
  const { address, heading, press, store } = await openAt(3, '/checkout/step/3', {}, { customer: {} });
  expect([address(), heading()]).toEqual(['/checkout/step/1', 'Hvem henter maden?']);
  for (const [id, value] of Object.entries({
    formNameId: anna.name,
    formNameEmail: anna.email,
    formNameTel: anna.tel,
  })) {
    const field = document.getElementById(id) as HTMLInputElement;
    field.value = value;
    // Setting `value` from a script fires no event, so the form would not learn of the text
    // without this one.
    field.dispatchEvent(new Event('input'));
  }
  await press('Næste');
  await press('Næste');
  // The second press only confirms the shop again. The choice itself has outlived the way back.
  expect([address(), store.getters.getShopData.id]).toEqual(['/checkout/step/3', '1']);
});

it('forgets the wish for warm food with the last dish that can be heated, also when nothing is left', async () => {
  const { press, store } = await openAt(0, '/checkout', {
    'GET /api/product/earliest-pickup-date/cola': '2027-06-08T10:00Z',
  });
  await store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', choose('cola'));
  await store.dispatch('MUST_BE_HEATED', true);
  await settled();
  await press('TØM KURV');
  // The wish is read with a dish in a new basket, where one that had merely been hidden while the
  // basket was empty would show again.
  await store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', choose('cola'));
  expect(store.getters.mustBeHeated).toBe(false);
});

it('goes back in the history by as many steps, which then have to be confirmed again', async () => {
  const { router, store, heading, press, address } = await openAt(0, '/checkout');
  await press('Næste');
  await press('Næste');
  expect(address()).toBe('/checkout/step/2');
  // Any change of route reaches `followAddress`, so a push serves as well as the browser's own
  // button. From step 2 to 1 only the contact data are passed, and they lose their confirmation.
  await router.push('/checkout/step/1');
  await settled();
  expect([heading(), store.getters.cartUserDataSubmitted]).toEqual(['Hvem henter maden?', false]);
  // A later number is no way forward: 2 is not below the current step 1, so nothing is committed
  // and the question stays.
  await router.push('/checkout/step/2');
  await settled();
  expect(heading()).toBe('Hvem henter maden?');
});

it('asks anew when the food is fetched once the shop takes no order for that time, and says why', async () => {
  // `openAt` chooses the shop without these options. The message can therefore reach the screen
  // only through the answer of the server about the shop.
  const shopOptions = { temporarilyClosedOptions: { closed: true, message: 'Vi maler.' } };
  const { heading, page, press, store } = await openAt(3, '/checkout/step/3', {
    'GET /api/shops/1': shopRecord('1', { shopOptions }),
    'POST /api/orders': refused(400, { errorCode: 'OrderPickupTimeInvalidError' }),
  });
  // Handing in a time leads on from step 3 to the last question, where `sendOrder` must find the
  // store if it is to go back to the choice of a time.
  await store.dispatch('CART_SET_PICKUP_DATA', { pickupDate: '2027-06-10', pickupTime: '12:00', submitted: true });
  await settled();
  store.commit('UPDATE_USER_CONSENT', true);
  await settled();
  // `sendOrder` throws the failure on after it has stepped back. Here it is expected, so whatever
  // reaches Vue's handler is dropped.
  page.vm.$.appContext.config.errorHandler = () => undefined;
  await press('Send bestilling');
  await vi.waitFor(() => expect(document.body.textContent).toContain('Vi maler.'));
  expect(heading()).toBe('Hvornår henter du?');
});

it('begins another order for whoever goes back from one that is sent', async () => {
  const { address, heading, router, store } = await openAt(3, '/checkout/step/3');
  await store.dispatch('CART_SET_PICKUP_DATA', { submitted: true });
  await settled();
  const { selections: productSelections } = store.getters;
  store.commit('CHECKOUT_ORDER_SENT', { order: sentOrder({ productSelections }) });
  await settled();
  expect(address()).toBe('/checkout/step/5');
  // Step 4 lies below the current step 5, but an order that is completed can't be reopened.
  // `followAddress` therefore resets the checkout instead of going back one step.
  await router.push('/checkout/step/4');
  await settled();
  expect([address(), heading()]).toEqual(['/checkout', 'Din kurv']);
});

it.each([
  ['paid', '2027-06-01T09:58:00Z', 'Din ordre A1 er betalt, men butikken har desværre afvist den. Du har fået en mail'],
  ['not paid', undefined, null],
])('tells of an order that the shop has refused when it was %s, and leaves the basket', async (_, paidAt, told) => {
  const { address, store } = await openAt(0, '/checkout', { 'GET /api/orders/1': { status: 'rejected', paidAt } });
  store.commit('KEEP_SENT_ORDER', sentOrder());
  await endPaidOrder(store);
  const { globalErrorMessage, selections } = store.getters;
  // For the unpaid order `told` is null, so the expression is null as well and the test demands
  // that there is no message at all.
  expect(globalErrorMessage).toEqual(told && expect.stringContaining(told));
  expect([address(), selections.length]).toEqual(['/checkout', 1]);
});

it('shows staff nobody else’s basket while they leave an order that they have changed', async () => {
  const order = { extId: '1', customerDetails: { name: 'Bo' }, productSelections: [choose('burger')] } as Order;
  const shop = { id: '1', name: 'Odense', address: '' };
  const { address, heading, store } = await openAt(
    0,
    '/checkout/step/latest',
    {},
    {
      edited: { order, shop, editType: 'stepUserDataWrapper', checkoutStep: 1 },
    },
  );
  // The same check runs before and after the cancelling, so it shows that nothing moves on the
  // screen in between.
  const isThere = () => expect([address(), heading()]).toEqual(['/checkout/step/1', 'Hvem henter maden?']);
  isThere();
  // This ends the edit mode, and the store has another basket at another step. `position` then
  // keeps its former value, because the screen was set up while staff were editing.
  await store.dispatch('CANCEL_ORDER_CHANGE');
  await settled();
  isThere();
});

it.each([
  ['stepShop', 2, 'Hvor henter du maden?', '[type=radio]:enabled'],
  ['stepPickupData', 3, 'Hvornår henter du?', 'body'],
])('keeps staff who press Enter at %s, where they save', async (editType, checkoutStep, title, place) => {
  const order = {
    ...{ extId: '1', customerDetails: { name: 'Bo' }, productSelections: [choose('burger')] },
    ...{ pickupDate: '2027-06-11', pickupTime: '12:00' },
  } as Order;
  const shop = { id: '1', name: 'Odense', address: '' };
  const edited = { order, shop, editType, checkoutStep } as OrderEditModeRequest;
  const { button, heading } = await openAt(0, '/checkout/step/latest', {}, { edited });
  const target = document.querySelector<HTMLElement>(place)!;
  target.click();
  await settled();
  // Saving is possible at this point, so a disabled button can't be what keeps staff on the step.
  expect(button('Gem ændringer').disabled).toBe(false);
  // Both events are sent, as by a real key, so a listener to either of them would be noticed.
  for (const type of ['keydown', 'keyup']) {
    target.dispatchEvent(new KeyboardEvent(type, { key: 'Enter', bubbles: true }));
  }
  await settled();
  expect(heading()).toBe(title);
});

it('takes the choice of a shop back that has no room for the order', async () => {
  // Only Odense is reported as full. Vejle does not occur in the answer and so remains open.
  const full = { [capacity]: [{ shopId: '1', isLimitReached: true }] };
  const { button, press, store } = await openAt(2, '/checkout/step/2', full, {
    toggles: { shopCheckoutDeactivateByRules: true },
  });
  const [odense, vejle] = document.querySelectorAll<HTMLInputElement>('[type=radio]');
  // With Odense ruled out there is no valid choice yet, and the way on stays shut until Vejle is
  // clicked.
  expect([odense!.disabled, vejle!.disabled, button('Næste').disabled]).toEqual([true, false, true]);
  vejle!.click();
  await settled();
  await press('Næste');
  expect(store.getters.getShopData).toMatchObject({ id: '2', submitted: true });
});

it('offers the shops also when a holiday puts off the first day on which the food can be ready', async () => {
  // 3 June lies between today and 8 June, the earliest day for the burger, so it can move that
  // day. The shops must stay open to choice all the same.
  const holiday = { id: 1, tenantId: 2, dateFilter: '2027-06-03', weekDayFilter: null, isActive: true };
  const answers = { [rules]: { data: [{ ...holiday, pickupRangeFrom: null, pickupRangeTo: null }] } };
  await openAt(2, '/checkout/step/2', answers, { toggles: { shopCheckoutDeactivateByRules: true } });
  expect(document.querySelectorAll('[type=radio]:enabled')).toHaveLength(2);
});

/**
 * Shared by this test and the next. The test of the full days has a `closed` of its own, which is
 * a rule and not a shop option.
 */
const closed = { temporarilyClosedOptions: { closed: true, message: 'Lukket på grund af ombygning' } };
it('tells of a shop that is closed for a while why it can’t be chosen', async () => {
  const answers = { 'GET /api/shops': [shops[0], shopRecord('2', { shopOptions: closed })] };
  const { page } = await openAt(2, '/checkout/step/2', answers);
  // The list must have exactly one entry, which also proves that the other shop can still be
  // chosen.
  expect(page.findAll('.shop-choice:has(:disabled)').map((shop) => shop.text())).toEqual([
    expect.stringContaining('Lukket på grund af ombygning'),
  ]);
});

// `chosen` is what the store was told when the shop was picked, `now` what the server answers at
// step 3. In the last case the two disagree the other way round, and the old closing must not be
// shown.
it.each([
  ['closed for a while', {}, { shopOptions: closed }, 'Lukket på grund af ombygning'],
  ['switched off', {}, { shopIsActive: false }, 'Der kan ikke længere bestilles her.'],
  ['open again', { shopOptions: closed }, {}, undefined],
])('asks about the shop as it is now, which may be %s', async (_, chosen, now, notice) => {
  const pickup = { pickupDate: '2027-06-11', pickupTime: '12:00' };
  const answers = { 'GET /api/shops/1': shopRecord('1', now) };
  const { button } = await openAt(3, '/checkout/step/3', answers, { shop: chosen, pickup });
  const read = () => document.querySelector('[role=alert]')?.textContent;
  // The answer takes a while, and until then a notice from the older data may still be there.
  // Without a notice, `read` has to give undefined, which means no alert.
  await vi.waitFor(() => expect(read()).toEqual(notice && expect.stringContaining(notice)));
  expect(button('Næste').disabled).toBe(!!notice);
});

it('offers no day that is full, on which the shop is closed, or that a rule has closed since it was chosen', async () => {
  // The date has no leading zero in the month, yet it has to match the chosen `2027-06-11`.
  const closed = { id: 1, tenantId: 2, dateFilter: '2027-6-11', weekDayFilter: null, isActive: true };
  const answers = {
    [rules]: { data: [{ ...closed, pickupRangeFrom: null, pickupRangeTo: null }] },
    [capacity]: [{ shopId: '1', dates: { '2027-06-09': true, '2027-06-10': false } }],
  };
  const pickup = { pickupDate: '2027-06-11', pickupTime: '12:00' };
  const shop = { shopWorkingHours: [{ date: '2027-06-12', type: 'store', closed: true, open: null, close: null }] };
  const situation = { pickup, shop, toggles: { useShopApiInCheckout: true } };
  const { press, store, button } = await openAt(3, '/checkout/step/3', answers, situation);
  // The rule closes 11 June, the day chosen before, so day and time are both dropped as the step
  // opens.
  expect(store.getters.getPickupData).toEqual({ pickupDate: null, pickupTime: null, submitted: false });

  // The first of these buttons opens the days, the second the times.
  const openDialog = async (place: number) => {
    document.querySelectorAll<HTMLElement>('[aria-haspopup]')[place]!.click();
    await settled();
  };
  await openDialog(0);
  // The 9th is full, the 11th is closed by the rule and the 12th by the working hours. The 10th is
  // listed as not full and the 13th is named nowhere, so these two remain.
  expect(['9', '10', '11', '12', '13'].filter((day) => !button(day).disabled)).toEqual(['10', '13']);
  await press('10');
  await openDialog(1);
  await press('12:30');
  await press('Næste');
  expect(store.getters.getPickupData).toEqual({ pickupDate: '2027-06-10', pickupTime: '12:30', submitted: true });
});

it.each([
  ['chosen for this order', '2027-06-03', true],
  ['left over from the order before', '2027-06-10', false],
])('says that the day has gone when it was %s', async (_, pickupDate, isTold) => {
  // The interval functions are faked too, and before the screen is mounted, so that its intervals
  // can be driven by hand below.
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'], now: new Date('2027-06-01T10:00:00Z') });
  const pickup = { pickupDate: '2027-06-10', pickupTime: '12:00' };
  const { store } = await openAt(3, '/checkout/step/3', {}, { pickup });
  // If the order sent last was for the same day, 10 June, the choice is a leftover and goes
  // silently. With 3 June it belongs to the present order, and the customer is told.
  store.patchState(({ sentOrders }) => void (sentOrders.persistedData.last = sentOrder({ pickupDate })));
  vi.setSystemTime(new Date('2027-06-15T10:00:00Z'));
  // Setting the clock fires no timer. Only this minute lets the intervals run and find that 10
  // June has passed.
  vi.advanceTimersByTime(60_000);
  await settled();
  expect(store.getters.getPickupData.pickupDate).toBe(null);
  expect(document.body.textContent.includes('Tidspunktet er ikke ledigt længere')).toBe(isTold);
});

it('leaves the day alone that was chosen in another tab, once the one that was chosen here has gone', async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'], now: new Date('2027-06-01T10:00:00Z') });
  const pickup = { pickupDate: '2027-06-10', pickupTime: '12:00' };
  const { store } = await openAt(3, '/checkout/step/3', {}, { pickup });
  const chosen = { pickupDate: '2027-06-24', pickupTime: '12:00', submitted: false };
  // The commit stands for the other tab. 24 June is still ahead when the clock moves to 15 June,
  // so only the day chosen here has gone.
  store.commit('CART_SET_PICKUP_DATA', chosen);
  vi.setSystemTime(new Date('2027-06-15T10:00:00Z'));
  vi.advanceTimersByTime(60_000);
  await settled();
  expect(store.getters.getPickupData).toEqual(chosen);
});

it.each([
  ['shops', 2, 'GET /api/shops', shops, '[type=radio]'],
  ['days', 3, rules, { data: [] }, '[aria-haspopup]'],
])('tells that the %s could not be loaded, and asks again', async (_what, step, request, data, shown) => {
  let isDown = true;
  // The answer is a function, so the same request fails at first and succeeds once `isDown` is
  // false.
  const answers = { [request]: () => (isDown ? refused(503) : data) };
  const { button, press } = await openAt(step, `/checkout/step/${step}`, answers);
  expect(button('Næste').disabled).toBe(true);
  isDown = false;
  await press('Prøv igen');
  // Two either way: the two shops, or the buttons for day and time.
  expect(document.querySelectorAll(shown).length).toBe(2);
});

it('names two months over the turn of the year, and parts of the day that have a time', () => {
  // December needs both years, since January belongs to the next one. In May one year is enough,
  // and the months lose their leading zero.
  expect(['2027-12-05', '2027-05-31'].map(twoMonthsFrom)).toEqual(['2027,2028-12,1-*', '2027-5,6-*']);
  // `00:00` lies before the morning's first minute and is dropped, `13:00` opens the afternoon,
  // and the evening is left out because it has no time.
  expect(groupTimes(['00:00', '12:30', '13:00', '16:30'])).toEqual([
    { name: 'morning', times: ['12:30'] },
    { name: 'afternoon', times: ['13:00', '16:30'] },
  ]);
});
