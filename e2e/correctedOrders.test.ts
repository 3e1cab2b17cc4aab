/** Staff correct an order that stands: the customer goes on paying what was agreed, and the shop knows what is paid. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import type { ProductSelectionData } from '@/domain/records/selection';
import { uid } from '../server/seed/dish';
import { useApplication } from './application';
import { goToLastQuestions, heading, payAtPickup } from './orderedAhead';
import { button, changeDish, loseAnswer, ordersAt, pay, staffAt } from './roads';
import type { OrderAtShop } from './roads';
import { expireSignIn, openOffice, signIn } from './staff';

const { open, mayFail } = useApplication();

type Order = OrderAtShop & { id: number; extId: string };
/**
 * Takes the last of the orders under this e-mail address, so it needs at least one: an empty list
 * would give undefined in spite of the cast.
 */
const newestAt = async (page: Page, shop: string): Promise<Order> =>
  (await ordersAt(page, shop, 'mette@example.com')).at(-1) as Order;

/**
 * Orders and pays as a customer does, and reads the order from the shop after the thanks have
 * appeared. The page is handed back too, because the tests use it for later requests to the shop.
 */
async function orderPaid(tenant: number, shop: string): Promise<{ page: Page; order: Order }> {
  const page = await goToLastQuestions(open, tenant);
  await page.getByLabel('Jeg giver samtykke').check();
  await button(page, 'Betal nu').click();
  await page.waitForURL('**/stand-in/payment/**');
  await pay(page, 'Betal');
  await heading(page, 'Tak for din bestilling').waitFor();
  return { page, order: await newestAt(page, shop) };
}

const edit = (office: Page) => button(office, 'Rediger').first().click();
/** "Rediger" stands above the order, and beside each of its boxes. */
const editCustomer = (office: Page) => office.getByRole('button', { name: 'Rediger', exact: true }).nth(1).click();
/**
 * Stops with the dialog still open, so that a test can read what it says about the price before it
 * calls confirm.
 */
async function save(office: Page): Promise<void> {
  await button(office, 'Gem ændringer').click();
  await office.getByRole('textbox', { name: 'Angiv dit navn' }).fill('Søren');
}
const confirm = (office: Page) => button(office.getByRole('dialog'), 'Ok').click();

it.each([
  ['Marvik', 2, '1651'],
  ['Lundo', 3, '1303'],
  ['Kestrup', 5, '501'],
])(
  '%s: a paid order keeps its price, and only what is added has that of today',
  async (_brand, tenantId, shopNumber) => {
    const shop = `${tenantId}_${shopNumber}`;
    const { page, order } = await orderPaid(tenantId, shop);
    // The dish gets dearer after it was paid. The first correction touches just the telephone
    // number and must not bring in the new price.
    await changeDish(page, shop, 'Ostefad', { price: 300 });

    const office = await openOffice(open, `orders/${order.extId}`, { tenantId, shopNumber });
    await edit(office);
    await editCustomer(office);
    await office.getByLabel('Telefon').fill('87654321');
    await save(office);
    // Read without waiting, which is enough because save returns once it has filled in the name
    // that is asked for after the press.
    expect(await office.getByText('Prisen ændres').count()).toBe(0);
    await confirm(office);
    await office.locator('.order-card').getByText('87 65 43 21').waitFor();
    // The lines are compared along with the total, so a correction that priced them anew and
    // happened to reach the same sum would still be noticed.
    const { receiptLines, totalAmountCents } = order;
    expect(await newestAt(page, shop)).toMatchObject({
      receiptLines,
      totalAmountCents,
      aggregatePaymentStatus: 'paid',
    });

    await edit(office);
    await button(office, 'Rediger varer').click();
    await button(office, 'En mere').click();
    await save(office);
    // The first dish stays at the agreed 229 and the added one costs today's 300: 229 + 300 = 529,
    // which is 52,900 in cents below.
    await office.getByText('Prisen ændres: før 229,-, nu 529,-. Forskellen afregnes i butikken.').waitFor();
    await confirm(office);
    await office.locator('.order-card').waitFor();
    expect(await newestAt(page, shop)).toMatchObject({ totalAmountCents: 52_900 });
  },
);

