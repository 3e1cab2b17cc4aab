/*
 * Changes shops over the API and checks what is stored, what is refused and who gets to see it.
 * Most tests write as staff and then read the same paths with and without headers, since the
 * answer depends on the caller. One test starts a server of its own, because it needs a tenant
 * whose shop has a very short number.
 */
import { expect, it } from 'vitest';
import { createServer } from '../app';
import { defaultSettings } from '../settings';
import { useServer } from '../testServer';

const { ask, signIn } = useServer();
const shop = '/shops/shop-1001';

it('changes only the fields that a request brings, and hides the secrets from customers', async () => {
  const headers = await signIn();
  const before = (await ask(shop, { headers })).body;
  const body = { shopAddress: { ...before.shopAddress, street: 'Kajen 2' } };
  expect((await ask(shop, { method: 'PUT', body })).status).toBe(401);
  const { status, body: after } = await ask(shop, { method: 'PUT', body, headers });
  expect(status).toBe(200);
  // Compares the whole shop, so a field lost or altered by the change would show. The time of the
  // update can't be known beforehand and is taken from the answer itself.
  expect(after).toEqual({ ...before, shopAddress: body.shopAddress, updatedAt: after.updatedAt });
  // Both answers are searched as one text, which finds a secret at any depth and under any name.
  const seen = JSON.stringify([(await ask(shop)).body, (await ask('/shop-options/onlinePosHQ?shopId=shop-1001')).body]);
  expect(seen).toContain('Kajen 2');
  expect(seen).not.toMatch(/secret|4711/);
});

it('tells customers nothing of a shop that is not meant for them', async () => {
  const headers = await signIn();
  // `tillKey` is a name that the server doesn't know, once as a field and once as an option. Staff
  // must get it back, which proves that it was stored; customers must not see it by any of the
  // three paths below.
  const body = { tillKey: 'hush', shopOptions: { tableServing: true, tillKey: 'hush' } };
  await ask(shop, { method: 'PUT', body, headers });
  expect((await ask(shop, { headers })).body).toMatchObject(body);
  const answers = [shop, '/shops', '/shop-options/tillKey?shopId=shop-1001'].map(
    async (path) => (await ask(path)).body,
  );
  expect(JSON.stringify(await Promise.all(answers))).not.toContain('hush');
  // The unknown option is left out alone: `tableServing` beside it still reaches customers.
  expect((await ask(shop)).body).toMatchObject({ shopName: 'Havnegrillen', shopOptions: { tableServing: true } });
});

// Each body has one field, and its name is also the one expected in the validation result. The
// values come close to good ones: "9.00" has a dot for a colon, and `[55, null]` has the right
// length.
it.each([
  ['opening hours that are no times', { openingHoursByWeekDay: [{ Monday: { opens: '9.00', closes: '22:00' } }] }],
  ['opening hours that are no days', { openingHoursByWeekDay: ['Monday'] }],
  ['a place that is no place', { shopCoordinates: [55, null] }],
  ['a delivery method twice', { deliveryMethods: ['EAT_IN', 'EAT_IN'] }],
  ['the number of another shop', { shopNumber: '1002' }],
])('refuses %s', async (_, body) => {
  const headers = await signIn();
  const [field] = Object.keys(body);
  const answer = await ask(shop, { method: 'PUT', body, headers });
  expect([answer.status, Object.keys(answer.body.data.validationResult)]).toEqual([400, [field]]);
});

it('takes changes of a shop whose number is shorter than new ones may be', async () => {
  const server = await createServer();
  const headers: Record<string, string> = { 'x-tenant-id': '1' };
  const credentials = { strategy: 'local', shopNumber: '1_1', password: defaultSettings.demoPassword };
  const signedIn = await server.inject({ url: '/api/authentication', method: 'POST', headers, payload: credentials });
  // The headers object is shared by the calls below, so from here on they carry the token.
  headers['authorization'] = signedIn.json<{ accessToken: string }>().accessToken;
  const [first] = (await server.inject({ url: '/api/shops', headers })).json<{ id: string; shopNumber: string }[]>();
  // Sends the whole shop back, as a form would. The number "1" is unchanged and passes, though new
  // numbers need 4 or 5 digits; "12" is a change and has to keep the rule.
  const change = (payload: object) =>
    server.inject({ url: `/api/shops/${first!.id}`, method: 'PUT', headers, payload: { ...first, ...payload } });
  expect((await change({ offersHeatableFood: true })).statusCode).toBe(200);
  expect((await change({ shopNumber: '12' })).statusCode).toBe(400);
  await server.close();
});

it('lets the staff of a shop that was added sign in', async () => {
  const headers = await signIn();
  const added = {
    id: '3f0c4a52-8d0b-4f6e-9c1a-2b7d5e8f9a01',
    shopName: 'Molen',
    shopNumber: '1010',
    shopAddress: { street: 'Molen 1', zip: '5000', city: 'Odense', country: 'DK' },
    shopIsActive: true,
  };
  // A new id with the number of the shop that is already there, so only the number can be the
  // reason for the 400.
  const asAnother = { ...added, shopNumber: '1001' };
  expect((await ask('/shops/', { method: 'POST', body: asAnother, headers })).status).toBe(400);
  expect((await ask('/shops/', { method: 'POST', body: added, headers })).status).toBe(200);
  // The same shop again gives 409 and not 400: the check for a free number passes over the shop
  // with the same id, so the id is what collides.
  expect((await ask('/shops/', { method: 'POST', body: added, headers })).status).toBe(409);
  // Signing in works only if a password was stored together with the shop.
  expect((await signIn('1010')).authorization).toBeTruthy();
});

it('stores one option of a shop beside the others', async () => {
  const headers = await signIn();
  const body = { tableServing: true };
  // The answer holds just the options that were sent, not all that the shop has.
  expect((await ask('/shop-options?shopId=shop-1002', { method: 'POST', body, headers })).body).toEqual(body);
  const { shopOptions } = (await ask('/shops/shop-1002', { headers })).body;
  expect(shopOptions).toMatchObject({ tableServing: true, onlinePosHQ: { onlinePosHQToken: 'secret' } });
});
