/*
 * Tests the account page of a signed-in customer: saving the data, emptying the form after a
 * sign-out elsewhere, and deleting the account. `openAccount` signs the customer in before the
 * page is mounted, and each test adds the server answers it needs. The small `Page` component runs
 * both composables in its setup and exposes the deletion, which the tests call directly.
 */
import { expect, it, vi } from 'vitest';
import { defineComponent, h } from 'vue';
import { refused } from '@/services/fakeServer';
import { openStore, startupData } from '@/store/testStore';
import { settled, showScreen } from '../pages/testScreen';
import AccountData from './AccountData.vue';
import { useAccountDeletion } from './useAccountDeletion';
import type { AccountDeletion } from './useAccountDeletion';
import { useAccountForm } from './useAccountForm';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'mobileBrowser' }));

/**
 * Assigned anew whenever `Page` is set up, so it may be used only after `openAccount` has
 * finished.
 */
let deletion: AccountDeletion;
const Page = defineComponent(() => {
  const form = useAccountForm();
  deletion = useAccountDeletion();
  return () => h(AccountData, { form });
});

async function openAccount(answers: Record<string, unknown>) {
  const data = startupData();
  Object.assign(data.serverData, {
    idpService: { provider: 'QuorvelIdp', clientId: 'c', authUrl: '', authServer: '' },
  });
  const { store, sent } = await openStore(
    { 'POST /api/logger': {}, 'POST /api/clientlogging': {}, 'GET /api/target-groups': [], ...answers },
    data,
  );
  // The token becomes part of the address that the data is saved to, "/api/person/T".
  store.commit('SET_USER_IDP_TOKEN', 'T');
  store.commit('PERSON_DATA_SET', { firstName: 'Anna', email: 'anna@example.dk', phone: '+4512345678' });
  return { store, sent, ...(await showScreen(Page, store, { at: '/user-data' })) };
}

it('stores the data and leaves the checkout at its step', async () => {
  const { page, sent, store } = await openAccount({ 'PUT /api/person/T': {} });
  // Remembered before saving, since saving marks the user data as submitted but mustn't move the
  // checkout on.
  const step = store.getters.getCurrentStep;
  await page.get('input').setValue('Anne');
  await page.get('form').trigger('keydown', { key: 'Enter' });
  await settled();
  expect(page.text()).toContain('Ændringer gemt');
  // The stored "+4512345678" is sent in two parts, the number without its prefix and the country
  // "DK".
  expect(sent.find(({ line }) => line === 'PUT /api/person/T')?.body).toMatchObject({
    firstName: 'Anne',
    phone: '12345678',
    countryCode: 'DK',
  });
  expect([store.getters.cartUserDataSubmitted, store.getters.getCurrentStep]).toEqual([true, step]);
});

it('shows nothing of a customer whom another tab has signed out', async () => {
  const { page, store } = await openAccount({});
  await page.get('input').setValue('Anne');
  store.commit('REMOVE_USER_IDP_TOKEN');
  // The token goes first and the data later, so the form passes through a state where only the
  // token is missing. Even the typed "Anne" has to be gone at the end.
  await settled();
  store.commit('PERSON_DATA_CLEAR');
  store.commit('REMOVE_USER_DATA');
  await settled();
  expect(page.findAll('input').map(({ element }) => element.value)).toEqual(['', '', '']);
});

const known = (personExists: boolean) => ({ person: { success: true, data: { data: { personExists } } } });
const removal = (appUsersModelDeletionRes: number, personServiceDeletionRes: number) => ({
  auth0Management: { data: { data: { appUsersModelDeletionRes, personServiceDeletionRes } } },
});

// One successful removal is enough to sign out: 1 with 500 and 0 with 204 both lead home, 0 with
// 500 doesn't. An unclear answer about the person still leads to the removal, whereas a refused
// question leaves the customer signed in.
it.each([
  ['is gone already', known(false), undefined, '/'],
  ['was removed in part', known(true), removal(1, 500), '/'],
  ['is perhaps there', { person: { success: false } }, removal(0, 204), '/'],
  ['was not removed', known(true), removal(0, 500), '/user-data'],
  ['cannot be asked for', () => refused(503), undefined, '/user-data'],
])('signs out only without an account: it %s', async (_case, exists, removed, leadsTo) => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  const { address, store } = await openAccount({
    'GET /api/person': exists,
    'GET /api/app-users/logOut': {},
    ...(removed && { 'DELETE /api/auth0-management/remove': removed }),
  });
  // A failed deletion may reject; it is swallowed here because the address and sign-in state are
  // what is compared.
  await deletion.deleteAccount().catch(() => undefined);
  // The target doubles as the expected sign-in state: home means signed out, "/user-data" means
  // still signed in.
  expect([address(), store.getters.applicationUserLoggedIn]).toEqual([leadsTo, leadsTo !== '/']);
});
