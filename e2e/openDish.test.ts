/** A dish is open beside the basket, and the customer wants to pay, or goes elsewhere: the kitchen makes what they chose. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seriousFindings, useApplication } from './application';
import { button, changeDish, chooseShop, kiosk, pay } from './roads';

const { open, mayFail } = useApplication();

const choice = (page: Page, name: string) => page.locator('.wizard label', { hasText: name });
const lineOf = (page: Page, dish: string) => page.locator('.basket-line', { hasText: dish });
const category = (page: Page, name: string) => page.getByRole('link', { name }).first();
/** Of the first amount: "95,00" or "95,-". */
const amountIn = (text: string) => parseFloat(/\d+,(\d|-)+/.exec(text)![0].replace(',', '.'));
/** On the button that leads to the payment. */
const total = async (page: Page) => amountIn(await page.locator('.order-total').innerText());

/**
 * What differs between the screens stands here, so that one test can walk through them all.
 */
interface Shop {
  address: string;
  screen: { width: number; height: number };
  enter: (page: Page) => Promise<void>;
  /** Has no choices. */
  drink: [category: string, name: string];
  dish: [category: string, name: string];
  words: Record<'back' | 'edit' | 'leftOut' | 'pay' | 'stay' | 'take' | 'without', string>;
  /** From the payment back to the basket. */
  giveUp: (page: Page) => Promise<unknown>;
}

/**
 * Lacks address, screen, enter and giveUp, which the rows below add. Using satisfies checks what
 * is there without demanding the rest, and still makes pairs of the two dishes instead of loose
 * lists.
 */
const vorlen = {
  drink: ['Drikkevarer', 'Filterkaffe'],
  dish: ['Burgere', 'Torsk i sprød dej'],
  words: {
    back: 'Tilbage',
    edit: 'Rediger',
    leftOut: 'Remoulade (fravalgt)',
    pay: 'Til betaling',
    stay: 'Vælg færdig',
    take: 'Ja, tag den med',
    without: 'Nej, fortsæt uden',
  },
} satisfies Partial<Shop>;
/**
 * Its kiosk and its desktop are entered and left in the same way, so they differ in address and
 * screen alone.
 */
const demo = {
  async enter(page) {
    await chooseShop(page, 'Harbour');
    await button(page, 'Eat here').click();
  },
  drink: ['Drinks', 'Cola'],
  dish: ['Mains', 'Chicken burger'],
  words: {
    back: 'Back',
    edit: 'Edit',
    leftOut: 'Remoulade (left out)',
    pay: 'Check out',
    stay: 'Keep choosing',
    take: 'Yes, add it',
    without: 'No, go on without it',
  },
  giveUp: (page) => pay(page, 'Afbryd'),
} satisfies Partial<Shop>;

const shops: Record<string, Shop> = {
  'Vorlen’s kiosk': {
    ...vorlen,
    address: '/open/100/kiosk',
    screen: kiosk,
    enter: (page) => button(page, 'Tag med').click(),
    // The terminal must be ready before going back, or the step back could start from the page
    // before it.
    async giveUp(page) {
      await page.getByText('Terminalen er klar til betaling').waitFor();
      await page.goBack();
    },
  },
  'Vorlen’s desktop': {
    ...vorlen,
    words: { ...vorlen.words, pay: 'Til kassen' },
    address: '/open/100/desktopBrowser',
    screen: { width: 1440, height: 900 },
    async enter(page) {
      await category(page, 'Bestil').click();
      await chooseShop(page, 'Vesterbro');
      await button(page, 'Afhent i restaurant').click();
    },
    async giveUp(page) {
      await page.getByLabel('Navn').waitFor();
      await page.goBack();
    },
  },
  'Demo’s kiosk': { ...demo, address: '/open/1/kiosk', screen: { width: 1080, height: 1920 } },
  'Demo’s desktop': { ...demo, address: '/open/1/browser', screen: { width: 1280, height: 800 } },
};

