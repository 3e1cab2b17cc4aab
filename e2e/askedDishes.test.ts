/** Whatever the back office can store of a dish's choices, customers can buy it on each template's screens. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import type { TenantId } from '@/config/tenants/tenantIds';
import type { ProductSelectionData } from '@/domain/records/selection';
import { askedDishes, offeredParts } from '@/domain/selections/askedDishes';
import { faultsOf } from '../server/api/productFaults';
import { seed } from '../server/seed';
import type { Dish } from '../server/seed/dish';
import { useApplication } from './application';
import { button, chooseShop, kiosk, openMenu } from './roads';
import { applicationOn } from './screens';

/**
 * `onlyAsked` rewrites the pages of each tenant in the seed, but only these four get the products
 * to go on them. A tenant that `screens` opens has to be in this list.
 */
const tenants = [1, 3, 6, 100] as const;
/**
 * Drops a dish as soon as one of its products has a fault for this tenant. Seed and tests both ask
 * this function, so what is looked for is what was put on the menu.
 */
const dishesOf = (tenantId: number) =>
  askedDishes
    .filter(({ place }) => place === 'dish' || tenantId !== 3)
    .filter(({ products }) => products.every((one) => !faultsOf(one, tenantId as TenantId).length));

/** The menus of these brands have nothing else. */
function onlyAsked(now: Date) {
  const data = seed(now);
  const products = tenants.flatMap((tenantId) => {
    const all = [...offeredParts, ...dishesOf(tenantId).flatMap((dish) => dish.products)];
    // Dishes may share parts. The Map keeps one entry for each id, the later one where two have
    // the same.
    const unique = new Map(all.map((one) => [one.id, one]));
    return [...unique.values()].map((one): Dish => ({ ...one, tenantId, seoOptimizedName: one.id }));
  });
  const categories = data.categories.map((page) => {
    const isBeside = (one: typeof page) => one.tenantId === page.tenantId && `${one.channels}` === `${page.channels}`;
    const pages = data.categories.filter(isBeside);
    // Deals the dishes out evenly over the pages beside each other. With 10 dishes and 3 pages,
    // indexes 0 to 3 give floor(index * 3 / 10) = 0, 4 to 6 give 1 and 7 to 9 give 2, so the pages
    // get 4, 3 and 3.
    const ids = dishesOf(page.tenantId)
      .map((dish) => dish.products[0].id)
      .filter((_, index, all) => Math.floor((index * pages.length) / all.length) === pages.indexOf(page));
    const rows = ids.map((id_ref) => ({ objType: 'GridBlockElement', template: 'T2c', items: [{ id_ref }] }));
    const list = [{ objType: 'ProductCatalogList', props: { products: ids } }];
    // A page keeps its kind of layout: rows of blocks with one dish each, or else a single list.
    const isInRows = page.elements?.some(({ objType }) => objType === 'GridBlockElement');
    return { ...page, fillWithProductsFromTags: [], configurationSteps: [], elements: isInRows ? rows : list };
  });
  return { ...data, products: [...data.products, ...products], categories };
}
const { open } = useApplication({ seed: onlyAsked });

const phones = { dialog: '[role=dialog] .order-bar', missing: '.missing .notice' };
/** Two brands have the same one: each buys every second dish. */
const wizard = {
  dialog: '.sizes .size:enabled, .wizard-bar [data-apm-span=next-step]',
  missing: '.missing .notice, .addition-not-selected .notice',
};
const desktop = { width: 1280, height: 900 };
/**
 * `half` picks dishes by even or odd index: of a list of 5, half 0 buys those at 0, 2 and 4, and
 * half 1 those at 1 and 3. Screens without it buy all dishes of their tenant.
 */
const screens = [
  {
    ...{ name: 'Brixo’s phone', tenantId: 6, channel: 'browser', ...phones },
    async start(page: Page) {
      await button(page, 'Bestil uden login').click();
      await chooseShop(page, 'Aarhus C');
    },
  },
  {
    ...{ name: 'Vorlen’s phone', tenantId: 100, channel: 'mobileBrowser', ...phones },
    start: (page: Page) => openMenu(page, 'Vesterbro', 'Spis i restaurant'),
  },
  {
    ...{ name: 'Vorlen’s kiosk', tenantId: 100, channel: 'kiosk', viewport: kiosk, ...wizard, half: 0 },
    start: (page: Page) => button(page, 'Spis her').click(),
  },
  {
    ...{ name: 'the demonstration shop', tenantId: 1, channel: 'browser', viewport: desktop, ...wizard, half: 1 },
    async start(page: Page) {
      await chooseShop(page, 'Harbour');
      await button(page, 'Eat here').click();
    },
  },
  {
    ...{ name: 'the page of a dish', tenantId: 3, channel: 'browser', viewport: desktop },
    ...{ dialog: '.product-details .sticky-price-footer .button', missing: '.footer-message' },
    start: (page: Page) => page.getByRole('heading').first().waitFor(),
  },
] as const;

/**
 * Presses on, and where the screen names something that is missing, takes one thing more of what the focus was led to.
 * Answers what went wrong. All of it happens in the page, since there are hundreds of dishes.
 */
