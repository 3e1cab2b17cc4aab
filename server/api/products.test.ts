/*
 * Drives the staff's writes of products, groups, configurations, shop rules and pictures through
 * HTTP, and reads most results back from the public catalog or from a list. One server is set up
 * for the whole file, with an extra product 800 that is stored with faults on purpose. Reads go by
 * the product's name, and “Burger” is the name that the first test writes to product 201. Writes
 * need the headers of signIn. Within a test the order of requests matters, since each builds on
 * what the ones before it stored.
 */
import { expect, it } from 'vitest';
import { useServer } from '../testServer';

/** Stored before anybody looked: no screen of the brand shows such a group. */
const unseen = { appearance: 'switches', options: { minQuantity: 1 } };
/**
 * The ids are the places in the list, so they begin at 0: Rød is 0, Rosa 1, Gennemstegt 2. A
 * defaultSelected of 0 is thus a real choice, Rød, and not a missing one.
 */
const cookings = ['Rød', 'Rosa', 'Gennemstegt'].map((name, id) => ({ id, name }));
const old = {
  ...{ id: '800', tenantId: 6, name: 'Pølse', price: 30, isActive: true, departmentId: 1 },
  groups: [{ id: 'old', name: 'Brød', ...unseen, products: [{ id_ref: '302' }] }],
  configurations: [
    { id: 'cooked', name: 'Stegt', appearance: 'radiobuttons', options: { options: cookings, defaultSelected: 0 } },
  ],
};
const { ask, signIn } = useServer({}, [old]);

/**
 * Asks for the catalog anew on each call, so a test sees what its last write left. It gives
 * undefined when no product has the name.
 */
const productNamed = async (name: string) =>
  (await ask('/product-catalog')).body.products.find((product: { name: string }) => product.name === name);

it('serves a change in the next catalog, with all that it leaves out', async () => {
  // The id and tenantId are there to be dropped, as a product's form has no such fields. The flat
  // priceInGroup must come back inside priceStructure, while isActive and unit were never sent and
  // must still be there.
  const body = { name: 'Burger', price: 72.5, priceInGroup: 50, options: {}, id: '999', tenantId: 6 };
  expect((await ask('/products/201', { method: 'PUT', body })).status).toBe(401);
  await ask('/products/201', { method: 'PUT', body, headers: await signIn() });
  const burger = { id: '201', price: 72.5, priceStructure: { priceInGroup: 50 }, isActive: true, unit: 'stk.' };
  expect(await productNamed('Burger')).toMatchObject(burger);
});

it('keeps groups in their product, in another form than they are written', async () => {
  const headers = await signIn();
  // Products are written as a list of ids with a record of extras beside it, and are stored as one
  // list of objects. The price of 12 moves into the object of 301.
  const group = { name: 'Drikke', appearance: 'amount', options: {}, productId: '201', subProductIds: ['301'] };
  const subProductData = { 301: { productPriceInGroup: 12, additionalDetails: {} } };
  await ask('/product-groups', { method: 'POST', body: { ...group, subProductData }, headers });
  const [stored] = (await productNamed('Burger')).groups;
  expect(stored).toMatchObject({ name: 'Drikke', products: [{ id_ref: '301', productPriceInGroup: 12 }] });

  // Product 201 now offers 301, so a group in 301 that offers 201 would close a ring: 201, 301,
  // 201.
  const circle = { ...group, productId: '301', subProductIds: ['201'] };
  expect((await ask('/product-groups', { method: 'POST', body: circle, headers })).status).toBe(400);
  // While the group in Burger still names 301, deleting 301 is a conflict. The same request
  // succeeds below, once the group is gone.
  expect((await ask('/products/301', { method: 'DELETE', headers })).status).toBe(409);
  expect((await ask(`/product-groups/${stored.id}`, { method: 'DELETE', headers })).status).toBe(200);
  expect((await productNamed('Burger')).groups).toEqual([]);
  expect((await ask('/products/301', { method: 'DELETE', headers })).status).toBe(200);
});

// The first condition names no configuration option that could be selected. The second asks for at
// least 3 pieces where at most 1 may be taken.
it.each([{ showIfConfigurationOptionSelected: {} }, { minQuantity: 3, maxQuantity: 1 }])(
  'refuses a group that no customer could begin or complete: %o',
  async (options) => {
    const body = { name: 'Drikke', appearance: 'checklist', options, productId: '201', subProductIds: ['302'] };
    expect((await ask('/product-groups', { method: 'POST', body, headers: await signIn() })).status).toBe(400);
    // A product that never had a group may lack the field, which counts as none here.
    expect((await productNamed('Burger')).groups ?? []).toEqual([]);
  },
);

