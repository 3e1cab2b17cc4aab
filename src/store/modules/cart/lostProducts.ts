/** What staff have switched off, stopped or changed since it came into the basket, or taken out of the shop. */
import { appconfig } from '@/config/appconfig';
import type { ProductCatalog, ProductNode } from '@/domain/catalog/productCatalog';
import { isForSale } from '@/domain/catalog/soldOut';
import { ProductSelection } from '@/domain/order/productSelection';
import type { ProductSelectionData } from '@/domain/records/selection';
import { deepClone } from '@/domain/values/values';
import { danishOr } from '@/services/i18n';
import type { CartState } from '../../contracts/cart';
import type { ActionContext, StoreGetters } from '../../core';
import type { BasketShop } from '../../shopView';
import { missingIn, soldOutSentence } from '../../soldOutSentence';
import { explain } from './explain';

type Context = ActionContext<CartState>;

interface Lost {
  line: ProductSelectionData;
  /** What of it is not sold any more. */
  out: ProductNode[];
}

/**
 * Dishes that can't be ordered as they were chosen leave the order, and the others stay. The basket still shows those of
 * which something is sold out. Returns what the customer has to read.
 */
function takeOutLost({ commit, getters }: Context, shopId?: string): string {
  const { orderEditMode, productCatalog: catalog, selections, soldOut } = getters;
  if (!catalog) return '';
  const lost = selections.flatMap((line): Lost | [] => {
    // An order that staff change may keep it.
    const out = orderEditMode ? [] : missingIn(catalog, line, shopId);
    return out.length || !canBeOrdered(getters, catalog, line) ? { line, out } : [];
  });
  if (!lost.length) return '';
  for (const { line } of lost) {
    commit('REMOVE_FROM_CART_BY_PRODUCT_SELECTION_ID', { productSelectionId: line.productSelectionId });
  }
  commit('SET_SOLD_OUT', [...soldOut, ...lost.flatMap(({ line, out }) => (out.length ? line : []))]);
  commit('CHECKOUT_RESET');
  return newsOf(lost, catalog, getters.getShopData);
}

/** Of an order that is about to be sent. Fails with a message when something had to leave it. */
export function dropLostDishes(context: Context): void {
  const news = takeOutLost(context, context.getters.getShopData.id);
  if (news) explain(context, 'ProductIsInactive', news);
}

/** Tells the customer, and whoever asks, whether something had to leave the basket. The shop may not be settled yet. */
export function removeLostProducts(context: Context): boolean {
  const friendlyMessage = takeOutLost(context);
  if (friendlyMessage) context.commit('ADD_GLOBAL_ERROR', { friendlyMessage });
  return Boolean(friendlyMessage);
}

/** Of dishes that the customer was about to choose. What has lost a part only is offered with another. */
export function tellOfGone({ commit, getters }: Context, lines: readonly ProductSelectionData[]): void {
  const { getShopData: shop, productCatalog: catalog } = getters;
  const gone = lines.filter(
    ({ productId }) => catalog && !isForSale(catalog.mapperWithDisabled.productMap[productId]!),
  );
  const lost = gone.map((line) => ({ line, out: missingIn(catalog!, line, shop.id) }));
  if (lost.length) commit('ADD_GLOBAL_ERROR', { friendlyMessage: newsOf(lost, catalog!, shop) });
}

function canBeOrdered(getters: StoreGetters, catalog: ProductCatalog, line: ProductSelectionData): boolean {
  const { agreedTerms, orderEditMode } = getters;
  const toOrderLines = ProductSelection.mapToOrderLinesGx(appconfig.tenantConfig.tenantId);
  try {
    const lines = toOrderLines(
      catalog,
      [line],
      { heatBoxes: false },
      { includeDisabledProducts: orderEditMode, ...agreedTerms },
    );
    // The test writes its warnings into the selection, so it gets a copy.
    const isComplete = () =>
      !ProductSelection.validate(catalog.getProduct(line, { includeDisabled: true }), deepClone(line));
    return lines.length > 0 && (orderEditMode || isComplete());
  } catch {
    return false;
  }
}

function newsOf(lost: Lost[], catalog: ProductCatalog, shop: BasketShop): string {
  const dishOf = ({ line }: Lost) => catalog.mapperWithDisabled.productMap[line.productId];
  const isGone = (one: Lost) => one.out.some(({ id }) => id === one.line.productId);
  const gone = [...new Set(lost.filter(isGone).flatMap((one) => dishOf(one) ?? []))];
  const others = lost.filter((one) => !isGone(one)).map((one) => newsOfDish(dishOf(one), one.out, shop));
  return [...(gone.length ? [`${soldOutSentence(gone, shop)}.`] : []), ...new Set(others)].join(' ');
}

/** It is sold itself, but not as it was chosen. */
function newsOfDish(dish: ProductNode | undefined, out: ProductNode[], shop: BasketShop): string {
  if (!dish) {
    return danishOr(
      'En ret kan ikke længere købes og er taget ud af din kurv.',
      'A dish can no longer be bought and has left your basket.',
    );
  }
  const { name } = dish;
  if (!out.length) {
    return danishOr(
      `${name} er blevet ændret og er taget ud af din kurv. Vælg retten igen, hvis du stadig vil have den.`,
      `${name} has changed and has left your basket. Please choose it again if you still want it.`,
    );
  }
  // The customer may read it in the basket or over the open dish, which has chosen something else already.
  const advice = danishOr(
    ' Retten kan stadig fås med noget andet.',
    ' You can still have the dish with something else.',
  );
  return `${name}: ${soldOutSentence(out, shop)}.${isForSale(dish) ? advice : ''}`;
}
