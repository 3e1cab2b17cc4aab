/** What stands beside a choice about its price. A control takes one of these as its rule. */
import { appconfig } from '@/config/appconfig';
import type { GroupNode, ProductNode } from '@/domain/catalog/productCatalog';
import { priceOfChoice, surchargeOfChoice } from '@/domain/catalog/productPrice';
import { Generations } from '@/domain/orderLines/generations';

/** Nothing for a choice that needs no price. */
export type ChoicePriceText = (product: ProductNode, group: GroupNode) => string;

type Format = (amount: number) => string;

const generation = () => Generations.getGenerationByTenant(appconfig.tenantId);
const plus = (amount: number, format: Format): string => (amount > 0 ? `+${format(amount)}` : '');

/** For one choice among several: what it costs more than the one that the group gives without being asked. */
export const surchargeIn =
  (format: Format): ChoicePriceText =>
  (product, group) =>
    plus(surchargeOfChoice(product, group, generation()), format);

/** For what is added to a dish: "+6,-". */
export const additionIn =
  (format: Format): ChoicePriceText =>
  (product, group) =>
    plus(priceOfChoice(product, group, generation()), format);

/** For what is counted: the price of one unit, also when it is free. Some groups name the unit. */
export const unitPriceIn =
  (format: Format): ChoicePriceText =>
  (product, group) =>
    [format(priceOfChoice(product, group, generation())), group.options.customPriceLabel].filter(Boolean).join(' ');
