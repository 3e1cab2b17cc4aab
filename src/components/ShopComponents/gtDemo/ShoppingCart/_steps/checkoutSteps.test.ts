/*
 * Takes one order through three checkout steps: customer, restaurant and pickup time. Each step is
 * mounted on its own and removed before the next, so the store is all that carries the answers on.
 * The last step sends the order, whose body is then checked for what was entered along the way.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { choose, openStore, shopRecord, startupData } from '@/store/testStore';
import { showScreen } from '../../../shared/pages/testScreen';
import PickupTime from './ShoppingCartStepPickupTime-gtDemo.vue';
import Shop from './ShoppingCartStepShop-gtDemo.vue';
import UserData from './ShoppingCartStepUserData-gtDemo.vue';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 1, CHANNEL_ALIAS: 'browser' }));
// Sending the order is answered with a payment address; the stub keeps the test from leaving the
// page for it.
vi.mock('../../../shared/pages/leavePage', () => ({ leavePage: async () => undefined }));
beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  // A Friday afternoon, matching the shop's only opening hours, 10:00 to 21:00. The pickup time of
  // 15:30 chosen later is thus still ahead and within them.
  vi.setSystemTime(new Date('2027-01-08T15:02:00+01:00'));
});

const shop = shopRecord('Harbour', { openingHoursByWeekDay: [{ Friday: { opens: '10:00', closes: '21:00' } }] });
const next = { next: 'Next' };
const steps = { shoppingCartStepPickupTime: next, shoppingCartStepShop: next, shoppingCartStepUserData: next };

async function open() {
  const data = startupData();
  // The products are given the tenant id that the page runs under, 1.
  for (const product of data.productCatalogData.products) product.tenantId = 1;
  const answers = {
    'GET /api/localization/en': { shopComponents: { gtDemo: { shoppingCart_steps: steps } } },
    'GET /api/shops': [shop],
    'GET /api/shops/Harbour': shop,
    'GET /api/pickup-date-time-rules': { data: [] },
    'POST /api/orders': { extId: '1', orderNumber: 'A1', payment: { redirectUrl: 'https://pay.example/1' } },
  };
  const opened = await openStore(answers, data);
  opened.store.commit('ADD_TO_CART', { productSelection: choose('burger') });
  return opened;
}

it('takes who orders, the restaurant and the time, one after the other, and sends the order', async () => {
  const { sent, store } = await open();
  const who = await showScreen(UserData, store);
  // The answers go into the inputs by position: name, email, phone.
  for (const [index, answer] of ['Ida', 'ida@example.com', '12345678'].entries()) {
    await who.page.findAll('input')[index]!.setValue(answer);
  }
  await who.press('Next');
  who.page.unmount();

  const where = await showScreen(Shop, store);
  await where.press('Harbour');
  await where.press('Next');
  // Pressing "Next" has to mark the shop as submitted, not merely chosen.
  expect(store.getters.getShopData).toMatchObject({ id: 'Harbour', submitted: true });
  where.page.unmount();

  const when = await showScreen(PickupTime, store);
  await when.page.get('select').setValue('15:30');
  await when.page.get('input[type=checkbox]').setValue(true);
  await when.press('Next');
  const order = sent.find(({ line }) => line === 'POST /api/orders')?.body;
  // The email was typed two screens earlier, so its presence shows that the store kept it.
  expect(JSON.stringify(order)).toContain('ida@example.com');
  expect(order).toMatchObject({ pickupTime: '15:30' });
});
