/*
 * Asks a running test server for pages, shops, texts, tokens, holidays and pictures, and checks
 * what comes back. The tests share one server from `useServer`, whose `settings` they can change
 * directly. Requests name a tenant where the difference between tenants matters, and carry the
 * headers of `signIn` where staff are asking.
 */
import { expect, it } from 'vitest';
import { merge, readTexts } from '../texts';
import { useServer } from '../testServer';

const { ask, signIn, settings } = useServer();

it('starts a page, under the settings of the installation', async () => {
  settings.environment = 'p-env';
  settings.tenantSettings = { isTenantUnavailable: true };
  const { body } = await ask('/monitoring', { tenant: 100 });
  expect(body).toMatchObject({ loadedEnvironment: 'p-env', tenantSettings: { isTenantUnavailable: true } });
  expect(body.idpService.authUrl).toMatch(/^http:.*\?$/);
  expect((await ask('/monitoring', { tenant: 0 })).body.errorCode).toBe('TenantUnknown');
});

it("keeps a shop's secrets from customers", async () => {
  const { body: open } = await ask('/shops?onlyActive=true');
  expect(open).toHaveLength(2);
  // Looks at the whole answer as text, so a secret is found however deep it lies. The token read
  // by staff below shows that there was one to hide.
  expect(JSON.stringify(open)).not.toMatch(/secret|4711/);
  const { body: full } = await ask('/shops/shop-1001', { headers: await signIn() });
  expect(full.shopOptions.onlinePosHQ.onlinePosHQToken).toBe('secret');
});

it("lays the back office's texts over the files", async () => {
  const mine = { shop: { greeting: 'Velbekomme' } };
  const body = merge(readTexts('da'), mine);
  await ask('/localization/da', { method: 'PUT', body, headers: await signIn() });
  expect((await ask('/localization/da')).body).toMatchObject(mine);
  // The texts were saved without naming a tenant, and tenant 100 must go on seeing its own.
  expect((await ask('/localization/da', { tenant: 100 })).body).not.toMatchObject(mine);
});

it("gives the retail group's API a token for one request alone", async () => {
  // The token is asked for with this very path, query included. The same token with another `geo`
  // gets 401, and a token for customers is refused from the start with 403.
  const path = '/v2/stores?brand=brixo&geo=55.676,12.568&radius=200&per_page=1';
  const { body: token } = await ask(`/norvane-api-provider/?method=GET&path=${encodeURIComponent(path)}`);
  const headers = { authorization: `JWT ${token}` };
  expect((await ask(path, { headers })).body).toEqual([{ id: 'store-1001', distance_km: 140.4 }]);
  expect((await ask('/v2/stores?brand=brixo&geo=0,0', { headers })).status).toBe(401);
  expect((await ask('/norvane-api-provider/?method=GET&path=/v2/customers?')).status).toBe(403);
});

it('knows the Danish holidays', async () => {
  const path = '/v1/holidays?startDate=2027-03-20&endDate=2027-05-10';
  const { body: token } = await ask(`/norvane-api-provider/?method=GET&path=${encodeURIComponent(path)}`);
  const { body } = await ask(path, { headers: { authorization: `JWT ${token}` } });
  // Easter Sunday is 28 March in 2027: Thursday, Friday and Monday around it count, and Ascension
  // Day 39 days later. Whit Sunday, 16 May, lies beyond the end date.
  const days = ['2027-03-25', '2027-03-26', '2027-03-28', '2027-03-29', '2027-05-06'];
  expect(body.map(({ date }: { date: string }) => date)).toEqual(days);
});

it('draws the pictures that the site lacks', async () => {
  const { headers } = await ask('/static/tid6/images/en-burger-uden-billede.png');
  expect(headers['content-type']).toBe('image/svg+xml');
});
