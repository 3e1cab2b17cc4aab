/*
 * Runs the whole order panel in a back office whose server answers are stubbed. `openConsole` sets
 * the search conditions in the store, and its helpers press buttons, submit the form and read back
 * the rows and the last query sent. The tests follow a refund, the search conditions and the
 * lookup of unconfirmed registrations from the page to the request.
 */
import { enableAutoUnmount, flushPromises } from '@vue/test-utils';
import { afterEach, expect, it, vi } from 'vitest';
import type { ControlPanelOrder, PaymentCapture } from '@/domain/records/controlPanel';
import type { OrderControlPanelData } from '@/store/contracts/backOffice';
import { openNotice } from '../kit/messages/useNotice';
import { openBackOffice } from '../testBackOffice';
import OrderControlPanel from './OrderControlPanel.vue';
import RefundCodeDialog from './RefundCodeDialog.vue';

// Hoisted above the imports, so that the tenant is already set on `window` when the imported
// modules are loaded.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 6 }));
enableAutoUnmount(afterEach);

const order = (orderNumber: string, fields: Partial<ControlPanelOrder> = {}) => ({
  orderNumber,
  tenantId: 2,
  shopName: 'Havnen',
  paymentStatus: 'prepaid',
  paymentExternalId: '',
  ...fields,
});
/**
 * A2 is the one that a payment filter drops: postpaid, and without an external id.
 */
const found = [order('A1'), order('A2', { paymentStatus: 'postpaid', paymentExternalId: null })];

/**
 * `chosen` goes into the store's search conditions, `answers` replaces or adds to the stubbed
 * server answers.
 */
async function openConsole(chosen: Partial<OrderControlPanelData> = {}, answers = {}) {
  const opened = await openBackOffice(OrderControlPanel, {
    answers: { 'GET /api/order-statistics': { orders: found, notFoundOrders: [] }, ...answers },
  });
  const { page, store, sent } = opened;
  const choose = (changes: Partial<OrderControlPanelData>) => store.commit('UPDATE_ORDER_CONTROL_PANEL_DATA', changes);
  choose({ paymentFilterSelected: 'all', ...chosen });
  await flushPromises();
  return {
    ...opened,
    choose,
    shown: () => page.findAll('.order-number').map((button) => button.text()),
    // The text has to match exactly. A name that no button bears makes the test fail here, not in
    // a later expectation.
    async press(name: string) {
      await page
        .findAll('button')
        .find((button) => button.text() === name)!
        .trigger('click');
      await flushPromises();
    },
    async search() {
      await page.get('form').trigger('submit');
      await flushPromises();
      // A test may search more than once, so the newest request counts. It is undefined if no
      // search was sent.
      return sent.filter(({ line }) => line === 'GET /api/order-statistics').at(-1)?.query;
    },
  };
}

it('pays nobody back by an Enter that was meant for the button before', async () => {
  const onRefund = vi.fn();
  const props = { order: order('A1'), lastCode: 'retur', onClose: vi.fn(), onRefund };
  const { page } = await openBackOffice(RefundCodeDialog, { props });
  const code = page.get('input');
  // The code of the last refund is still untouched in the field, so Enter must do nothing. Only
  // once a code has been typed does the same key refund.
  await code.trigger('keydown', { key: 'Enter' });
  expect(onRefund).not.toHaveBeenCalled();
  await code.setValue('returnér');
  await code.trigger('keydown', { key: 'Enter' });
  expect(onRefund).toHaveBeenCalledWith('returnér');
});

it('tells that the customer gets the money back, and says so in the row', async () => {
  const paid = order('A1', {
    ...{ status: 'rejected', paymentId: 7, paymentTxnId: 't1', refundedAt: null },
    paymentCaptures: [{ captureAmountCents: 6550 }] as PaymentCapture[],
  });
  // Neither answer contains a refund time, so the row can't learn of the refund from the server:
  // the panel has to show it by itself.
  const answers = {
    'GET /api/order-statistics': { orders: [paid], notFoundOrders: [] },
    'POST /api/payment-api/refund': {},
  };
  const { page, press, search } = await openConsole({}, answers);
  await search();
  const row = () => page.get('.dense-table .row');
  // Rejected, with a capture and no `refundedAt`: this is the `notRefunded` problem. It has to be
  // gone after the refund.
  expect(row().find('[role=img]').attributes('aria-label')).toBe('Afvist, ikke refunderet');
  await row().get('button').trigger('click');
  await press('Refundér kort');
  // The dialog's event is raised directly, past its input field, which has its own test above.
  page.getComponent(RefundCodeDialog).vm.$emit('refund', 'retur');
  await flushPromises();
  // The captured 6550 øre are told as 65,50 kr.
  expect(openNotice.value?.text).toBe('Kunden får 65,50 kr. tilbage på kortet for ordre A1.');
  expect([row().text(), row().find('[role=img]').exists()]).toEqual([expect.stringContaining('Refunderet'), false]);
});

const numbers = { conditionsSection: false, orderNumberSection: true };

it('searches a period with its last day, and filters what has come', async () => {
  const { search, shown, choose } = await openConsole({ startDate: '2026-05-01', endDate: '2026-05-31' });
  // The end is sent as the day after the chosen one, so 31 May becomes 1 June and the last day is
  // still included.
  expect(await search()).toMatchObject({ startDate: '2026-05-01', endDate: '2026-06-01', tenantId: '0' });
  // A changed filter leaves the rows alone. Only the next search applies it, and then A2 goes.
  choose({ paymentFilterSelected: 'withPayment' });
  await flushPromises();
  expect(shown(), 'until the next search').toEqual(['A1', 'A2']);
  await search();
  expect(shown()).toEqual(['A1']);
});

// Spaces at the ends are dropped, and one between numbers becomes a comma. After a comma it adds a
// second one, which leaves an empty entry. An empty field sends no filter at all.
it.each([
  [' A1 A2  ', 'A1,A2'],
  ['A1, A2', 'A1,,A2'],
  ['', undefined],
])('sends the order numbers "%s" as %s', async (orderSearch, orderNumbersFilter) => {
  const { search } = await openConsole({ openedSection: numbers, orderSearch });
  expect((await search())?.['orderNumbersFilter']).toBe(orderNumbersFilter);
});

it('looks up the orders whose registrations are not confirmed', async () => {
  // 111 comes twice, but is to be searched for once.
  const data = ['111', '222', '111'].map((norvanePaymentExternalId) => ({ norvanePaymentExternalId }));
  const { page, press, store, sent, shown } = await openConsole(
    { openedSection: numbers },
    { 'GET /api/norvane-orders': { data } },
  );
  // Hours are whole: 2.5 is cut to 2.
  await page.get('#unconfirmed-hours').setValue('2.5');
  await press('Hent');
  expect(page.get<HTMLInputElement>('#unconfirmed-hours').element.value).toBe('2');
  expect(store.getters.orderControlPanelSearch).toBe('111 222');
  expect(sent.at(-1)?.query).toMatchObject({ orderNumbersFilter: '111,222' });
  expect(shown()).toEqual(['A1', 'A2']);
  await page.get('#unconfirmed-hours').setValue('to');
  const before = sent.length;
  await press('Hent');
  // What is no number falls back to 1, and nothing is sent for it.
  expect([page.get<HTMLInputElement>('#unconfirmed-hours').element.value, sent.length]).toEqual(['1', before]);
});
