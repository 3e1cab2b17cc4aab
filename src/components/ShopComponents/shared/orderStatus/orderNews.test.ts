/*
 * Mounts the real pending-order page of a template against a store whose server answers are
 * canned, and checks what the customer reads as those answers change. `follow` sets up the shop,
 * store, route and clock, and hands back the `answer` object that the tests alter between
 * questions. Time passes only through its `wait`, so the number of questions sent can be counted
 * exactly. The cases cover the regular asking, a hidden or closed page, and the change to another
 * order.
 */
import { flushPromises } from '@vue/test-utils';
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import type { Component } from 'vue';
import { createMemoryHistory } from 'vue-router';
import type { GlobalTemplateName } from '@/config/appconfig';

// Each test loads the application's modules anew.
vi.setConfig({ testTimeout: 60_000 });
beforeEach(() => {
  vi.resetModules();
  localStorage.clear();
  for (const level of ['log', 'info', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => undefined);
});

type Shop = [tenantId: number, channel: string];
/** A shop of each template that follows an order. The others leave that to letters. */
const shops: Record<GlobalTemplateName, Shop | undefined> = {
  gt2: [6, 'browser'],
  gt3: [100, 'desktopBrowser'],
  gtDemo: [1, 'browser'],
  defaultGlobalTemplate: undefined,
};
const question = 'GET /api/orders/1';

/** The template's page for a paid order; `answer` is what the server knows of it. */
async function follow([tenantId, channel]: Shop = shops.gt2!) {
  // Set before the imports below: modules that read these globals while loading must already find
  // this shop.
  Object.assign(window, { TENANT_ID: tenantId, CHANNEL_ALIAS: channel, LOADED_ENVIRONMENT: 'a-env' });
  const { openStore, sentOrder } = await import('@/store/testStore');
  const { showScreen } = await import('../pages/testScreen');
  const { buildRouter } = await import('@/router');
  // Handed out by reference, so a field set later in a test is part of the next reply.
  const answer: { status?: string; aggregatePaymentStatus?: string } = {};
  const { sent, store } = await openStore({ [question]: () => answer, 'GET /api/foreignOrderNumber': '227' });
  // The date is not faked, so the pickup time must lie far ahead of the real one.
  const order = sentOrder({ pickupDate: '2099-03-05', pickupTime: '12:30' });
  store.commit('SET_PENDING_ORDER', order);

  const route = (await buildRouter(createMemoryHistory())).getRoutes().find(({ path }) => path === '/pending-order');
  const load = route!.components!['default'] as () => Promise<{ default: Component }>;
  // Timeouts stay real, as `flushPromises` may need them. The page is mounted afterwards, so that
  // its intervals start on the fake clock.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  onTestFinished(() => void vi.useRealTimers());
  const { page } = await showScreen((await load()).default, store, { at: '/pending-order' });
  return {
    ...{ answer, order, page, store },
    questions: () => sent.filter(({ line }) => line === question).length,
    async wait(ms = 30_000) {
      await vi.advanceTimersByTimeAsync(ms);
      await flushPromises();
    },
  };
}

it.each(Object.entries(shops).flatMap(([template, shop]) => (shop ? [[template, shop] as const] : [])))(
  'tells in %s what becomes of an order, and asks once for all of it',
  async (template, shop) => {
    const { answer, page, questions, store, wait } = await follow(shop);
    const { appconfig } = await import('@/config/appconfig');
    const { i18n } = await import('@/services/i18n');
    expect([appconfig.globalTemplateName, questions()]).toEqual([template, 1]);
    const { default: OrderNews } = await import('./OrderNews.vue');
    expect(page.getComponent(OrderNews).text()).toContain('12:30');

    answer.aggregatePaymentStatus = 'partlyRefunded';
    store.commit('TOGGLE_SHOW_PENDING_RECEIPT');
    await flushPromises();
    expect(page.get('.receipt-paid').text()).toBe(i18n.t('common.receipt.partlyRefunded'));
    await wait();
    // One question on opening, one as the receipt opened, one from the interval: 1 + 1 + 1.
    expect(questions()).toBe(3);

    answer.status = 'rejected';
    await wait();
    expect(page.get('h1').text()).toBe(i18n.t('common.refusedOrder.title'));
    expect([page.find('.receipt').exists(), store.getters.showPendingReceipt]).toEqual([false, false]);
  },
);

it('asks nothing while nobody looks, and at once when somebody comes back', async () => {
  const { answer, page, questions, wait } = await follow();
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  // Ten times the default wait, yet the count stays at 1.
  await wait(300_000);
  expect(questions()).toBe(1);
  answer.status = 'rejected';
  hidden.mockRestore();
  // Lifting the mock fires no event, so the browser's signal is sent by hand.
  document.dispatchEvent(new Event('visibilitychange'));
  await flushPromises();
  expect(page.get('h1').text()).toBe('Din ordre er afvist');
  page.unmount();
  document.dispatchEvent(new Event('visibilitychange'));
  await wait();
  // The first question and the one on return; after unmounting, neither the event nor the interval
  // adds a third.
  expect(questions()).toBe(2);
});

it('does not tell of the next order what became of the last', async () => {
  const { answer, order, page, store, wait } = await follow();
  answer.status = 'rejected';
  await wait();
  store.commit('SET_PENDING_ORDER', null);
  await flushPromises();
  // The refusal must outlast the order's removal from the store, or the customer could not read
  // it.
  expect(page.text()).toContain('Din ordre er afvist');
  store.commit('SET_PENDING_ORDER', { ...order, extId: '2', orderNumber: 'AB5678' });
  await flushPromises();
  expect(page.get('.order-number b').text()).toBe('5678');
});