it('keeps the change while staff sign in anew, and knows that neither price of an order was paid', async () => {
  const { order } = await orderPaid(5, '5_501');
  const office = await openOffice(open, `orders/${order.extId}`, { tenantId: 5, shopNumber: '501' });
  // Ends before the change is confirmed, which leaves room to give a reason or to let the sign-in
  // expire first.
  const addOne = async () => {
    await edit(office);
    await button(office, 'Rediger varer').click();
    await button(office, 'En mere').click();
    await save(office);
  };
  await addOne();
  await office.getByLabel('Beskriv årsagen').last().fill('Flere gæster');
  // Expires between filling in the dialog and confirming it, so that it is the saving itself that
  // meets the lost sign-in.
  await expireSignIn(office);
  await confirm(office);
  await office.getByText('Du er blevet logget ud').waitFor();
  await button(office, 'Log ind').click();
  await signIn(office, '501');
  // Neither the dish, the name nor the reason is entered again: the change must have outlasted the
  // sign-in, and the reason is looked for in the order afterwards.
  await button(office, 'Gem ændringer').click();
  await confirm(office);
  await office.locator('.order-details', { hasText: 'Flere gæster' }).waitFor();
  await button(office, 'Følgeseddel').click();
  // The \1 demands the same amount twice. One dish of 229 was paid and a second was added at the
  // same price, so 229 is left to collect and 229 has been paid.
  await office.getByText(/opkræv (\d+,00) kr\. Kunden har betalt \1 kr\./).waitFor();
  await office.goBack();

  // A second addition starts from a total of 458 and ends at 687, while 229 was paid. Neither sum
  // is what the customer gave, so the dialog refers to the history.
  await addOne();
  await office.getByText('Se i historikken, hvad kunden har betalt.').waitFor();
  mayFail(/\b401\b|errorObject/);
});

/**
 * Places an unpaid order with the staff's sign-in, past the customer's pages. It carries a name
 * and a telephone number but no e-mail address, by which newestAt searches, so the tests go on
 * with the extId of the answer. Without options it goes to Lundo's shop and asks for no heating.
 */
async function orderByTelephone(
  page: Page,
  productSelections: Partial<ProductSelectionData>[],
  { shop = '3_1303', orderOptions = {} } = {},
): Promise<Order> {
  const { api, headers } = await staffAt(page, shop);
  const data = {
    ...{ isAdmin: true, isPrepaid: false, pickupDate: '2027-01-29', pickupTime: '12:00', productSelections },
    ...{ customerDetails: { name: 'Mette', telephone: '12345678' }, orderOptions },
  };
  return (await (await page.request.post(`${api}/orders`, { headers, data })).json()) as Order;
}

it.each([
  ['Marvik', 2, '1651', 'Receptionsfad'],
  ['Kestrup', 5, '501', 'Andebryst med kirsebær'],
])(
  '%s: what was ordered warm is corrected as such, although it is sold cold and in menus only by now',
  async (...at) => {
    const [, tenantId, shopNumber, dish] = at;
    const shop = `${tenantId}_${shopNumber}`;
    const page = await open(`/open/${tenantId}/browser`);
    const { api, headers } = await staffAt(page, shop);
    const { products } = (await (await page.request.get(`${api}/product-catalog`, { headers })).json()) as {
      products: { id: string; name: string; price: number }[];
    };
    // The prices are read before any dish is changed, so they are the agreed ones. The order of
    // the two names matters: the warm dish comes first here, in the order placed below and in the
    // basket, where the buttons are found by first().
    const [warm, cold] = [dish, 'Ostefad'].map((wanted) => products.find(({ name }) => name === wanted)!);
    // A product's id serves as the id of its selection as well, which is unique because each dish
    // is ordered once.
    const selections = [warm, cold].map((one) => ({ productSelectionId: one!.id, productId: one!.id, quantity: 1 }));
    const { extId } = await orderByTelephone(page, selections, { shop, orderOptions: { mustBeHeated: true } });

    // In kroner, like the prices of the catalogue; read divides the order's cents by 100 to match.
    const deposit = 200;
    const read = async () => {
      const order = (await (await page.request.get(`${api}/orders/${extId}`, { headers })).json()) as Order;
      return [order.orderOptions, order.totalAmountCents / 100];
    };
    const office = await openOffice(open, `orders/${extId}`, { tenantId, shopNumber });
    await edit(office);
    await editCustomer(office);
    // The page knows the old menu.
    await changeDish(page, shop, dish, { heatable: false, canBeInRootOfProductSelection: false });
    await office.getByLabel('Telefon').fill('87654321');
    await save(office);
    expect(await office.getByText('Prisen ændres').count()).toBe(0);
    await confirm(office);
    await office.locator('.order-card').getByText('87 65 43 21').waitFor();
    // What was agreed is both dishes and one deposit, and a new telephone number must leave it at
    // that, although the menu has changed since.
    const agreed = warm!.price + cold!.price + deposit;
    expect(await read()).toEqual([{ mustBeHeated: true }, agreed]);

    await edit(office);
    await button(office, 'Rediger varer').click();
    await button(office, 'En mere').first().click();
    await save(office);
    await confirm(office);
    await office.locator('.order-card').waitFor();
    // One more warm dish adds its price and no second deposit: the deposit belongs to the order,
    // not to the portion.
    expect(await read()).toEqual([{ mustBeHeated: true }, agreed + warm!.price]);

    await edit(office);
    await button(office, 'Rediger varer').click();
    await office.getByText('Depositum for termokasser').waitFor();
    // Removes both portions of the warm dish at once. Nothing warm is left, so the heating and its
    // deposit must go too, and the price of the cold dish remains.
    await button(office, /Fjern/).first().click();
    await save(office);
    await confirm(office);
    await office.locator('.order-card').waitFor();
    expect(await read()).toEqual([{ mustBeHeated: false }, cold!.price]);
  },
);

