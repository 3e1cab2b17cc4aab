/*
 * Walks through the sign-ins of shops, directory staff and customers, and through what a
 * customer's token opens: the person, punch cards, gifts and prizes. `authorize` plays the part of
 * the browser at a provider's page and returns a function that redeems the code, so a test can
 * redeem it twice or with wrong values. The tokens from there go into the headers of later
 * requests. Customers travel in `authorization2`, staff in `authorization`. Tests use different
 * email addresses where punches or prizes are counted.
 */
import { createHash } from 'node:crypto';
import { expect, it } from 'vitest';
import { useServer } from '../testServer';

const { ask, signIn } = useServer();

/**
 * The proof is the SHA-256 hash of the verifier in base64url. The page gets only the proof; the
 * verifier follows when the code is redeemed and shows that the same client is asking.
 */
const verifier = 'a-verifier-of-some-forty-characters-in-all-';
const proof = createHash('sha256').update(verifier).digest('base64url');

/** Signs in at a provider's page and comes back with the code. */
async function authorize(page: string, client_id: string, body: object) {
  const redirect_uri = 'http://localhost/back';
  const query = new URLSearchParams({ client_id, redirect_uri, code_challenge: proof, state: 'st' });
  const { headers } = await ask(`${page}/authorize?${query}`, { method: 'POST', body });
  // The page answers with a redirect, which isn't followed: the code and the state are read from
  // its address.
  const back = new URL(String(headers.location));
  expect(back.searchParams.get('state')).toBe('st');
  const grant = { grant_type: 'authorization_code', client_id, redirect_uri, code: back.searchParams.get('code') };
  // Each call redeems the same code. `changes` are spread last, so a test can replace any value,
  // such as the verifier.
  return (changes: object = {}) =>
    ask(`${page}/token`, { method: 'POST', body: { ...grant, code_verifier: verifier, ...changes } });
}
/**
 * The inner `await` waits for the function that redeems the code, the outer one for the answer
 * with the tokens.
 */
const signInCustomer = async (email = 'anna@example.com') =>
  (await (await authorize('/stand-in/identity', 'shop-6', { email }))()).body;

it('lets a shop in with its password, and nobody who tries many', async () => {
  const enter = (shopNumber: string) =>
    ask('/authentication', { method: 'POST', body: { strategy: 'local', shopNumber, password: 'guess' } });
  const answers = [];
  // The number is written differently each time, "6_1002_0" to "6_1002_5", yet all tries must
  // count for shop 1002. Five are let through to the password and the sixth is stopped.
  for (let attempt = 0; attempt < 6; attempt++) answers.push((await enter(`6_1002_${attempt}`)).status);
  expect(answers).toEqual([401, 401, 401, 401, 401, 429]);
  // Shop 1001 still gets in after the tries at 1002, as the count belongs to one shop.
  expect((await ask('/shop-admin/logged', { headers: await signIn() })).body).toMatchObject({ shopNumber: '1001' });
});

it('lets staff of the directory into their shops', async () => {
  // Two sign-ins in a row: first an account at the directory, then the shop with the token from
  // there. Account 0 may enter shop 1001 and account 1 may not.
  const enter = async (account: number, changes?: object) => {
    const { body } = await (await authorize('/directory/oauth2/v2.0', 'back-office', { account }))(changes);
    const headers = { authorization: `Bearer ${body.access_token}` };
    const credentials = { strategy: 'passportOAuthAzure', tenantId: 6, shopNumber: '1001' };
    return ask('/authentication', { method: 'POST', headers, body: credentials });
  };
  const { body } = await enter(0);
  // The token is sent without "Bearer " in front, and this form has to be accepted too.
  expect((await ask('/shop-admin/logged', { headers: { authorization: body.accessToken } })).status).toBe(200);
  expect((await enter(1)).body.message).toMatch('ikke adgang');
  // With a wrong verifier the directory gives no token, so the second sign-in has nothing to show
  // and ends in 401.
  expect((await enter(0, { code_verifier: 'another' })).status).toBe(401);
});

it('signs a customer in once for each code, and renews once for each token', async () => {
  const redeem = await authorize('/stand-in/identity', 'shop-6', { email: 'anna@example.com' });
  const { body } = await redeem();
  // The code is spent after the first redemption, though the second request is exactly the same.
  expect((await redeem()).body).toEqual({ error: 'invalid_grant' });
  const renew = (refresh_token: string) =>
    ask('/stand-in/identity/token', {
      method: 'POST',
      body: { grant_type: 'refresh_token', client_id: 'shop-6', refresh_token },
    });
  const next = await renew(body.refresh_token);
  expect(next.body.id_token).toBeTruthy();
  // Renewing hands out a new token and uses up the old one, so a token that is sent twice is
  // refused the second time.
  expect((await renew(body.refresh_token)).body).toEqual({ error: 'invalid_grant' });
});