// The dish is first looked at and left out, then taken along, then edited. In between, the
// customer gives up the payment and finds the basket again, which shows what was really put in it.
it.each(Object.entries(shops))('takes what was changed along to the payment, at %s', async (_where, shop) => {
  const { dish, drink, words } = shop;
  const page = await open(shop.address, shop.screen);
  await shop.enter(page);
  await category(page, drink[0]).click();
  await button(page, drink[1]).first().click();
  await lineOf(page, drink[1]).waitFor();

  // One that was never in the basket, and only looked at.
  const toPayment = () => button(page, words.pay).dblclick({ delay: 50 });
  /** Answers what the dish costs more, as the question has it. */
  async function look(answer: string): Promise<number> {
    // Opens the dish without adding it and heads for the payment, which must raise a question
    // about it. The given answer decides whether the dish goes along, and the price is read before
    // answering, because the question is gone afterwards.
    await category(page, dish[0]).click();
    await button(page, dish[1]).first().click();
    await choice(page, 'Remoulade').waitFor();
    await toPayment();
    const question = page.getByRole('dialog', { name: dish[1] });
    await question.waitFor();
    expect(await seriousFindings(page)).toEqual([]);
    const price = amountIn(await question.innerText());
    await button(question, answer).click();
    return price;
  }
  await look(words.without);
  await shop.giveUp(page);
  // The drink proves that the basket has been drawn. Without it, a count of zero for the dish
  // could just mean that nothing is there yet.
  await lineOf(page, drink[1]).waitFor();
  expect(await lineOf(page, dish[1]).count()).toBe(0);
  // Spreading a shop copies the reference to its dish, so comparing the pairs tells which brand is
  // being tested. Demo's customer lands on a page from which the menu has to be opened again.
  if (dish === demo.dish) await page.getByText('Back to the menu').click();
  // Has to be read before the dish is opened again, since a dish that is taken along counts in the
  // sum even before it is finished.
  const before = await total(page);
  const price = await look(words.take);
  // Vorlen's dish still asks about extras, so saying yes doesn't lead to the payment at once. The
  // answer is remembered: after "Nej tak" the next press goes through without the question.
  if (dish === vorlen.dish) {
    await page.getByText('Vælg venligst ekstra tilvalg').waitFor();
    // Whoever has said yes is not asked once more.
    await toPayment();
    await choice(page, 'Nej tak').click();
    // What is taken along is in the sum, too.
    expect(await total(page)).toBe(before + price);
    await toPayment();
  }
  await shop.giveUp(page);
  await lineOf(page, dish[1]).waitFor();
  expect(await total(page)).toBe(before + price);

  await button(lineOf(page, dish[1]), words.edit).click();
  // The remoulade comes with the dish, so this click takes it off; the line should say so in the
  // end.
  await choice(page, 'Remoulade').click();
  // A link, the browser's own back button and the one in the wizard reach the page by different
  // routes, and each has to stop at the question while a change is unsaved.
  const waysOut = [
    () => category(page, drink[0]).dblclick({ delay: 50 }),
    () => page.goBack(),
    () => button(page.locator('.wizard-bar'), words.back).click(),
  ];
  // Taken while the dish is being edited. The browser's back button changes the address before
  // anyone is asked, so staying also means that it must be put back.
  const address = page.url();
  for (const goAway of waysOut) {
    await goAway();
    const question = page.getByRole('dialog');
    await question.waitFor();
    expect(await seriousFindings(page)).toEqual([]);
    await button(question, words.stay).click();
    // The question has to be gone before the next way out is tried, or its successor could be
    // mistaken for it.
    await question.waitFor({ state: 'detached' });
    await page.waitForURL(address);
    // Staying must keep the change too, not just the page: the box is still unticked.
    expect(await choice(page, 'Remoulade').getByRole('checkbox').isChecked()).toBe(false);
  }
  // No question is expected this time. The dish was in the basket already, and the change simply
  // goes along to the payment.
  await toPayment();
  await shop.giveUp(page);
  await lineOf(page, dish[1]).getByText(words.leftOut).waitFor();
});

