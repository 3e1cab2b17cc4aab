/** What the page of a dish asks of its groups and configurations, in words and in locks. */
import type { ProductNode } from '@/domain/catalog/productCatalog';
import { boundsOf, isNeeded, termOf } from '@/domain/catalog/questions';
import type { ProductConfiguration, ProductGroupOptions, ProductGroupRecord } from '@/domain/records/catalog';
import type { ConfigurationSelection, GroupSelection, ProductSelectionData } from '@/domain/records/selection';
import {
  boundPerQuantity,
  extractQuantityFromProductSelection,
  findGroupSelection,
  getGroupSum,
} from '@/domain/selections/choices';
import type { GroupQuestion } from '@/domain/selections/choices';
import { translateUnit } from '@/services/utils/catalog';

type FormatPrice = (amount: number) => string;

const position = (options: Record<string, unknown> | undefined): number =>
  parseInt(String(options?.['position'] ?? 0), 10) || 0;

/** The groups in the order in which the customer meets them. */
export const shownGroups = ({ groups = [] }: ProductSelectionData): GroupSelection[] =>
  groups
    .filter(({ options }) => options?.['isHidden'] !== true)
    .sort((one, other) => position(one.options) - position(other.options));

/** Without those that the dish has lost since it was chosen. */
export function shownConfigurations(
  { configurations: records = [] }: Pick<ProductNode, 'configurations'>,
  { configurations = [] }: ProductSelectionData,
): ConfigurationSelection[] {
  const recordOf = ({ configurationId }: ConfigurationSelection) => records.find(({ id }) => id === configurationId);
  const place = (entry: ConfigurationSelection) => position(recordOf(entry)?.options);
  return configurations.filter(recordOf).sort((one, other) => place(one) - place(other));
}

export const hasRequiredGroup = ({ groups }: Pick<ProductNode, 'groups'>): boolean => (groups ?? []).some(isNeeded);

/** Whether there is enough to name a price: of a dish with required groups, something has to be chosen. */
export function isReady(
  product: Pick<ProductNode, 'groups' | 'configurations'>,
  selection: ProductSelectionData,
): boolean {
  if (!hasRequiredGroup(product)) return true;
  const { groups = [] } = selection;
  // A greeting may be left out.
  const asked = (product.configurations ?? []).filter(({ options }) => Array.isArray(options?.options));
  const configurations = (selection.configurations ?? []).filter((entry) =>
    asked.some(({ id }) => id === entry.configurationId),
  );
  const isChosen = groups.some(({ selectedProducts }) => selectedProducts.some(Boolean));
  const isConfigured = configurations.some(({ selectedValue }) => selectedValue != null);
  if (!groups.length) return !configurations.length || isConfigured;
  if (!configurations.length) return isChosen || groups.every(({ options }) => options?.['isHidden'] === true);
  return isChosen && isConfigured;
}

export interface Lock {
  kind: 'mandatory-group' | 'optional-group';
  isLocked: boolean;
}

/**
 * Step by step: a required group opens when those before it have what they need, the others when all required ones
 * have. The first required group is always open.
 */
export function locksOf(selection: ProductSelectionData): Map<string, Lock> {
  const groups = shownGroups(selection);
  const isRequired = (group: GroupSelection) => boundsOf(group).minQuantity != null;
  const required = groups.filter(isRequired);
  const lacks = ({ warningObject }: GroupSelection) => warningObject?.type === 'invalidMinQuantity';
  return new Map(
    groups
      .filter((group) => group !== required[0])
      .map((group) => [
        group.groupId,
        isRequired(group)
          ? { kind: 'mandatory-group', isLocked: required.slice(0, required.indexOf(group)).some(lacks) }
          : { kind: 'optional-group', isLocked: required.some(lacks) },
      ]),
  );
}

const words = (...parts: (string | number | false | null | undefined)[]): string =>
  parts.filter((part) => part !== false && part !== undefined && part !== null && part !== '').join(' ');

const groupPriceWords = (price: unknown, unit: string | undefined, formatPrice: FormatPrice) =>
  Boolean(price) && words('- pr.', unit, formatPrice(Number(price)));

/** What follows a group's name in its heading. */
export function groupTerms(
  { options }: Pick<ProductGroupRecord, 'options'>,
  product: Pick<ProductNode, 'unit'>,
  formatPrice: FormatPrice,
): string {
  const { minQuantity: least, maxQuantity } = boundsOf({ options });
  const isOpenEnded = (least ?? -1) >= 0 && maxQuantity == null && termOf('minQuantity', { options }) === 'minQuantity';
  return words(
    isOpenEnded && `- vælg minimum ${least} stk`,
    groupPriceWords(options['groupPrice'], unitOf(options, product), formatPrice),
  );
}

export function configurationTerms(
  { options }: Pick<ProductConfiguration, 'options'>,
  { unit }: Pick<ProductNode, 'unit'>,
  formatPrice: FormatPrice,
): string {
  const { minQuantity: least, maxQuantity = 0 } = boundsOf({ options });
  const isExact = maxQuantity >= 1 && termOf('maxQuantity', { options }) === 'exactly';
  return words(
    isExact && `- vælg ${maxQuantity === 1 ? 'én' : maxQuantity} slags`,
    !isExact && maxQuantity > 1 && !least && `- vælg op til ${maxQuantity} slags`,
    groupPriceWords(options['groupPrice'], unit, formatPrice),
  );
}

const unitOf = (options: ProductGroupOptions, { unit }: Pick<ProductNode, 'unit'>): string =>
  String(options['priceUnit'] ?? unit ?? '');

/** How far the customer has come: "Vælg 14 / 20 kuverter". */
export function countLine(group: GroupSelection, product: Pick<ProductNode, 'unit'>, quantity: number): string {
  const options = group.options ?? {};
  const needed = (boundsOf(group).minQuantity ?? 0) * (quantity || 1);
  const chosen = extractQuantityFromProductSelection({ groups: [group] } as ProductSelectionData);
  return words('Vælg', chosen, '/', needed, translateUnit(unitOf(options, product), needed));
}

/** There are fewer guests by now than main courses: "Du har valgt 12, men skal bruge 10". */
export function excessText({ group, product, productSelection }: GroupQuestion): string | undefined {
  const selectedGroup = findGroupSelection(productSelection, group.id);
  if (selectedGroup?.warningObject?.type !== 'invalidMaxQuantity') return undefined;
  const { maxQuantity } = group.options;
  const most = boundPerQuantity(maxQuantity, group, productSelection);
  const chosen = getGroupSum({ product, selectedGroup, group });
  const need = termOf('maxQuantity', group) === 'exactly' ? 'skal bruge' : 'kan højst vælge';
  return `Du har valgt ${chosen}, men ${need} ${most}`;
}

/** The dishes of a group in the order that it gives some of them by name. */
export function sortedSubProducts<Product extends { name: string }>(
  products: readonly Product[],
  positions: Readonly<Record<string, number>> | undefined,
): readonly Product[] {
  const place = ({ name }: Product) => positions?.[name] || Infinity;
  return positions
    ? [...products].sort((one, other) => (place(one) === place(other) ? 0 : place(one) - place(other)))
    : products;
}

/** "+ 28 kr pr. kuvert"; nothing for what costs nothing. */
export function additionalPrice({ price, unit, options }: Pick<ProductNode, 'price' | 'unit' | 'options'>): string {
  const amount = options?.['priceLabel'] || price;
  return amount ? words('+', String(amount), 'kr pr.', unit) : '';
}