it('creates and shows a customer no person but their own', async () => {
  const { id_token: authorization2 } = await signInCustomer();
  const headers = { authorization2 };
  // Before a person is stored the answer is a success with empty data. The "x" in the path names
  // nobody: the token decides whose person is shown.
  expect((await ask('/person/x', { headers })).body).toEqual({ person: { success: true, data: { data: {} } } });
  await ask('/person', { method: 'POST', headers, body: { id: 'someone-else', firstName: 'Anna' } });
  const { body } = await ask('/person/x', { headers });
  expect(body.person.data.data).toMatchObject({ firstName: 'Anna', email: 'anna@example.com' });
  // The id in the body is ignored, so a customer can't write to the person of another. The email
  // above wasn't sent either and comes from the sign-in.
  expect(body.person.data.data.id).not.toBe('someone-else');
  expect((await ask('/person/x')).status).toBe(401);
  // The same token is worth nothing at another tenant.
  expect((await ask('/person/x', { headers, tenant: 100 })).status).toBe(401);
  // The address is encoded twice and has a capital letter, and must still match. Without a token
  // the answer says only that such a person exists, and nothing about them.
  const exists = await ask(`/person?email=${encodeURIComponent(encodeURIComponent('Anna@example.com'))}`);
  expect(exists.body.person.data.data).toEqual({ personExists: true });
});

type Signed = { authorization2?: string };
/** Orders and pays. */
async function order(headers: Signed, productId: string, productSelectionId = 'a') {
  // The Swedish locale writes a date as year, month and day with dashes, the form that
  // `pickupDate` takes.
  const body = {
    ...{ shopId: 'shop-1001', pickupTime: '18:00', pickupDate: new Date().toLocaleDateString('sv-SE') },
    ...{ isPrepaid: true, customerDetails: { email: 'bo@example.com' } },
    productSelections: [{ productSelectionId, productId, quantity: 1 }],
  };
  const { body: sent } = await ask('/orders', { method: 'POST', headers, body });
  const { redirectUrl } = sent.payment ?? {};
  // An order that costs nothing has no page to pay at. Otherwise only the path of the address is
  // used, since `ask` sends it to the test server.
  if (redirectUrl) await ask(new URL(redirectUrl).pathname, { method: 'POST', body: { answer: 'pay' } });
  return sent;
}

it('gives a punch for each paid order, and a free gift for a full card', async () => {
  const headers = { authorization2: (await signInCustomer('bo@example.com')).id_token };
  const punches = async () => (await ask('/user-punch-cards', { headers })).body.length;
  const redeem = () => ask('/user-punch-cards/1', { method: 'PATCH', headers, body: {} });
  await order(headers, '201');
  // One punch isn't a full card. The second order fills it, and redeeming then takes both punches.
  expect((await redeem()).status).toBe(409);
  await order(headers, '201');
  expect(await punches()).toBe(2);
  expect((await redeem()).status).toBe(200);
  expect(await punches()).toBe(0);
  const gift = await order(headers, '900');
  expect(gift.payment).toEqual({ paymentType: 'zeroPayment' });
  // The shop doesn't make it: the customer may take the gift another time.
  const { changeStatusToken: token } = (await ask(`/orders/${gift.extId}`, { headers: await signIn() })).body;
  await ask(`/change-order-status/${gift.extId}`, { method: 'PUT', body: { token, status: 'rejected' } });
  expect((await order(headers, '900')).payment).toEqual({ paymentType: 'zeroPayment' });
  expect((await order(headers, '900')).friendlyMessage).toMatch('Din gave er allerede brugt');
});

it('keeps every prize for who won it until an order brings it', async () => {
  const headers = { authorization2: (await signInCustomer('ida@example.com')).id_token };
  const keep = (productSelectionId: string) => {
    const auxiliaryProductSelection = [{ productSelectionId, productId: '902', quantity: 1 }];
    return ask('/temp-orders', { method: 'POST', headers, body: { productSelections: [], auxiliaryProductSelection } });
  };
  const kept = async () => {
    const { body } = await ask('/temp-orders', { headers });
    return body.auxiliaryProductSelection.map((prize: { productSelectionId: string }) => prize.productSelectionId);
  };
  // A prize is known by its `productSelectionId`, so sending "second" twice keeps it once.
  for (const prize of ['first', 'second', 'second']) await keep(prize);
  expect(await kept()).toEqual(['first', 'second']);
  // The order carries no customer token, so the prize belongs to somebody else and must stay kept.
  // Ordering "first" as its winner then removes just that one.
  expect((await order({}, '902', 'second')).friendlyMessage).toMatch('en anden har vundet den');
  await order(headers, '902', 'first');
  expect(await kept()).toEqual(['second']);
  // A prize that was ordered can't be used again, even by the customer who won it.
  expect((await order(headers, '902', 'first')).friendlyMessage).toMatch('allerede brugt');
});
