/*
 * Drives the whole store through commits and dispatches against a fake server, and checks what the
 * getters then tell about the customer, the chosen shop, the sign-in and the product wizard. Each
 * test opens its own store and names the routes that it needs with their answers. Stores opened
 * within one test share `localStorage`, which is how a reload is played; it is emptied before each
 * test.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { IdpService } from '@/domain/records/serverData';
import { refused } from '@/services/fakeServer';
import type { PersonAnswer } from '../contracts/customer';
import { shopView } from '../shopView';
import { choose, openStore, shopRecord, startupData } from '../testStore';

// `vi.hoisted` runs before the imports, so modules that read these globals while loading find them
// set.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'mobileBrowser' }));
beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
});

// The second `openStore` is the reload: it starts from what the first store left in
// `localStorage`, with the edit still open.
it('keeps typed data where it is read, also after a reload in the middle of an edit', async () => {
  const { commit } = (await openStore()).store;
  commit('USER_DATA_SET', { name: 'Åse' });
  commit('USER_DATA_PERSIST_TOGGLE', true);
  commit('ENABLE_USER_EDIT_MODE', { name: 'Customer', tel: '1' });
  const { store } = await openStore();
  // Only the phone number is sent, and it lands in the draft: the name `Customer` stays beside it.
  store.commit('USER_DATA_SET', { tel: '2' });
  expect(store.getters.getUserData).toEqual({ name: 'Customer', tel: '2' });
  // Ending the edit drops the draft, so the name from before it shows again.
  store.commit('DISABLE_USER_EDIT_MODE');
  expect([store.getters.getUserData, store.getters.getUserDataIsPersisted]).toEqual([{ name: 'Åse' }, true]);
  // Switching persistence off moves the data to `tempData` instead of deleting it.
  store.commit('USER_DATA_PERSIST_TOGGLE', false);
  expect(store.state.userData).toMatchObject({ persistedData: {}, tempData: { name: 'Åse' } });
});

it.each([
  ['a record of the shop list', shopView(shopRecord('2'))],
  ['the shop itself', shopRecord('2')],
])('stores the whole shop when the customer chooses %s', async (_title, chosen) => {
  const data = startupData();
  data.productCatalogData.products[1]!.assortmentRules = [{ shopId: '2', tenantId: 6, productId: 'cola' }];
  const { store } = await openStore({ 'GET /api/shops': [shopRecord('1'), shopRecord('2')] }, data);
  // The first case hands over no more than `shopView` makes of a record, yet the full record is
  // expected below. The list fetched here contains it.
  await store.dispatch('FETCH_AND_CACHE_SHOPS');
  await store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', [choose('burger'), choose('cola')]);
  // The basket starts at shop 1, so the 2 expected below must come from the choice itself.
  store.commit('CART_SET_SHOP_DATA', { id: '1' });
  await store.dispatch('setGlobalSelectedShop', chosen);
  expect(store.getters.globalSelectedShop).toEqual(shopRecord('2'));
  // Orders go to the basket's own shop first.
  expect(store.getters.getShopData.id).toBe('2');
  // Shop 2 sells no cola.
  expect(store.getters.selections.map(({ productId }) => productId)).toEqual(['burger']);
});

it('takes the order back to the shop that is chosen again, though the checkout has named another one since', async () => {
  const { store } = await openStore({ 'GET /api/shops/1': shopRecord('1') });
  await store.dispatch('setGlobalSelectedShop', shopRecord('1'));
  // The basket now names shop 2. If choosing the selected shop again were skipped as no change,
  // the basket would stay there.
  await store.dispatch('CART_SET_SHOP_DATA', { id: '2', submitted: true });
  await store.dispatch('setGlobalSelectedShop', shopRecord('1'));
  expect(store.getters.getShopData.id).toBe('1');
});

it.each([
  ['what staff have changed', shopRecord('1', { shopName: 'Havnen' }), ['Havnen', true]],
  ['that it is gone', () => refused(404), ['Grillen 1', false]],
  ['nothing while the server is away', () => refused(503), ['Grillen 1', true]],
])('learns %s when the shop is chosen again, and keeps the basket', async (_news, answer, now) => {
  const { store } = await openStore({ 'GET /api/shops/1': answer });
  // A plain commit puts the old record in place, against which the answer counts as news.
  store.commit('SET_GLOBAL_SELECTED_SHOP', shopRecord('1'));
  await store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', choose('burger'));
  await store.dispatch('CART_SET_PICKUP_DATA', { pickupTime: '12:30', submitted: true });
  await store.dispatch('setGlobalSelectedShop', shopRecord('1'));
  await store.dispatch('renewSelectedShop');
  const { getPickupData, globalSelectedShop: shop, selections } = store.getters;
  // A 404 keeps the known name but makes the shop inactive. A 503 says nothing about the shop, so
  // it stays active.
  expect([shop?.shopName, shop?.shopIsActive]).toEqual(now);
  expect([selections.length, getPickupData]).toEqual([1, { pickupTime: '12:30', submitted: true }]);
});

it.each([
  [
    'knows the member',
    { email: 'a@example.dk', fullName: 'Åse', phone: '1', subscriptionDetails: { status: 1 } },
    true,
  ],
  ['knows nobody', { status: 404 }, false],
])('%s behind a membership answer', async (_title, details, customerExists) => {
  // The first route says yes in both cases, so `customerExists` has to follow from the details.
  const { store, sent } = await openStore({
    'GET /api/subscriptions/exists': { userIsSubscriptionCustomer: true },
    'GET /api/subscriptions/details': details,
    'GET /api/target-groups': [],
  });
  store.commit('SET_USER_IDP_TOKEN', 'token');
  // What an earlier visit has left, of a membership that may have ended since.
  store.commit('GATHER_USER_DATA', { subscriptionDetails: { status: 1, statusText: 'active' } });
  await store.dispatch('GATHER_USER_DATA');
  // The getters are read once the request for target groups has gone out, which `waitFor` checks
  // repeatedly until it holds.
  await vi.waitFor(() => expect(sent.at(-1)!.line).toBe('GET /api/target-groups'));
  expect(store.getters).toMatchObject({ customerExists, isSubscriptionActive: customerExists });
  // `fullName` and `phone` of the answer become `name` and `tel`. Where nobody is known, no user
  // data may be left.
  expect(store.getters.getUserData).toEqual(customerExists ? { email: 'a@example.dk', name: 'Åse', tel: '1' } : {});
});

it('signs a customer out when the provider refuses to renew the tokens', async () => {
  const data = startupData();
  data.serverData.idpService = { provider: 'none', clientId: 'shop', authUrl: '', authServer: '/token' } as IdpService;
  // The route reads this variable at each request, so the provider can change its mind between two
  // dispatches.
  let answer: object = { id_token: 'new', refresh_token: 'next' };
  const { store } = await openStore({ 'POST /token': () => answer }, data);
  store.commit('SET_USER_IDP_TOKEN', 'old');
  store.commit('SET_USER_REFRESH_TOKEN', 'refresh');
  // The commit of this name stores a given token, while the action with an empty object renews
  // both tokens at the provider.
  await store.dispatch('SET_USER_REFRESH_TOKEN', {});
  expect(store.state.applicationUser.persistedData).toMatchObject({ userIdpToken: 'new', userRefreshToken: 'next' });
  // `invalid_grant` is the OAuth error for a refresh token that is invalid, expired or revoked, so
  // trying again would not help.
  answer = { error: 'invalid_grant' };
  await store.dispatch('SET_USER_REFRESH_TOKEN', {});
  expect([store.getters.applicationUserLoggedIn, store.getters.userLoggedIn]).toEqual([false, false]);
});

it.each<[PersonAnswer, object]>([
  [
    { firstname: 'Ann', firstName: 'Bo', phoneNumber: '1', countryCode: 'DK', email: 'A@Example.dk' },
    { firstName: 'Ann', phone: '1', countryCode: 'dk', email: 'a@example.dk' },
  ],
  [
    { year: 1990, month: 5, day: 7 },
    { email: 'stored@example.dk', dateOfBirth: '1990-05-07T00:00:00.000Z' },
  ],
  [{ emailNewsletter: false, consents: { emailNewsletter: true } }, { consents: { emailNewsletter: false } }],
])('reads the person in %o', async (answer, person) => {
  const { store } = await openStore();
  // Cases without an email in the answer keep this one, in lower case. In the others, `firstname`
  // wins over `firstName`, month 5 becomes `05`, and a newsletter choice of false outweighs the
  // true among the consents.
  store.commit('PERSON_DATA_SET', { email: 'Stored@example.dk' });
  await store.dispatch('PERSON_DATA_SET', answer);
  expect(store.getters.personData).toMatchObject(person);
});

it('changes the stored person only when the service has', async () => {
  let answer: unknown = {};
  const { store } = await openStore({ 'PUT /api/person/token': () => answer });
  store.commit('SET_USER_IDP_TOKEN', 'token');
  store.commit('PERSON_DATA_SET', { firstName: 'Åse', consents: { acceptSubscriptionTerms: true } });
  await store.dispatch('PERSON_DATA_UPDATE', { consents: { emailNewsletter: true } });
  // The update named one consent, and the one given earlier must survive beside it.
  const saved = { firstName: 'Åse', consents: { acceptSubscriptionTerms: true, emailNewsletter: true } };
  expect(store.getters.personData).toEqual(saved);
  answer = refused(500);
  // A refused update resolves to null instead of rejecting, and the name `Bo` must not reach the
  // stored person.
  expect(await store.dispatch('PERSON_DATA_UPDATE', { firstName: 'Bo' })).toBeNull();
  expect(store.getters.personData).toEqual(saved);
});

it('follows the product wizard by the steps that the product has', async () => {
  const { commit, getters } = (await openStore()).store;
  const configurationSteps = ['SIZE', 'DRINKS'];
  const stepOf = (configurationStep?: string) => {
    commit('UPDATE_CONFIGURATION_STEP', { configurationStep, configurationSteps });
    return getters.configurationStep;
  };
  // Steps count from 1 in the product's own list, so `DRINKS` is 2. `EXTRAS` is not in that list
  // and gives 1, as does no step at all. Going back to `DRINKS` in between shows that the last 1
  // is not left over.
  expect([stepOf('DRINKS'), stepOf('EXTRAS'), stepOf('DRINKS'), stepOf()]).toEqual([2, 1, 2, 1]);
  expect(() => stepOf('FOO')).toThrow('Bad configuration step.');
});

it('shows times in the zone of the chosen shop, else of the basket, else of the server', async () => {
  const { commit, getters } = (await openStore()).store;
  expect(getters.shopTimeZone).toBe('Europe/Copenhagen');
  commit('CART_SET_SHOP_DATA', { id: '1', shopTimeZone: 'America/Nuuk' });
  expect(getters.shopTimeZone).toBe('America/Nuuk');
  // The basket still names Nuuk here, so this shows that the chosen shop goes first.
  commit('SET_GLOBAL_SELECTED_SHOP', shopRecord('2', { shopTimeZone: 'Atlantic/Faroe' }));
  // The zone is read from a moment that the helper made, as the pickup times of orders are.
  expect(getters.ShopTimeBoxHelper.nowInTimeZone().exec().zone.name).toBe('Atlantic/Faroe');
});
