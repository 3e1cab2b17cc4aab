import { formatPriceZero } from '@/domain/money/formatPrice';
import type { ReceiptDescriptionItem, ReceiptLine } from '@/domain/orderLines/receiptLine';
import type { Choice, GroupSelection, NestedSelection, ProductSelectionData } from '@/domain/records/selection';
import { Generations } from '@/domain/orderLines/generations';
import type { GroupNode, ProductCatalog, ProductNode } from './productCatalog';
import { isAlwaysFree, priceOfChoice, surchargeOfChoice } from './productPrice';

export { getBaseAndDiscountPrice } from './productPrice';

/** For callers outside: whether the product is a menu around one main product. */
export const hasSingleGroupProduct = (catalog: ProductCatalog, productId: string): boolean =>
  Boolean(
    catalog.getProduct(productId, { includeDisabled: true }).groups?.some(({ appearance }) => appearance === 'single'),
  );

interface VisitedGroup {
  /** The product that the group belongs to. */
  productId?: string;
  products?: { groups?: VisitedGroup[] }[];
}

/** For callers outside: visits the groups of a product; of a menu those of its main product. */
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
  const product = catalog.getProduct(selection, { includeDisabled: true });
  const pairs = perSingleGroup ? pairInMainProducts(product, selection) : pairWithGroups(product, selection.groups);
  const description = receiptLine.description.map((entry) => ({ ...entry }));
  for (const [items, group] of pairs) describeItems(items, group, description, excludedWords);
  return { ...receiptLine, description };
};

const describeItems = (
  items: ChosenItem[],
  group: GroupNode,
  description: ReceiptDescriptionItem[],
  excludedWords: string[],
): void => {
  // As they are charged: the first choices are free, however many units each of them has.
  const { freeQuantity = 0 } = group.options ?? {};
  const described = new Set<ReceiptDescriptionItem>();
  items.forEach(({ productId, quantity = 1 }, index) => {
    const product = findOffered(group, productId);
    const entry = description.find(
      (one) =>
        one.productId === productId && !described.has(one) && !excludedWords.some((word) => one.text.includes(word)),
    );
    if (!product || !entry) return;
    described.add(entry);
    const isFree = index < freeQuantity || isAlwaysFree(group.options);
    // The price of the product covers the usual choice, but not of a group whose first choices are free.
    const extra = (freeQuantity ? priceOfChoice : surchargeOfChoice)(product, group, Generations.Generation1);
    if (isFree) entry.text = `${entry.text.replace(/^1 x /, '')} (inkluderet)`;
    else if (extra > 0) entry.text += ` (+${formatPriceZero(quantity * extra)})`;
    entry.text += describeTillRule(product);
  });
};

/** What the point of sale adds to a product. */
const describeTillRule = ({ foreignIds }: ProductNode): string => {
  const rules = foreignIds?.['onlinePosRules'] as { cart?: { name: string; inclPrice?: number }[] } | undefined;
  const rule = rules?.cart?.find?.(({ inclPrice }) => inclPrice);
  return rule ? `\n+${formatPriceZero(rule.inclPrice!)} (${rule.name})` : '';
};
