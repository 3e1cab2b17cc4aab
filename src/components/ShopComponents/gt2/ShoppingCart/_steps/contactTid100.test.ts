/*
 * Tests the contact form of tenant 100: what it fills in, when it complains, what it stores and
 * what it tells the newsletter service. open puts the store at step 1, with the stored data and
 * perhaps a known person, and mounts the form. send submits it and waits for the promises behind
 * it, after which the tests read the store or the requests.
 */
import { flushPromises } from '@vue/test-utils';
import { beforeEach, expect, it, vi } from 'vitest';
import type { PersonData } from '@/domain/records/person';
import { choose, openStore, startupData } from '@/store/testStore';
import { showScreen } from '../../../shared/pages/testScreen';
import ContactStep from './ShoppingCartStepUserData-gt2.vue';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'mobileBrowser' }));
beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
});

const invalid = { shoppingCartStepUserData: { requiredVorlen: 'Udfyld feltet', InvalidPhone: 'Otte cifre' } };
const anna = { name: 'Anna', email: 'Anna@Example.dk', tel: '12 34 56 78' };

async function open({
  person,
  data = anna,
  answers = {},
}: { person?: PersonData; data?: object; answers?: object } = {}) {
  const start = startupData();
  // Moves the products to tenant 100 before the store opens, as the basket is filled from them.
  for (const product of start.productCatalogData.products) product.tenantId = 100;
  const texts = { shopComponents: { gt2: { shoppingCart_steps: invalid } } };
  const { store, sent } = await openStore({ 'GET /api/localization/da': texts, ...answers }, start);
  store.commit('ADD_TO_CART', { productSelection: choose('burger') });
  // Leaves the store at step 1, so a successful submit ends at 2 and a refused one stays at 1.
  store.commit('CART_INCREASE_STEP', { currentStep: 'stepCheckoutInit' });
  store.commit('USER_DATA_SET', data);
  if (person) store.commit('PERSON_DATA_SET', person);
  const { page } = await showScreen(ContactStep, store);
  const values = () => page.findAll('input.input').map((input) => (input.element as HTMLInputElement).value);
  async function send() {
    await page.get('form').trigger('submit');
    await flushPromises();
  }
  return { store, sent, page, values, send };
}

// The country code +45 is cut off, which leaves 87654321. A number with +46 is not taken over, so
// the stored 12345678 stays. Without a last name the field holds "Bo" and no trailing space.
it.each([
  ['without a last name', { firstName: 'Bo', phone: '+4587654321' }, ['Bo', '87654321']],
  ['with a number from abroad', { firstName: 'Bo', lastName: 'Ek', phone: '+46701234567' }, ['Bo Ek', '12345678']],
])('fills in what is known of a customer %s', async (_title, person, filled) => {
  // The second value, the email, is skipped; spaces in the number are layout and do not count.
  const [name, , phone = ''] = (await open({ person })).values();
  expect([name, phone.replace(/\s/g, '')]).toEqual(filled);
});

it('goes one step on, however often it is sent', async () => {
  const { store, page } = await open();
  // Both submits start before either has finished. If each moved the cart on, the step would be 3
  // instead of 2.
  await Promise.all([page.get('form').trigger('submit'), page.get('form').trigger('submit')]);
  await flushPromises();
  expect([store.getters.getCurrentStep, store.getters.cartUserDataSubmitted]).toEqual([2, true]);
});

it('tells what is wrong with a field once it has been left, and stays', async () => {
  const { store, page, send } = await open({ data: { ...anna, tel: '1234567' } });
  const messages = () => page.findAll('.field-message').map((message) => message.text());
  // The seven-digit number is wrong from the start, but no message shows before the field has been
  // left.
  expect(messages()).toEqual(['', '', '']);
  const [name, , phone] = page.findAll('input.input');
  await name!.setValue('');
  await name!.trigger('blur');
  await phone!.trigger('blur');
  expect(messages()).toEqual(['Udfyld feltet', '', 'Otte cifre']);
  await send();
  expect(store.getters.getCurrentStep).toBe(1);
});

it('keeps a changed field without going on', async () => {
  const { store, page } = await open();
  await page.findAll('input.input')[0]!.setValue('Bodil');
  // The change event alone stores the fields, with the number already stripped of its spaces,
  // while the step stays at 1.
  await page.findAll('input.input')[0]!.trigger('change');
  expect(store.getters.getUserData).toMatchObject({
    email: anna.email,
    name: 'Bodil',
    tel: '12345678',
    emailNewsletter: false,
  });
  expect(store.getters.getCurrentStep).toBe(1);
});

const list = '/api/mailchimp-newsletter';
const mergeFields = { FNAME: 'A.', PHONE: '1', CITY: 'Odense' };
// An empty 204 answer stands for an address the list does not know, which leads to a POST with the
// data from the form. An archived reader is changed with PUT and keeps the list's own name and
// phone, but CITY is not sent back.
it.each([
  [
    'subscribes a new reader',
    new Response(null, { status: 204 }),
    [`POST ${list}`, { FNAME: 'Anna', PHONE: '12345678' }],
  ],
  ['brings back a former one', { status: 'archived', mergeFields }, [`PUT ${list}`, { FNAME: 'A.', PHONE: '1' }]],
  ['leaves a reader alone', { status: 'subscribed', mergeFields }, undefined],
])('%s of the newsletter', async (_title, member, request) => {
  const answers = { [`GET ${list}/`]: () => member, [`POST ${list}`]: {}, [`PUT ${list}`]: {} };
  const { page, sent, send } = await open({ answers });
  await page.get('.check').setValue(true);
  await send();
  // The first request asks for the reader, with the address in lower case.
  expect(sent[0]!.query).toEqual({ tenantId: '100', email: 'anna@example.dk' });
  const [, change] = sent as { line: string; body: { params: { email: string; mergeFields: object } } }[];
  // For a reader who is already subscribed there is no second request, so change and the whole
  // expression are undefined.
  expect(change && [change.line, change.body.params.mergeFields]).toEqual(request);
});