it('shows a guest who wants to pay what a new menu still asks, and asks nobody who has left', async () => {
  const page = await open('/open/100/kiosk', kiosk);
  await button(page, 'Tag med').click();
  await category(page, 'Dip').click();
  await button(page, 'Chilidip').click();
  await category(page, 'Menuer').click();
  await button(page, 'Frokosttallerken').click();
  // The two clicks of a hasty guest go to one button; the second must not answer or skip what the
  // first has brought up.
  const toPayment = () => button(page, 'Til betaling').dblclick({ delay: 50 });
  const notice = page.getByText('Vælg retten færdig først');
  await toPayment();
  await button(page, vorlen.words.take).click();
  await notice.waitFor();
  // The guest said yes a moment ago, so from here on a press leads to what is still open and asks
  // nothing more.
  await toPayment();
  await button(page, /Stor menu/i).click();
  await choice(page, 'Nej tak').click();
  // The notice belongs to the step that was just answered and goes with it. The next press brings
  // it up again, at the drinks.
  expect(await notice.count()).toBe(0);
  await toPayment();
  await notice.waitFor();
  await choice(page, 'Cola').click();
  expect(await notice.count()).toBe(0);
  // Extras are offered on a later step; nobody has to see them.
  await toPayment();
  await page.getByText('Terminalen er klar til betaling').waitFor();
  await page.goBack();

  // Whoever has just chosen another drink need not see the drinks again.
  await button(lineOf(page, 'Cola'), 'Rediger').click();
  await button(page, /Stor menu/i).click();
  await button(page, 'Næste').click();
  await choice(page, 'Hyldeblomst').click();
  // The guest steps back from the drinks after choosing one. The payment has to go through from
  // this earlier step, as the choice counts wherever they stand.
  await button(page, 'Tilbage').click();
  await choice(page, 'Nej tak').waitFor();
  await toPayment();
  await page.getByText('Terminalen er klar til betaling').waitFor();
  await page.goBack();

  await button(lineOf(page, 'Hyldeblomst'), 'Rediger').click();
  await button(page, /Mellem menu/i).click();
  // In another size it may come with another drink.
  await toPayment();
  // The drink was chosen for a large menu. After the change to medium the guest is led to the
  // drinks and not to the terminal.
  await page.getByRole('heading', { name: 'Vælg din drik' }).waitFor();
  await category(page, 'Dip').click();
  await page.getByRole('dialog').waitFor();
  // The question is left unanswered. After 75 seconds on the page's clock the kiosk must be back
  // at its start, and the question must have gone with the guest.
  await page.clock.runFor(75_000);
  await button(page, 'Spis her').waitFor();
  expect(await page.getByRole('dialog').count()).toBe(0);
});

it('asks whether a dish is wanted with the bread that took the place of one that is sold out', async () => {
  const page = await open('/open/100/kiosk', kiosk);
  await button(page, 'Tag med').click();
  await category(page, 'Dip').click();
  await button(page, 'Chilidip').click();
  await category(page, 'Burgere').click();
  await button(page, 'Sprød kylling').first().click();
  await choice(page, 'Glutenfri').click();
  await choice(page, 'Nej tak').click();
  await button(page, 'Læg i kurv').click();
  await lineOf(page, 'Glutenfri').waitFor();
  // The bread is withdrawn while the dish lies in the basket, so the basket learns of it on the
  // way to the payment.
  await changeDish(page, '100_11397', 'Glutenfri', { isActive: false });
  const toPayment = () => button(page, 'Til betaling').dblclick({ delay: 50 });
  await toPayment();
  await button(page.getByRole('dialog', { name: /Glutenfri/ }), 'Luk').click();
  // Read after the message about the bread, because the price in the question below is what the
  // dish adds to the basket as it stands now.
  const before = await total(page);

  await button(page, /^Vælg igen/).click();
  // The brioche is ticked although nobody picked it. That is why the next press must ask, instead
  // of selling a bread the guest may not have noticed.
  expect(await choice(page, 'Brioche').getByRole('radio').isChecked()).toBe(true);
  await toPayment();
  const question = page.getByRole('dialog', { name: 'Sprød kylling' });
  const price = amountIn(await question.innerText());
  await button(question, vorlen.words.take).click();
  await page.getByText('Terminalen er klar til betaling').waitFor();
  await page.goBack();
  await lineOf(page, 'Brioche').waitFor();
  // What the question named is exactly what the sum has grown by, and the line now says brioche.
  expect(await total(page)).toBe(before + price);
  mayFail(/400|ProductIsInactive/);
});
