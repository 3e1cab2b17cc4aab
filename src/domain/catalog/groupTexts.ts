import { formatPriceZero } from '@/domain/money/formatPrice';
import type { ReceiptDescriptionItem, ReceiptLine } from '@/domain/orderLines/receiptLine';
import type { Choice, GroupSelection, NestedSelection, ProductSelectionData } from '@/domain/records/selection';
import type { GroupNode, ProductCatalog, ProductNode } from './productCatalog';

export { getBaseAndDiscountPrice } from './productPrice';

/** Whether the product is a menu around one main product. */
export const hasSingleGroupProduct = (catalog: ProductCatalog, productId: string): boolean =>
  Boolean(catalog.getProduct(productId, true).groups?.some(({ appearance }) => appearance === 'single'));

interface VisitedGroup {
  /** The product that the group belongs to. */
  productId?: string;
  products?: { groups?: VisitedGroup[] }[];
}

/** Visits the groups of a product; of a menu those of its main product. */
export const mapGroupsDeep = <Group extends VisitedGroup>(
  catalog: ProductCatalog,
  item: { groups?: Group[] | null },
  visit: (group: Group) => void,
): void => {
  for (const group of item.groups ?? []) {
    if (!group.productId || !hasSingleGroupProduct(catalog, group.productId)) visit(group);
    else if (group.products?.length === 1) mapGroupsDeep(catalog, group.products[0] as { groups?: Group[] }, visit);
  }
};

interface ChosenItem {
  productId: string;
  quantity?: number;
}

const toItem = (choice: Choice): ChosenItem => (typeof choice === 'string' ? { productId: choice } : choice);

/** The product as the group offers it, which may be at a price of its own. */
const findOffered = ({ products }: GroupNode, productId: string | null | undefined): ProductNode | undefined =>
  products.find(({ id }) => id === productId);

/** What was chosen of a product, each list with the group that offers it. */
const pairWithGroups = (product: ProductNode, entries: GroupSelection[] = []): [ChosenItem[], GroupNode][] =>
  entries.flatMap(({ selectedProducts }) => {
    const items = (selectedProducts ?? []).map(toItem);
    const group = product.groups?.find((one) => items.some(({ productId }) => findOffered(one, productId)));
    return group ? [[items, group]] : [];
  });

/** Of a menu, only the main product's groups with free units count. */
const pairInMainProducts = (menu: ProductNode, { groups }: ProductSelectionData): [ChosenItem[], GroupNode][] =>
  (menu.groups ?? [])
    .filter(({ appearance }) => appearance === 'single')
    .flatMap(({ id, products: [main] }) => {
      const chosen = groups?.find(({ groupId }) => groupId === id)?.selectedProducts[0] as NestedSelection | undefined;
      const entries = chosen?.groups?.filter(({ groupId }) => {
        const group = main?.groups?.find((one) => one.id === groupId);
        return (group?.options?.freeQuantity ?? 0) > 0;
      });
      return main ? pairWithGroups(main, entries) : [];
    });

/**
 * Shows in a basket line which units of a group are free and what the others cost. The given line stays as it is.
 * `perSingleGroup` is meant for menus.
 */
export const describeFreeQuantityGroups = (
  catalog: ProductCatalog,
  selection: ProductSelectionData,
  receiptLine: ReceiptLine,
  excludedWords: string[] = ['fravalgt'],
  perSingleGroup = false,
): ReceiptLine => {
  if (!receiptLine.description) return receiptLine;
  const product = catalog.getProduct(selection, true);
  const pairs = perSingleGroup ? pairInMainProducts(product, selection) : pairWithGroups(product, selection.groups);
  const description = receiptLine.description.map((entry) => ({ ...entry }));
  for (const [items, group] of pairs) describeItems(catalog, items, group, description, excludedWords);
  return { ...receiptLine, description };
};

const describeItems = (
  catalog: ProductCatalog,
  items: ChosenItem[],
  group: GroupNode,
  description: ReceiptDescriptionItem[],
  excludedWords: string[],
): void => {
  let free = group.options?.freeQuantity;
  for (const { productId, quantity } of items) {
    const product = findOffered(group, productId) ?? catalog.getProduct(productId, true);
    const paid = quantity === undefined ? undefined : quantity - (free ?? 0);
    const price = describeExtraPrice(group, product, paid);
    const entry = description.find(
      ({ text }) => text.includes(product.name) && !excludedWords.some((word) => text.includes(word)),
    );
    if (price && entry) {
      entry.text =
        free === undefined
          ? `${entry.text} ${price}`
          : describeUnits(entry.text, product.name, { quantity, paid, price });
    }
    if (free && quantity !== undefined) free -= Math.min(free, quantity);
  }
};

const describeUnits = (
  text: string,
  name: string,
  { quantity, paid = 0, price }: { quantity?: number; paid?: number; price: string },
): string => {
  if (quantity === undefined || quantity === paid) return paid > 0 ? `${text} ${price}` : text;
  if (!text.includes('x')) return `${text} (inkluderet)${paid > 0 ? ` ${price}` : ''}`;
  return `${name} (inkluderet)${paid > 0 ? `\n${paid} x ${name} ${price}` : ''}`;
};

/** What an item costs above the group's default product, and what the point of sale adds to it. */
const describeExtraPrice = (group: GroupNode, product: ProductNode, paid: number | undefined): string => {
  const included = findOffered(group, group.options?.defaultSelected)?.getPriceInGroup() ?? 0;
  const extra = (product.getPriceInGroup() ?? 0) - included;
  const rules = product.foreignIds?.['onlinePosRules'] as { cart?: { name: string; inclPrice?: number }[] } | undefined;
  const rule = rules?.cart?.find?.(({ inclPrice }) => inclPrice);
  return (
    (extra > 0 ? `(+${formatPriceZero((paid ?? 1) * extra)})` : '') +
    (rule ? `\n+${formatPriceZero(rule.inclPrice!)} (${rule.name})` : '')
  );
};