it('says why it refuses what would take a choice from customers', async () => {
  const headers = await signIn();
  const write = (path: string, method: 'POST' | 'PUT', body: object) => ask(path, { method, body, headers });
  const buns = {
    name: 'Bolle',
    appearance: 'radiobuttons',
    options: {},
    productId: '900',
    subProductIds: ['302', '902'],
  };
  const { body: group } = await write('/product-groups', 'POST', buns);
  const told = async (answer: ReturnType<typeof ask>) => (await answer).body.friendlyMessage;
  // The whole sentence is compared, so it holds both the group's name and the appearances that
  // staff can pick instead.
  expect(await told(write(`/product-groups/${group.id}`, 'PUT', { ...buns, appearance: 'switches' }))).toBe(
    'Kunderne kan ikke vælge i “Bolle”, når den vises som “Switches”. Brug Amount, Checklist eller Radio buttons.',
  );
  await write(`/product-groups/${group.id}`, 'PUT', { ...buns, appearance: 'checklist' });
  // Only the opening is compared; what follows the colon is the reason.
  expect(await told(write('/products/900', 'PUT', { name: 'Burger', departmentId: 2 }))).toContain(
    'Varen kan ikke flyttes til den afdeling: ',
  );
  const filling = { name: 'Fyld', appearance: 'checklist', productId: '900' };
  // An object stands where a list belongs. The answer must name the field and show how an empty
  // list is written.
  const options = { options: [{ id: 0, name: 'Salat' }], defaultSelectedArray: {} };
  expect(await told(write('/product-configurations', 'POST', { ...filling, options }))).toBe(
    '“Fyld”: “defaultSelectedArray” skal være en liste. Tom skrives den [].',
  );
});

it('lets staff rename, copy and shorten what was stored with a fault, and make no other like it', async () => {
  const headers = await signIn();
  const write = async (path: string, method: 'POST' | 'PUT', body: object) =>
    (await ask(path, { method, body, headers })).status;
  const group = { name: 'Pølsebrød', ...unseen, productId: '800', subProductIds: ['302'] };
  // The new name comes with the same appearance and options as the stored group, so the fault is
  // an old one and the write passes.
  expect(await write('/product-groups/old', 'PUT', group)).toBe(200);
  expect(await write('/product-groups', 'POST', { ...group, name: 'Pølsebrød-COPY' })).toBe(200);
  // A copy may also go into another product, because its source is looked for in all products of
  // the tenant.
  expect(await write('/product-groups', 'POST', { ...group, productId: '902' })).toBe(200);
  // With other options the group no longer matches the stored one, so its fault counts as new.
  expect(await write('/product-groups', 'POST', { ...group, options: {} })).toBe(400);

  // Leaves Rød and Rosa, with Rød still the default.
  const options = { options: cookings.slice(0, 2), defaultSelected: 0 };
  const cooked = { name: 'Stegt', appearance: 'radiobuttons', productId: '800' };
  // Both requests send the same shortened list. What lets the second pass is that it says which
  // configuration it replaces.
  expect(await write('/product-configurations', 'POST', { ...cooked, options })).toBe(400);
  expect(
    await write('/product-configurations', 'POST', { ...cooked, options: { ...options, replaces: 'cooked' } }),
  ).toBe(200);
});

it('asks in the same order when another list takes the place of one', async () => {
  const headers = await signIn();
  const add = async (name: string, replaces?: string): Promise<string> => {
    const body = { name, appearance: 'checklist', options: { replaces }, productId: '201' };
    return (await ask('/product-configurations', { method: 'POST', body, headers })).body.id;
  };
  const remove = (id: string) => ask(`/product-configurations/${id}`, { method: 'DELETE', headers });
  // The list goes from Fyld, Tilberedning to Nyt fyld, Fyld, Tilberedning, and loses Fyld. Nyeste
  // fyld also names the deleted Fyld, yet it lands in front of Nyt fyld, since both go back to the
  // same one. Removing Nyt fyld leaves the two names expected.
  const filling = await add('Fyld');
  await add('Tilberedning');
  const second = await add('Nyt fyld', filling);
  await remove(filling);
  await add('Nyeste fyld', filling);
  await remove(second);
  const { configurations } = await productNamed('Burger');
  expect(configurations.map(({ name }: { name: string }) => name)).toEqual(['Nyeste fyld', 'Tilberedning']);
});

