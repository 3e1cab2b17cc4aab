/** Nobody is bound to a price that they haven't read. */
import { toOere } from '@/domain/money/amounts';
import { formatPrice } from '@/domain/money/formatPrice';
import { danishOr, i18n } from '@/services/i18n';
import { priceRuleService } from '@/services/priceRuleService';
import { getProductCatalogData } from '@/services/productCatalogData';
import type { CartState } from '../../contracts/cart';
import type { ActionContext } from '../../core';
import { isExplained } from '../../errorTexts';
import { explain } from './explain';
import { dropLostDishes } from './lostProducts';

type Context = ActionContext<CartState>;

/** What the last message has named, in øre. Should the page reckon otherwise, the customer has read it all the same. */
let told: number | undefined;

/**
 * The shop's dishes and prices as they are now. Fails with a message when a dish had to leave the order: that happens
 * before any screen is drawn anew, since none could show it. So it does when a dish is no longer warm.
 */
async function renewPrices(context: Context): Promise<void> {
  const [catalog, rules] = await Promise.all([getProductCatalogData(), priceRuleService.findAll()]);
  const wanted = warmDishes(context);
  context.commit('REFRESH_PRODUCT_CATALOG', catalog);
  context.commit('SET_PRICE_RULES', rules.data);
  dropLostDishes(context);
  const warm = warmDishes(context);
  tellOfCold(
    context,
    wanted.filter((id) => !warm.includes(id)),
  );
}

/** What the customer gets warm as long as the menu has it so, by the ids of the dishes. */
const warmDishes = ({ getters: { agreedTerms, mustBeHeated, orderMgrObject, selections } }: Context): string[] =>
  mustBeHeated
    ? selections
        .filter((one) => !agreedTerms?.isPromised(one) && orderMgrObject!.hasHeatableProduct([one]))
        .map(({ productId }) => productId)
    : [];

/** Who sends the order again takes them cold. */
function tellOfCold(context: Context, cold: string[]): void {
  if (!cold.length) return;
  const { productMap } = context.getters.productCatalog!.mapperWithDisabled;
  const dishes = new Intl.ListFormat('da').format(new Set(cold.map((id) => productMap[id]!.name)));
  explain(
    context,
    'ProductCannotBeHeatedError',
    i18n.t('shopComponents.defaultGlobalTemplate.shoppingCart_steps.shoppingCartStepCheckoutInit.noLongerWarm', {
      dishes,
    }),
  );
}

/** As `renewPrices`, but without an answer the page goes on with what it has. */
export const tryToRenewPrices = (context: Context): Promise<void> =>
  renewPrices(context).catch((reason: unknown) => {
    if (isExplained(reason)) throw reason;
  });

/** Before an order binds: nothing of it is other than the customer has read. Returns what it costs. */
export async function agreeOnNews(context: Context): Promise<number> {
  const { getters } = context;
  const read = getters.totalPriceWithReturnableItems;
  await renewPrices(context);
  const asked = getters.totalPriceWithReturnableItems;
  agreeOnPrice(context, { read, asked });
  return asked;
}

/**
 * Fails with a message when the order costs more than the customer has read; who sends it again has agreed. `reason` is a
 * sentence that tells why, if we know.
 */
export function agreeOnPrice(
  context: Context,
  { read, asked }: { read: number; asked: number },
  reason = danishOr('Prisen er ændret, siden du begyndte.', 'The price has changed since you began.'),
): void {
  const total = toOere(asked);
  const hasAgreed = total <= toOere(read) || total === told;
  told = hasAgreed ? undefined : total;
  if (hasAgreed) return;
  const price = formatPrice(asked);
  explain(context, 'PriceHasChanged', `${reason} ${danishOr(`Ny pris: ${price}`, `New price: ${price}`)}`);
}
