/*
 * Sends requests to the API as the back office would and checks what is stored by reading it
 * again, not by trusting the answer to a write. The first two tests write catalog pages, the last
 * one the texts of a product. Writes carry the headers that `signIn` returns, and pages are read
 * without them.
 */
import { expect, it } from 'vitest';
import { useServer } from '../testServer';

const { ask, signIn } = useServer();

const pages = async () => (await ask('/product-catalog')).body.categories as { id: string; extId: number }[];

it('gives a new page keys of its own, and keeps them when it is written', async () => {
  const body = { data: { name: 'NEW CATALOG' } };
  expect((await ask('/catalog', { method: 'POST', body })).status).toBe(401);
  const headers = await signIn();
  const before = await pages();
  const { id, extId } = (await ask('/catalog', { method: 'POST', body, headers })).body;
  expect(before.map((page) => page.extId)).not.toContain(extId);
  // Only the name is sent, so the `extId` found afterwards must have been kept from the stored
  // page.
  await ask(`/catalog/${id}`, { method: 'PUT', body: { id, data: { name: 'Sommer' } }, headers });
  const stored = (await pages()).find((page) => page.id === id);
  expect(stored).toMatchObject({ id, extId, name: 'Sommer' });
  expect(stored, 'what the record lacks').not.toHaveProperty('menuPosition');
});

it('refuses a page that the menu can not be built with', async () => {
  const headers = await signIn();
  const { id } = (await ask('/catalog', { method: 'POST', body: { data: { name: 'Ny' } }, headers })).body;
  const stored = await pages();
  // In turn: an `extId` that a stored page already has, a section header with nothing but its
  // type, a string, an empty record, and no data at all.
  const broken = [{ extId: stored[0]!.extId }, { elements: [{ objType: 'SectionHeader' }] }, 'Sommer', {}, undefined];
  for (const data of broken) {
    expect((await ask(`/catalog/${id}`, { method: 'PUT', body: { id, data }, headers })).status).toBe(400);
  }
  // Compares the whole list, so a refused write that still changed any page would show.
  expect(await pages()).toEqual(stored);
});

it('keeps one record of texts for each product and language', async () => {
  const headers = await signIn();
  const texts = { tenantId: 6, productId: '201', languageId: 1, name: 'Burger with cheese' };
  const write = (method: string, path: string, body?: object) => ask(path, { method, body, headers });
  const stored = async () => (await ask('/localizationProducts/?productId=201&tenantId=6')).body;
  expect((await write('POST', '/localizationProducts/', texts)).status).toBe(200);
  expect((await write('POST', '/localizationProducts/', texts)).status).toBe(409);
  await write('PATCH', '/localizationProducts/6', { ...texts, unit: 'pcs.' });
  // The list must hold exactly one record, so this also shows that PATCH changed the first one and
  // added no second.
  expect(await stored()).toMatchObject([{ ...texts, unit: 'pcs.' }]);
  await write('DELETE', '/localizationProducts/201?tenantId=6&languageId=1');
  expect(await stored()).toEqual([]);
});