async function buyAll(page: Page, ids: string[], { dialog, missing }: Record<'dialog' | 'missing', string>) {
  const running = await applicationOn(page);
  // The function runs in the browser and can't see this module's variables, so selectors and ids
  // go along as an argument.
  return running.evaluate(
    async ({ $router, $store }, { dialog, ids, missing }) => {
      const { dispatch, getters } = $store as unknown as {
        getters: { selections: ProductSelectionData[]; totalPrice: number };
        dispatch: (type: string) => Promise<unknown>;
      };
      const find = (selector: string) => document.querySelector<HTMLElement>(selector);
      // The digits right before a comma, as text: "45,00" gives "45". Without a price or an
      // element it is undefined, and the comparisons below are skipped.
      const priceIn = (selector: string) => /\d+(?=,)/.exec(find(selector)?.textContent ?? '')?.[0];
      const pause = () => new Promise((resolve) => setTimeout(resolve, 4));
      async function until(isTrue: () => unknown): Promise<void> {
        // Gives up without an error after 500 pauses of 4 ms or more, so callers have to look
        // again at what they waited for.
        for (let tries = 0; tries < 500 && !isTrue(); tries += 1) await pause();
      }

      async function begin(id: string): Promise<void> {
        const tile = `[data-product="${id}"] button`;
        if (isPage) {
          await $router.push(`/product/${id}`);
          // Until the heading has changed, the buttons may still be those of the dish before.
          await until(() => find('h1')?.textContent === id);
          return [...document.querySelectorAll<HTMLElement>('.product-side button')].at(-1)!.click();
        }
        // Walks through the categories until the tile turns up. A different first product shows
        // that the next page is drawn, even when the wanted dish isn't on it.
        const pages = [...document.querySelectorAll<HTMLElement>('nav a[href*="/category/"]')];
        for (const link of pages) {
          if (find(tile)) break;
          const before = find('[data-product]');
          link.click();
          await until(() => find(tile) ?? find('[data-product]') !== before);
        }
        await until(() => find(tile));
        find(tile)!.click();
      }

      function takeOneMore(box: Element): void {
        const count = (button: HTMLElement) =>
          Number(button.parentElement!.querySelector('output')?.textContent ?? button.textContent);
        // An unticked choice comes first, then the counter with the lowest number: of counters at
        // 2, 0 and 1, the one at 0 is raised. Calls in a row thus spread over the choices.
        const free = box.querySelector<HTMLElement>('input:enabled:not(:checked)');
        const [more] = [...box.querySelectorAll<HTMLElement>('.add, output + button')]
          .filter(({ ariaDisabled }) => !ariaDisabled)
          .sort((one, other) => count(one) - count(other));
        (free ?? more ?? box.querySelector<HTMLElement>('input:enabled'))?.click();
      }

      async function buy(id: string): Promise<string> {
        await begin(id);
        const tilePrice = priceIn(`[data-product="${id}"] :is(.tile-price b, .product-price)`);
        const bought = () => getters.selections.some(({ productId }) => productId === id);
        await until(() => bought() || find(dialog));
        let price = tilePrice;
        // On the page of a dish the button may stay after the purchase, so there the basket ends
        // the loop.
        for (let presses = 0; find(dialog) && !(bought() && isPage); presses += 1) {
          if (presses > 12) return `can’t be completed: ${find(missing)?.textContent}`;
          const place = location.href;
          price = priceIn(dialog) ?? price;
          // Compared only before the first press, while nothing has been added: a tile at 45 and a
          // button at 50 answer "45 became 50".
          if (!presses && tilePrice && price !== tilePrice) return `${tilePrice} became ${price}`;
          find(dialog)!.click();
          await until(() => find(missing) ?? (!find(dialog) || location.href !== place || isPage));
          await pause();
          if (!find(missing)) continue;
          await until(() => find('.terms-missing, .addition-not-selected, .product-details'));
          // The last resort is the section around the focused element, so a screen that names
          // something missing without moving the focus there is reported.
          const box =
            find('.addition-not-selected') ??
            find('.terms-missing')?.parentElement ??
            document.activeElement!.closest('section');
          if (!box) return `names without leading there: ${find(missing)!.textContent}`;
          takeOneMore(box);
          // What was just taken may cost extra, so the price read before it no longer counts. The
          // next round reads the button anew.
          price = undefined;
          await pause();
        }
        await until(bought);
        if (!bought()) return 'isn’t in the basket';
        // This works because the basket is emptied after each dish, which makes the total that of
        // this dish alone.
        if (price && Number(price) !== getters.totalPrice) return `${price} became ${getters.totalPrice}`;
        return (await dispatch('REMOVE_LOST_PRODUCTS')) ? 'was taken out of the basket' : '';
      }

      const isPage = dialog.startsWith('.product-details');
      const problems: string[] = [];
      for (const id of ids) {
        const problem = await buy(id);
        if (problem) problems.push(`${id}: ${problem}`);
        // The next one would meet the open dialog.
        if (!getters.selections.length) break;
        await dispatch('CART_EMPTY');
        if (!isPage) await until(() => !find('[role=dialog], .wizard'));
      }
      return problems;
    },
    { dialog, ids, missing },
  );
}

it.each(screens)('on $name', async ({ tenantId, channel, start, ...more }) => {
  const page = await open(`/open/${tenantId}/${channel}`, 'viewport' in more ? more.viewport : undefined);
  await start(page);
  if (tenantId !== 3) await page.locator('[data-product]').first().waitFor();
  const dishes = dishesOf(tenantId).filter((_, index) => !('half' in more) || index % 2 === more.half);
  const problems = await buyAll(
    page,
    dishes.map(({ products }) => products[0].id),
    more,
  );
  // The colon keeps an id from matching a longer one that begins with it.
  const titleOf = (problem: string) => dishes.find(({ products }) => problem.startsWith(`${products[0].id}:`))!.title;
  expect(problems.map((problem) => `${titleOf(problem)}: ${problem}`)).toEqual([]);
});