it('Lundo: staff promise warm what the shop sells cold, without a deposit, until somebody chooses cold', async () => {
  const page = await open('/open/3/browser');
  // Done before the order is placed, so the shop already sells the dish cold when staff promise it
  // warm.
  await changeDish(page, '3_1303', 'Bagt laks med citron', { heatable: false });
  const selections = [{ productSelectionId: 'a', productId: uid(205), quantity: 2 }];
  const { extId, totalAmountCents } = await orderByTelephone(page, selections, {
    orderOptions: { mustBeHeated: true },
  });
  const { api, headers } = await staffAt(page, '3_1303');
  const read = async () => {
    const order = (await (await page.request.get(`${api}/orders/${extId}`, { headers })).json()) as Order;
    // The total is given as a share of the first one, so no price has to be known here.
    return [order.orderOptions, order.totalAmountCents / totalAmountCents];
  };

  const office = await openOffice(open, `orders/${extId}`, { tenantId: 3, shopNumber: '1303' });
  await edit(office);
  await editCustomer(office);
  await office.getByLabel('Telefon').fill('87654321');
  await save(office);
  await confirm(office);
  await office.locator('.order-card').getByText('87 65 43 21').waitFor();
  expect(await read()).toEqual([{ mustBeHeated: true }, 1]);

  // Two portions become three and then four, hence 1.5 and 2. A deposit would spoil these shares:
  // at 100 a portion, 200 added to the first total would give 500 / 400 = 1.25 instead of 1.5.
  for (const times of [1.5, 2]) {
    await edit(office);
    await button(office, 'Rediger varer').click();
    await button(office, 'En mere').click();
    expect(await office.getByText('Depositum').count()).toBe(0);
    await save(office);
    await confirm(office);
    await office.locator('.order-card').waitFor();
    expect(await read()).toEqual([{ mustBeHeated: true }, times]);
  }

  await edit(office);
  await button(office, 'Rediger varer').click();
  // Choosing cold ends the promise, but the share stays at 2, since there was no deposit to give
  // back.
  await office.getByLabel('Jeg vil have maden varm').uncheck();
  await save(office);
  await confirm(office);
  await office.locator('.order-card').waitFor();
  expect(await read()).toEqual([{ mustBeHeated: false }, 2]);
});