it('sells no menu without the dish that it is built around', async () => {
  const headers = await signIn();
  const add = async (path: string, body: object): Promise<string> =>
    (await ask(path, { method: 'POST', body, headers })).body.id;
  const remove = (id: string) => ask(`/product-groups/${id}`, { method: 'DELETE', headers });
  const productId = await add('/products', { name: 'Burgermenu', price: 0, departmentId: 2 });
  // The menu costs nothing itself, and its dish is the one preselected in a group shown as
  // “single”.
  const main = { appearance: 'single', options: { defaultSelected: '902' }, productId, subProductIds: ['902'] };
  const first = await add('/product-groups', main);
  const drinks = await add('/product-groups', { ...main, appearance: 'amount' });
  const change = (appearance: string) =>
    ask(`/product-groups/${first}`, { method: 'PUT', body: { ...main, appearance }, headers });
  const refusal = { status: 409, body: { friendlyMessage: expect.stringContaining('kan ikke sælges uden den') } };
  // Deleting the only “single” group and giving it another appearance come to the same loss, so
  // both are refused.
  expect([await remove(first), await change('amount')]).toMatchObject([refusal, refusal]);
  expect((await remove(drinks)).status).toBe(200);
  // With a second “single” group in place, the first may change its appearance and then be
  // deleted.
  await add('/product-groups', main);
  expect((await change('amount')).status).toBe(200);
  expect((await remove(first)).status).toBe(200);
});

// The first three fail a field's own rule. The last has the thirteen digits of an EAN, but its
// weighted sum is 53, which is no multiple of ten.
it.each([
  [{ name: '' }, 'InvalidDataError'],
  [{ name: { da: 'Burger' } }, 'InvalidDataError'],
  [{ price: -5 }, 'InvalidDataError'],
  [{ ean: '5701234020106' }, 'ProductInvalidEan'],
])('refuses %o', async (body, errorCode) => {
  // Bodies without a name are not refused for that, as the stored name fills in. Each case
  // therefore fails for its own field alone.
  const answer = await ask('/products/201', { method: 'PUT', body, headers: await signIn() });
  expect(answer).toMatchObject({ status: 400, body: { errorCode } });
});

it('takes empty lists: no picture, and no shop that lacks the product', async () => {
  const headers = await signIn();
  await ask('/assortment-rules', { method: 'PUT', body: { productId: '201', shopIds: ['shop-1001'] }, headers });
  expect(await productNamed('Burger')).toMatchObject({ assortmentRules: [{ shopId: 'shop-1001', tenantId: 6 }] });
  // An empty list clears what was stored, where a missing one would be refused.
  await ask('/assortment-rules', { method: 'PUT', body: { productId: '201', shopIds: [] }, headers });
  await ask('/products/201', { method: 'PATCH', body: { imageLinks: [] }, headers });
  // A list of something other than texts is refused, and the last check shows that the empty list
  // written before it stayed.
  const written = await ask('/products/201', { method: 'PATCH', body: { imageLinks: [{}] }, headers });
  expect(written.status).toBe(400);
  expect(await productNamed('Burger')).toMatchObject({ assortmentRules: [], imageLinks: [] });
});

const dot = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
);
/** A file as browsers send it. */
async function upload(name: string, data: Buffer | string) {
  const boundary = 'xxxx';
  // The type always says image/png, whatever the data is, so the refusal of the SVG below can't
  // come from the declared type or the file name. The empty line ends the part's headers.
  const head = `--${boundary}\r\ncontent-disposition: form-data; name="imageFiles"; filename="${name}"\r\ncontent-type: image/png\r\n\r\n`;
  // The parts are joined as bytes, because image data would be damaged on its way through a text.
  const body = Buffer.concat([Buffer.from(head), Buffer.from(data), Buffer.from(`\r\n--${boundary}--\r\n`)]);
  const headers = { ...(await signIn()), 'content-type': `multipart/form-data; boundary=${boundary}` };
  return ask('/cdn-images', { method: 'POST', body, headers });
}

it('shows an uploaded picture until it is deleted, and takes nothing that could run', async () => {
  expect((await upload('ond.png', '<svg xmlns="http://www.w3.org/2000/svg"/>')).status).toBe(415);
  const { body: uploaded } = await upload('sørøver burger.png', dot);
  expect(uploaded).toMatchObject([{ imageRatioString: '8T5' }]);
  const { fullPathThumb } = uploaded[0];
  // The answer holds lists within a list, so it is flattened before the paths are read.
  const list = async () =>
    (await ask('/cdn-images?path[]=8T5&thumbs=true', { headers: await signIn() })).body
      .flat()
      .map(({ FullPath }: { FullPath: string }) => FullPath);
  expect(await list()).toContain(fullPathThumb);
  // Deleting takes the last part of the path only, encoded because the uploaded name has a space
  // and letters outside ASCII.
  const name = encodeURIComponent(fullPathThumb.split('/').pop());
  await ask(`/cdn-images/${name}?path=8T5/&thumbs=true`, { method: 'DELETE', headers: await signIn() });
  expect(await list()).not.toContain(fullPathThumb);
});
