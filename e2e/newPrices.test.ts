/** Staff raise a price while a customer is about to order: nobody is bound to one that they haven't read. */
import type { Page } from 'playwright-core';
import { it } from 'vitest';
import { useApplication } from './application';
import { goToLastQuestions, heading } from './orderedAhead';
import { accept, addDish, button, changeDish, chooseShop, giveEmail, goToBasket, kiosk, openMenu } from './roads';
import { startOrder, takeAway, tellWho } from './roads';

const { open, mayFail } = useApplication();

/**
 * The test calls these in the order start, send, sendAgain, end, and raises the price between the
 * first two. A start that already sent the order would leave nothing to be surprised by.
 */
interface Road {
  brand: string;
  /** By its tenant and number. */
  shop: string;
  dish: string;
  /** To the button that sends the order. */
  start: () => Promise<Page>;
  send: (page: Page) => Promise<unknown>;
  /** Where some of it need not be done once more. */
  sendAgain?: (page: Page) => Promise<unknown>;
  /** Where the order costs what was agreed. */
  end: (page: Page) => Promise<unknown>;
}

/** Each order meets another one. */
let price = 900;

const toPayment = (page: Page) => button(page, 'Til betaling').click();
/**
 * The price is put into the text when this is called, not when the rows are built. Called after
 * the raise, it looks for 901,00 in the first row and 902,00 in the second.
 */
const atProvider = (page: Page) => page.getByText(`${price},00`).waitFor();
const confirm = (page: Page) => button(page, 'Fortsæt').click();
/**
 * Both consents are given in the first send. After the message they still hold, so that sending
 * again takes no more than the confirmation.
 */
const ahead = (brand: string, tenant: number, shop: string): Road => ({
  brand: `${brand}, paid at pickup`,
  shop,
  dish: 'Ostefad',
  start: () => goToLastQuestions(open, tenant),
  async send(page) {
    await page.getByLabel('Jeg giver samtykke').check();
    await button(page, 'Betal ved afhentning').click();
    await page.getByLabel('Jeg har læst og accepterer').check();
    await confirm(page);
  },
  sendAgain: confirm,
  end: (page) => heading(page, 'Tak for din bestilling').waitFor(),
});

const roads: Road[] = [
  ahead('Marvik', 2, '2_1651'),
  ahead('Lundo', 3, '3_1303'),
  ahead('Kestrup', 5, '5_501'),
  {
    ...ahead('Marvik', 2, '2_1651'),
    brand: 'Marvik, paid at once',
    // Replaces the send of the spread road, and with it the second consent and the confirmation,
    // which belong to paying at pickup.
    async send(page) {
      await page.getByLabel('Jeg giver samtykke').check();
      await button(page, 'Betal nu').click();
    },
    // Without its own sendAgain this road would inherit the confirm button of the one it is spread
    // from.
    sendAgain: (page) => button(page, 'Betal nu').click(),
    end: atProvider,
  },
  {
    brand: 'Brixo',
    shop: '6_1001',
    dish: 'Softice',
    async start() {
      const page = await open('/open/6/browser');
      await startOrder(page, 'Softice');
      await goToBasket(page);
      await button(page, 'Næste').click();
      await giveEmail(page);
      await takeAway(page);
      await accept(page);
      return page;
    },
    send: toPayment,
    end: atProvider,
  },
  {
    brand: 'Vorlen on a phone',
    shop: '100_11397',
    dish: 'Sprød kylling',
    async start() {
      const page = await open('/open/100/mobileBrowser');
      await openMenu(page, 'Vesterbro', 'Afhent i restaurant');
      await addDish(page, 'Sprød kylling');
      await goToBasket(page);
      await button(page, /Videre/).click();
      await tellWho(page, 'price@example.com');
      await page.getByLabel('Tidspunkt').selectOption('Hurtigst muligt');
      await accept(page);
      return page;
    },
    send: toPayment,
    end: atProvider,
  },
  {
    brand: 'Vorlen’s kiosk',
    shop: '100_11397',
    dish: 'Chilidip',
    // The kiosk asks for neither name nor terms on this road, so the button for the payment is in
    // reach as soon as a dish is in the basket.
    async start() {
      const page = await open('/open/100/kiosk', kiosk);
      await button(page, 'Tag med').click();
      await page.getByRole('link', { name: 'Dip' }).click();
      await button(page, 'Chilidip').click();
      return page;
    },
    send: toPayment,
    end: (page) => page.getByText('Terminalen er klar til betaling').waitFor(),
  },
  {
    brand: 'Demo',
    shop: '1_1',
    dish: 'Cola',
    async start() {
      const page = await open('/open/1/browser', { width: 1280, height: 900 });
      await chooseShop(page, 'Harbour');
      await button(page, 'Take away').click();
      await page.getByRole('navigation').getByRole('link', { name: 'Drinks' }).click();
      await button(page, 'Cola').first().click();
      return page;
    },
    send: (page) => button(page, 'Check out').click(),
    end: atProvider,
  },
];

it.each(roads)('$brand: reads the new price and says yes again', async (road) => {
  // A road without sendAgain repeats its whole send, which suits those where that is a single
  // button.
  const { shop, dish, start, send, sendAgain = send, end } = road;
  const page = await start();
  // The count goes on from row to row, 901, 902 and so forth, so a price left by an earlier row
  // cannot pass for the new one. It also has to rise before the change is sent and before end
  // looks for it.
  price += 1;
  // The customer's page is at its last button by now and still shows the old price; changing it
  // any earlier would let them read the new one in passing.
  await changeDish(page, shop, dish, { price });
  await send(page);
  // One pattern serves the Danish shops and the English one; in the first row it finds "Ny pris:
  // 901,-".
  const message = page.getByRole('dialog').filter({ hasText: new RegExp(`(Ny pris|New price): ${price},-`) });
  await button(message, /Luk|Close/).click();
  // Closing the message is not enough: the new price must also stand on the page before the
  // customer agrees to it. It is written 901,00 or 901,- depending on the shop, and copies that
  // are hidden don't count.
  await page
    .getByText(new RegExp(`^${price},(00|-)`))
    .filter({ visible: true })
    .first()
    .waitFor();
  await sendAgain(page);
  await end(page);
  mayFail(/PriceHasChanged/);
});