it('Lundo: staff turn an older order cold once the shop heats none of its dishes', async () => {
  const page = await open('/open/3/browser');
  const { api, headers } = await staffAt(page, '3_1303');
  const read = async <T>(path: string) => (await (await page.request.get(`${api}/${path}`, { headers })).json()) as T;
  const { data } = await read<{ data: (Order & { pickupDate: string; status: string })[] }>('orders?$limit=500');
  // Looks for a confirmed order that is to be heated and lies ahead. Dates are compared as text,
  // and a bare '2027-01-29' sorts before '2027-01-29T10:00', so today's orders do not count. If
  // none fits, taking undefined apart throws and the test fails here.
  const { extId, productSelections, totalAmountCents } = data.find(
    ({ orderOptions, pickupDate, status }) =>
      'mustBeHeated' in orderOptions &&
      orderOptions.mustBeHeated &&
      pickupDate > new Date().toISOString() &&
      status === 'confirmed',
  )!;
  const { products } = await read<{ products: { id: string; name: string }[] }>('product-catalog');
  // Every dish of the order loses its heating, so none is left that would by itself be a reason to
  // offer the choice.
  for (const { productId } of productSelections as ProductSelectionData[]) {
    await changeDish(page, '3_1303', products.find(({ id }) => id === productId)!.name, { heatable: false });
  }

  const office = await openOffice(open, `orders/${extId}`, { tenantId: 3, shopNumber: '1303' });
  await edit(office);
  await button(office, 'Rediger varer').click();
  // The box must still be there although no dish can be heated any more, or staff could not
  // withdraw the promise.
  await office.getByLabel('Jeg vil have maden varm').uncheck();
  await save(office);
  await confirm(office);
  await office.locator('.order-card').first().waitFor();
  // In cents, unlike the 200 kroner above. This order was agreed with a deposit, so turning it
  // cold lowers the total by exactly that.
  const deposit = 20_000;
  expect(await read(`orders/${extId}`)).toMatchObject({
    orderOptions: { mustBeHeated: false },
    totalAmountCents: totalAmountCents - deposit,
  });
});

it('takes out of an order what staff take out, and not what the menu has lost', async () => {
  const page = await open('/open/3/browser');
  const { api, headers } = await staffAt(page, '3_1303');
  // The type promises a first element alone, so cake is a plain string while the others need an
  // exclamation mark where they are used.
  const [cake, filling, extras, greeting, tart] = [731, 7311, 7312, 7313, 722].map(uid) as [string, ...string[]];
  const { extId } = await orderByTelephone(page, [
    {
      ...{ productSelectionId: 'a', productId: cake, quantity: 1 },
      groups: [
        { groupId: filling!, selectedProducts: [uid(4731)] },
        { groupId: extras!, selectedProducts: [uid(4734), uid(4735)] },
      ],
      configurations: [{ configurationId: greeting!, selectedValue: 'Tillykke, Alma' }],
    },
    { productSelectionId: 'b', productId: tart!, quantity: 6 },
  ]);
  const read = async () => (await (await page.request.get(`${api}/orders/${extId}`, { headers })).json()) as Order;
  // Kept from before the menu changes, as the measure for the receipt after the correction.
  const ordered = await read();
  await changeDish(page, '3_1303', 'Jordbær', { isActive: false });
  // The menu loses a whole group, the greeting and one extra product, and the strawberries above
  // are merely made inactive. The order contains something of each, so every kind of loss is met
  // in one correction.
  for (const lost of [`product-groups/${extras}`, `product-configurations/${greeting}`, `products/${uid(4735)}`]) {
    expect((await page.request.delete(`${api}/${lost}`, { headers })).ok()).toBe(true);
  }

  const office = await openOffice(open, `orders/${extId}`, { tenantId: 3, shopNumber: '1303' });
  const openCake = () => button(office, 'Ret valg').first().click();
  await edit(office);
  await button(office, 'Rediger varer').click();
  await openCake();
  await office.getByText(`Du retter ordre ${ordered.orderNumber}`).waitFor();
  // A choice that is no longer sold must still be ticked when the dish is opened, or updating the
  // basket would drop it.
  await expect.poll(() => office.getByLabel('Jordbær').isChecked()).toBe(true);
  // Opens and stores the cake without touching it. Had a lost choice been left out on the way, the
  // order would count as changed and the message below would not come.
  await button(office, 'Opdater kurv').click();
  await button(office, 'Gem ændringer').click();
  await office.getByText('Der er ikke ændret noget i ordren.').waitFor();
  await button(office.getByRole('dialog'), 'Luk').click();

  await openCake();
  await button(office, 'En mere').first().click();
  await button(office, 'Opdater kurv').click();
  await save(office);
  await confirm(office);
  await office.locator('.order-card').first().waitFor();
  const namesOf = ({ receiptLines }: Order) => receiptLines.map(({ name }) => name);
  const corrected = await read();
  // Compares names and not amounts, because one more cake changes the sums but must not lose or
  // add a line.
  expect(namesOf(corrected)).toEqual(namesOf(ordered));
  // The greeting and the filling may sit in nested parts of a line, so the lines are searched as
  // text; the pattern also wants the greeting first.
  expect(JSON.stringify(corrected.receiptLines)).toMatch(/Tillykke, Alma.*Fyld - Jordbær/);

  await edit(office);
  await button(office, 'Rediger varer').click();
  await openCake();
  // Now staff take a choice out themselves, and this time it must go: the receipt keeps the cake
  // and the tartlets, in the order they were placed.
  await office.getByLabel('Til resten af dagen').uncheck();
  await button(office, 'Opdater kurv').click();
  await save(office);
  await confirm(office);
  await office.locator('.order-card').first().waitFor();
  expect(namesOf(await read())).toEqual(['Lagkage med hilsen', 'Tarteletter med høns i asparges']);
});

