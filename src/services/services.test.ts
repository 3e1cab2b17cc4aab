import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import type { PickupDateTimeRule } from '@/domain/records/rules';
import type { Store } from '@/store/core';
import { capacityRuleService } from './capacityRuleService';
import { fakeServer, refused } from './fakeServer';
import type { SentRequest } from './fakeServer';
import { ingredientService } from './ingredientService';
import { invoiceService } from './invoiceService';
import { newsletterService } from './newsletterService';
import { norvaneOrderService } from './norvaneOrderService';
import { paymentService } from './paymentService';
import { personService } from './personService';
import { pickupDateTimeRuleService } from './pickupDateTimeRuleService';
import { getRepositoryInfo } from './repositoryInfo';
import { session } from './session';
import { shopService } from './shopService';
import { staticFileService } from './staticFileService';
import { subscriptionService } from './subscriptionService';
import { voucherService } from './voucherService';

const getters = { jwtToken: 'admin', applicationUserIdpToken: 'customer' };
beforeEach(() => session.start({ getters, dispatch: vi.fn() } as unknown as Store));

it('shares one load of the feature toggles until a new one is forced, also after a failure', async () => {
  vi.resetModules();
  const { featureToggleService } = await import('./featureToggleService');
  const answers = [refused(500), { voucherEnabled: true }, refused(500)];
  const sent = fakeServer({ 'GET /api/feature-toggles': () => answers.shift() });
  const load = featureToggleService.getFeatureTogglesAsPromise;

  await expect(Promise.all([load(), load()])).rejects.toThrow();
  await expect(load()).rejects.toThrow();
  expect(featureToggleService.getFeatureToggles).toThrow('appconfigPromise');
  expect(sent).toHaveLength(1);

  expect(await load(true)).toEqual({ voucherEnabled: true });
  await expect(load(true)).rejects.toThrow();
  expect(featureToggleService.getFeatureToggles()).toEqual({ voucherEnabled: true });
});

it('lists the rules of its own tenant only, and changes one where it belongs', async () => {
  const sent = fakeServer({
    'GET /api/pickup-date-time-rules': { data: [] },
    'POST /api/pickup-date-time-rules': {},
    'PUT /api/pickup-date-time-rules/7': {},
  });
  await pickupDateTimeRuleService.findAll({ tenantId: 6, $limit: '5', isActive: true });
  const rule = { id: 7, tenantId: 6, dateFilter: '*-12-24', weekDayFilter: null } as PickupDateTimeRule;
  await pickupDateTimeRuleService.insert(rule);
  await pickupDateTimeRuleService.update(7, rule);
  const [list, creation, change] = sent;
  expect(list!.query).toEqual({ $limit: '5', isActive: 'true', tenantId: '2' });
  expect(creation!.body).toEqual({ tenantId: 2, dateFilter: '*-12-24', weekDayFilter: null });
  expect(change).toMatchObject({ query: { tenantId: '6' }, body: rule });
});

it('reads a shop that staff will save with a sign-in that still counts', async () => {
  const whole = { managerEmails: [{ email: 'karen@brixo.example' }] };
  const renew = vi.fn(() => Promise.resolve((getters.jwtToken = 'renewed')));
  session.renewAdminToken = renew;
  onTestFinished(() => void Object.assign(session, { renewAdminToken: undefined }));
  onTestFinished(() => void (getters.jwtToken = 'admin'));
  fakeServer({
    'GET /api/shop-options': ({ headers }: SentRequest) =>
      headers['Authorization'] === 'renewed' ? [] : refused(401, { code: 401 }),
    // Answers customers, too, with less.
    'GET /api/shops/s1': ({ headers }: SentRequest) => (headers['Authorization'] === 'renewed' ? whole : {}),
  });
  expect(await shopService.findOneAsStaff('s1')).toEqual(whole);
  expect(renew).toHaveBeenCalledWith('admin');
});

it('updates a shop with the caller’s token, and with the admin’s where the caller gives none', async () => {
  const sent = fakeServer({ 'PUT /api/shops/s1': {} });
  await shopService.update('s1', {}, { authToken: 'other' });
  await shopService.update('s1', {}, { authToken: null });
  await shopService.update('s1', {}, {});
  expect(sent.map(({ headers }) => headers['Authorization'])).toEqual(['other', undefined, 'admin']);
});

it('proves who the customer is whenever a person record is written', async () => {
  const sent = fakeServer({ 'POST /api/person': {}, 'PUT /api/person/token': {}, 'DELETE /api/person/p1': {} });
  await personService.createPerson(6, { email: 'a@b.dk' });
  await personService.updatePerson(6, 'token', {});
  await personService.deletePerson(6, 'p1');
  expect(sent.map(({ headers }) => headers['Authorization2'])).toEqual(['customer', 'token', 'customer']);
});

