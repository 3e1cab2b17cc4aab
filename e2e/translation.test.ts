/**
 * Guests from abroad let the browser translate the page. It puts elements in the place of texts, and what the shop writes
 * into the old ones, or takes away with them, never shows.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { useApplication } from './application';
import { fillBasket, heading, next, payAtPickup, stepsOf } from './orderedAhead';
import { accept, addDish, button, changeQuantity, chooseShop, giveEmail, goToBasket, isOrdered } from './roads';
import { openMenu, pay, sendOrder, startOrder, takeAway, tellWho } from './roads';

const { open } = useApplication({ settings: { pointOfSaleDelay: 0 } });

/** Runs in the page, from its first text on: the words stay, to be found. It complains of each text that is lost. */
function translate(): void {
  // Swaps the text for a font element inside a font element with the same words, and then sets a
  // trap on the old text, which the shop may still hold. That text is out of the page, so nobody
  // sees what is written into it.
  function replace(text: Text): void {
    const { parentElement: parent, data } = text;
    // Blank texts stay until words are written into them. A text without a parent was already
    // replaced or removed. The check for font ends the loop: the observer also reports the
    // elements that are put in here, and without it their words would be wrapped again and again.
    if (!data.trim() || !parent || parent.closest('script, style, title, textarea, svg, font')) return;
    const translated = document.createElement('font');
    translated.appendChild(document.createElement('font')).textContent = data;
    text.replaceWith(translated);
    const complain = (what: string) => console.error(`${what}: "${data.trim()}" in ${parent.outerHTML}`);
    // These properties lie on this one text and hide those it inherits. A complaint comes only
    // while the replacement is still in the page: if the shop takes away the whole element around
    // it, nothing is left behind. The check waits for a microtask, because at the moment of asking
    // the removal hasn't happened yet.
    Object.defineProperties(text, {
      nodeValue: { set: (next) => translated.isConnected && complain(`Lost "${next}"`) },
      // Whoever asks for it wants to take the text away.
      parentNode: { get: () => void queueMicrotask(() => translated.isConnected && complain('Left behind')) },
    });
  }
  function replaceAll(root: Node): void {
    const walker = document.createTreeWalker(root, NodeFilter.SHOW_TEXT);
    // A walker's nextNode doesn't return the root, so a text that is itself the root is put in by
    // hand. The texts are gathered before the first is replaced, as a replaced one would leave the
    // walker standing outside the page.
    const texts = root instanceof Text ? [root] : [];
    while (walker.nextNode()) texts.push(walker.currentNode as Text);
    texts.forEach(replace);
  }
  new MutationObserver((changes) => {
    for (const { type, target, addedNodes } of changes) {
      (type === 'characterData' ? [target] : addedNodes).forEach(replaceAll);
    }
  }).observe(document, { childList: true, characterData: true, subtree: true });
}

async function openTranslated(path: string): Promise<Page> {
  const page = await open(path);
  // The script takes effect at the next load, hence the reload. It is sent to the page as source
  // text, so translate must not use anything from outside its own body.
  await page.addInitScript(translate);
  await page.reload();
  return page;
}

it('keeps every number and word of Demo right', async () => {
  const page = await openTranslated('/open/1/browser');
  await chooseShop(page, 'Harbour');
  await button(page, 'Eat here').click();
  await heading(page, 'Mains').waitFor();
  await button(page, /^Mild red curry$/).click();
  await button(page, /^Mild red curry$/).click();
  await page.getByRole('link', { name: 'Drinks' }).click();
  await heading(page, 'Drinks').waitFor();
  // The new heading alone would not show this: a translated old one could still stand beside it.
  expect(await heading(page, 'Mains').count()).toBe(0);
  await button(page, 'Add Cola').click();
  await page.getByRole('link', { name: 'Your order' }).click();
  await expect.poll(() => page.locator('.basket-line .amount').allInnerTexts()).toEqual(['Quantity\n2', 'Quantity\n1']);
  await button(page, 'Remove Cola').click();
  await button(page, /^Check out/).click();
  await pay(page, 'Betal');
  await heading(page, 'Thank you for your order').waitFor();
});

it('keeps every number and word of Brixo right', async () => {
  const page = await openTranslated('/open/6/browser');
  const dish = '10 Kyllingestykker';
  await startOrder(page, dish);
  const tiles = page.locator('.tile', { hasText: dish });
  // One piece is in the basket already, and two more make 3. The dish has two tiles, and the one
  // that wasn't pressed must follow.
  await changeQuantity(button(tiles.first(), `1 ${dish}`), button(tiles.first(), 'En mere'), 2);
  await expect.poll(() => tiles.locator('.add').allInnerTexts()).toEqual(['3', '3']);
  await addDish(page, 'Murermester Menu');
  const menu = page.getByRole('dialog');
  await button(menu, 'Stor').click();
  await menu.getByText('Vælg brød og fyld').click();
  await menu.getByLabel('Stegt spejlæg').check();
  await button(menu, 'LÆG I KURV').click();
  await goToBasket(page);
  await page.getByText('Stegt spejlæg (+10,-)').waitFor();
  await button(page, 'Næste').click();
  await giveEmail(page);
  await takeAway(page);
  await accept(page);
  await sendOrder(page);
  await pay(page, 'Betal');
  await isOrdered(page);
});

it('keeps every number and word of Vorlen right', async () => {
  const page = await openTranslated('/open/100/mobileBrowser');
  await openMenu(page, 'Vesterbro', 'Afhent i restaurant');
  await addDish(page, 'Frokosttallerken');
  const menu = page.getByRole('dialog');
  for (const [size, price] of [
    ['Stor', '129,00'],
    ['Mellem', '122,00'],
  ] as const) {
    await button(menu, size).click();
    // The same figure is written twice, so a price that went into the old text would be missed
    // here. 122 is 119 and a deposit of 3, and the basket later names 119 as the price of one.
    await expect.poll(() => menu.locator('.order-bar').innerText()).toContain(price);
  }
  await button(menu, 'LÆG I KURV').click();
  await goToBasket(page);
  await page.getByText('á 119,00').waitFor();
  await button(page, /Videre/).click();
  await tellWho(page, 'guest@example.com');
  await accept(page);
  await button(page, 'Til betaling').click();
  await pay(page, 'Betal');
  await page
    .getByText(/^Din mad/)
    .first()
    .waitFor();
});

it('keeps every number and word of Lundo right', async () => {
  const page = await openTranslated('/open/3/browser');
  await fillBasket(page, 'Ostefad');
  await button(page, 'Ret valg').click();
  await button(page, 'En mere').first().click();
  await button(page, 'Opdater kurv').click();
  await heading(page, '2 x Ostefad').waitFor();
  await next(page);
  for (const { title, answer } of stepsOf[3]!) {
    await heading(page, title).waitFor();
    await answer(page);
    await next(page);
  }
  await payAtPickup(page);
});