it('leaves empty what an order by telephone lacks, and asks for no address twice', async () => {
  const page = await open('/open/3/browser');
  const { api, headers } = await staffAt(page, '3_1303');
  const { products } = (await (await page.request.get(`${api}/product-catalog`, { headers })).json()) as {
    products: { id: string; name: string }[];
  };
  const productId = products.find(({ name }) => name === 'Ostefad')!.id;
  // This order has no e-mail address, and staff must be able to save a new name without being made
  // to supply one.
  const { extId } = await orderByTelephone(page, [{ productSelectionId: 'a', productId, quantity: 1 }]);

  const office = await openOffice(open, `orders/${extId}`, { tenantId: 3, shopNumber: '1303' });
  await edit(office);
  await editCustomer(office);
  await office.getByLabel('Navn').fill('Mette Madsen');
  await save(office);
  // The change arrives, and its answer is lost.
  await office.route(`**/api/orders/${extId}`, async (route) => {
    // Reading the order has to work as usual, so requests other than the change are passed on.
    if (route.request().method() !== 'PATCH') return route.fallback();
    // Sends the change to the server and then aborts towards the page: it is stored, but the page
    // sees a network error.
    await route.fetch();
    return route.abort();
  });
  await confirm(office);
  await office.getByText('Vi fik ikke svar').waitFor();
  // The route still stands, so a second PATCH would lose its answer as well. The page has to learn
  // from another request that the new name has already arrived.
  await confirm(office);
  await office.locator('.order-card').getByText('Mette Madsen').waitFor();
  mayFail(/ERR_FAILED|Network Error/);
});

it('tells the shop, its papers and the invoice that the customer has got the money back', async () => {
  const { page, order } = await orderPaid(3, '3_1303');
  const { api, headers } = await staffAt(page, '3_1303');
  // Refunds with the staff's sign-in, outside the office page, which is opened afterwards and so
  // reads the refunded order.
  const refund = await page.request.patch(`${api}/order-refund/${order.extId}`, { headers, data: {} });
  expect(refund.ok()).toBe(true);

  const office = await openOffice(open, `orders/${order.extId}`, { tenantId: 3, shopNumber: '1303' });
  await office.getByText('Refunderet: kunden har fået pengene tilbage').waitFor();
  // Taken while the order is on the screen, because the next press leaves it for the delivery
  // note. The link is then opened on the customer's page.
  const invoice = await office.getByRole('link', { name: 'faktura' }).getAttribute('href');
  await button(office, 'Følgeseddel').click();
  await office.locator('.delivery-note').getByText('Refunderet: udlever kun mod betaling').waitFor();
  await page.goto(new URL(invoice!, page.url()).href);
  await page.getByText('er betalt tilbage').waitFor();
});

it('says that there was no answer, and orders once, also after the page was loaded again', async () => {
  const page = await goToLastQuestions(open, 2);
  // Gathers the orders the page posts, and is counted at the end, after the second attempt.
  const posted = await loseAnswer(page, '**/api/orders');
  const order = async () => {
    await page.getByLabel('Jeg giver samtykke').check();
    await button(page, 'Betal ved afhentning').click();
    await page.getByLabel('Jeg har læst og accepterer').check();
    await button(page, 'Fortsæt').click();
  };
  // Counted beforehand, so that orders already standing under this address do no harm.
  const count = (await ordersAt(page, '2_1651', 'mette@example.com')).length;
  await order();
  await page.getByText('Vi fik ikke svar, så din ordre er måske nået frem.').waitFor();
  // Loading the page again discards what it held in memory, so whatever ties the second attempt to
  // the first must have been stored elsewhere.
  await page.reload();
  await payAtPickup(page);
  // Two posts and one more order than before: the second post must be recognised as the order that
  // had already arrived.
  expect([posted.length, (await ordersAt(page, '2_1651', 'mette@example.com')).length]).toEqual([2, count + 1]);
  mayFail(/ERR_FAILED|Network Error/);
});