it('asks for people by addresses with signs of their own', async () => {
  const email = 'anna+1&x=2@b.dk';
  const sent = fakeServer({ 'GET /api/person': {}, 'GET /api/mailchimp-newsletter/': {} });
  await personService.verifyPersonExistsByEmail(6, email);
  await newsletterService.getMemberInfo({ tenantId: 6, email: encodeURIComponent(email) });
  expect(sent.map(({ query }) => query)).toEqual([
    { tenantId: '6', email: encodeURIComponent(email) },
    { tenantId: '6', email },
  ]);
});

it('names the shop of a membership only where there is one', async () => {
  const sent = fakeServer({ 'POST /api/subscriptions/state': {}, 'POST /api/subscriptions/activate-plan': {} });
  await subscriptionService.changeSubscriptionState('t', '', 'pause');
  await subscriptionService.changeSubscriptionState('t', 's 1', 'resume');
  await subscriptionService.activateSubscriptionPlan('t', { planId: 1, tenantId: 6 });
  expect(sent.slice(0, 2).map(({ query }) => query)).toEqual([
    { tenantId: '2', type: 'pause' },
    { tenantId: '2', shopId: 's 1', type: 'resume' },
  ]);
  expect(sent[2]!.body).toEqual({ planId: 1, tenantId: 6 });
});

it('saves what a payment page returned as it asks: as a query or as a body', async () => {
  const sent = fakeServer({ 'GET /api/payments/save': {}, 'POST /api/payments/save': {} });
  await paymentService.savePayment({ txnid: '7' });
  await paymentService.savePayment({ paymentId: '7' }, 'post');
  expect([sent[0]!.query, sent[1]!.body]).toEqual([{ txnid: '7' }, { paymentId: '7' }]);
});

it('mails an invoice, and makes it first where there is none', async () => {
  const sent = fakeServer({
    'GET /api/invoices': [],
    'POST /api/invoices': { extId: 'i1' },
    'GET /api/invoices/i1': { emailSent: true },
  });
  expect(await invoiceService.resendInvoice({ orderId: 1, tenantId: 6 })).toBe(true);
  expect(sent.map(({ headers }) => headers['Authorization'])).toEqual(['admin', 'admin', 'admin']);
});

it('takes a downloaded file’s name from the server', async () => {
  const headers = { 'content-disposition': 'attachment; filename="vejledning.pdf"' };
  const files = [new Response('%PDF', { headers }), new Response('%PDF')];
  fakeServer({ 'GET /api/file-static/heating%20instructions.pdf': () => files.shift() });
  const { fileName, data } = await staticFileService.downloadFile('heating instructions.pdf', 2);
  expect([fileName, await data.text()]).toEqual(['vejledning.pdf', '%PDF']);
  await expect(staticFileService.downloadFile('heating instructions.pdf', 2)).rejects.toThrow('no name');
});

it('answers a deleted ingredient only when its links to products are gone too', async () => {
  fakeServer({ 'DELETE /api/ingredients/3': {}, 'DELETE /api/products-ingredients': refused(500) });
  await expect(ingredientService.deleteIngredient({ id: 3, tenantId: 2 })).rejects.toThrow();
});

it('redeems a voucher without a token and lists them with one', async () => {
  const sent = fakeServer({ 'GET /api/vouchers-verify': { voucherId: 'v' }, 'GET /api/vouchers': [] });
  await voucherService.redeemVoucher('SOMMER 10%');
  await voucherService.findAll();
  expect(sent[0]!.query).toEqual({ tenantId: '2', voucherCode: 'SOMMER 10%' });
  expect(sent.map(({ headers }) => headers['Authorization'])).toEqual([undefined, 'admin']);
});

it('writes dates and selections into a query as the server reads them', async () => {
  const sent = fakeServer({ 'GET /api/capacity-limit': [], 'GET /api/norvane-orders': { data: [] } });
  const selection = { productSelectionId: 'p', productId: '201', quantity: 2 };
  await capacityRuleService.isCapacityLimitReached([new Date('2027-05-07T10:00:00Z')], [selection]);
  await norvaneOrderService.findUnconfirmedNorvaneOrders({ olderThan: new Date(2027, 4, 7, 9, 5) });
  expect(sent[0]!.query).toEqual({
    'dates[]': '2027-05-07T10:00:00.000Z',
    'productSelections[]': JSON.stringify(selection),
    tenantId: '2',
    perDate: 'false',
  });
  expect(sent[1]!.query).toEqual({
    'createdAt[$lte]': '2027-05-07 09:05:00',
    '$or[0][insertSuccessful]': 'false',
    '$or[1][insertSuccessful]': 'NULL',
    $limit: '10000',
  });
});

it('finds out which build runs, where the site tells', async () => {
  const startPage = () => new Response('<!doctype html>');
  const build = { GIT_COMMIT_SHOP: 'abc' };
  fakeServer({ 'GET /version.json': startPage, 'GET /static/version.json': build });
  expect(await getRepositoryInfo()).toEqual(build);
  fakeServer({ 'GET /version.json': refused(404), 'GET /static/version.json': startPage });
  expect(await getRepositoryInfo()).toEqual({});
});
