/** What staff have switched off or changed since it came into the basket. */
import { appconfig } from '@/config/appconfig';
import type { ProductCatalog, ProductNode } from '@/domain/catalog/productCatalog';
import { isForSale } from '@/domain/catalog/soldOut';
import { ProductSelection } from '@/domain/order/productSelection';
import type { ProductSelectionData } from '@/domain/records/selection';
import { listSwitchedOff } from '@/domain/selections/switchedOff';
import { deepClone } from '@/domain/values/values';
import { danishOr } from '@/services/i18n';
import type { CartState } from '../../contracts/cart';
import type { ActionContext, StoreGetters } from '../../core';
import { soldOutSentence } from '../../soldOutSentence';
import { explain } from './explain';

type Context = ActionContext<CartState>;

/**
 * Dishes that can't be ordered as they were chosen leave the order, and the others stay. The basket still shows those of
 * which something is sold out. Returns what the customer has to read.
 */
function takeOutLost({ commit, getters }: Context): string {
  const { orderEditMode, productCatalog: catalog, selections, soldOut } = getters;
  if (!catalog) return '';
  const lost = selections.flatMap((line) => {
    // An order that staff change may keep it.
    const out = orderEditMode ? [] : listSwitchedOff(catalog, [line]);
    return out.length || !canBeOrdered(getters, catalog, line) ? { line, out } : [];
  });
  if (!lost.length) return '';
  for (const { line } of lost) {
    commit('REMOVE_FROM_CART_BY_PRODUCT_SELECTION_ID', { productSelectionId: line.productSelectionId });
  }
  commit('SET_SOLD_OUT', [...soldOut, ...lost.flatMap(({ line, out }) => (out.length ? line : []))]);
  commit('CHECKOUT_RESET');
  return [...new Set(lost.map(({ line, out }) => newsOf(catalog, line, out)))].join(' ');
}

/** Fails with a message when something had to leave the order. */
export function dropLostDishes(context: Context): void {
  const news = takeOutLost(context);
  if (news) explain(context, 'ProductIsInactive', news);
}

/** Tells the customer, and whoever asks, whether something had to leave the order. */
export function removeLostProducts(context: Context): boolean {
  const friendlyMessage = takeOutLost(context);
  if (friendlyMessage) context.commit('ADD_GLOBAL_ERROR', { friendlyMessage });
  return Boolean(friendlyMessage);
}

function canBeOrdered(getters: StoreGetters, catalog: ProductCatalog, line: ProductSelectionData): boolean {
  const { agreedTerms, orderEditMode } = getters;
  const toOrderLines = ProductSelection.mapToOrderLinesGx(appconfig.tenantConfig.tenantId);
  try {
    const lines = toOrderLines(catalog, [line], false, { includeDisabledProducts: orderEditMode, ...agreedTerms });
    // The test writes its warnings into the selection, so it gets a copy.
    const isComplete = () => !ProductSelection.validate(catalog.getProduct(line, true), deepClone(line));
    return lines.length > 0 && (orderEditMode || isComplete());
  } catch {
    return false;
  }
}

function newsOf(catalog: ProductCatalog, { productId }: ProductSelectionData, out: ProductNode[]): string {
  const dish = catalog.mapperWithDisabled.productMap[productId];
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
  if (out.includes(dish)) return `${soldOutSentence([dish])}.`;
  const advice = danishOr(' Vælg noget andet i kurven.', ' You can choose something else in the basket.');
  return `${name}: ${soldOutSentence(out)}.${isForSale(dish) ? advice : ''}`;
}
