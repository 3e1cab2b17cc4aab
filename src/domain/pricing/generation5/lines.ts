/** Makes the plain order lines of generations 4 and 5 from what the customer chose. */
import type { GroupNode, ProductCatalog, ProductNode } from '@/domain/catalog/productCatalog';
import { listPriceOfChoice } from '@/domain/catalog/productPrice';
import type { ConfigurationOption, OpenRecord } from '@/domain/records/catalog';
import type { PlainOrderLine } from '@/domain/records/orderLine';
import type { Choice, ConfigurationSelection, GroupSelection, ProductSelectionData } from '@/domain/records/selection';

type PlainGeneration = 4 | 5;

/** What all lines of one selection have in common. */
interface Root {
  catalog: ProductCatalog;
  generation: PlainGeneration;
  /**
   * Stays that of the top-level product all the way down, so a choice deep in a menu still names
   * the menu.
   */
  rootProductId: string;
  productSelectionId: string;
}

type Chosen = Pick<ProductSelectionData, 'productId' | 'quantity' | 'groups' | 'configurations'>;

/** One tree for each selection. */
export const linesOfSelections = (
  catalog: ProductCatalog,
  selections: readonly ProductSelectionData[],
  generation: PlainGeneration,
): PlainOrderLine[] =>
  selections.map((selection) => {
    // Disabled products are asked for as well, so that a selection holding one can still become a
    // line.
    const product = catalog.getProduct(selection.productId, { includeDisabled: true });
    const productSelectionId = generation === 5 ? selection.productSelectionId : '';
    const root = { catalog, generation, rootProductId: product.id, productSelectionId };
    const line = productLine(root, product, selection, product.price);
    // A price of 0 has become undefined in productLine, so a menu that is paid for through its
    // parts gets the mark here. The discount is copied first, because the object belongs to the
    // catalogue's product.
    const { discount, price } = line;
    return discount && price === undefined ? { ...line, discount: { ...discount, isOfParts: true } } : line;
  });

/**
 * Builds a line and, through groupLine and choiceLine, calls itself for the choices below it. The
 * caller passes the unit price, since a choice may cost something else in its group than alone.
 * The line's totalPrice covers its own units and not its subLines: 3 units at 50 give 150,
 * whatever was chosen with them.
 */
const productLine = (
  root: Root,
  product: ProductNode,
  { quantity, configurations = [], groups = [] }: Chosen,
  unitPrice: number | undefined,
): PlainOrderLine => {
  const { generation, rootProductId, productSelectionId } = root;
  // No price and a price of 0 are the same from here on; discountBase relies on undefined to know
  // a menu that is the sum of its parts.
  const price = unitPrice || undefined;
  // Without a quantity, generation 5 writes 1, while generation 4 leaves the field out and still
  // counts one unit in totalPrice.
  const units = quantity ?? (generation === 5 ? 1 : undefined);
  const { accounting } = product.options ?? {};
  return {
    type: 'Product',
    name: product.name || idAsName(product.id, 'product'),
    productId: product.id,
    rootProductId,
    productSelectionId,
    ...((generation === 5 || units) && { quantity: units }),
    price,
    totalPrice: (price ?? 0) * (units ?? 1),
    ...(generation === 4 && { totalPriceAccum: 0 }),
    ...(product.unit && { unitType: product.unit }),
    ...(accounting ? { accounting } : {}),
    ...(product.discount && { discount: product.discount }),
    options: {
      ...product.options,
      foreignIds: product.foreignIds,
      foreignNames: product.foreignNames,
      overrides: product.overrides,
      priceStructure: product.priceStructure,
    },
    subLines: [
      ...configurations.map((entry) => configurationLine(product, entry, generation)),
      ...groups.map((entry) => groupLine(root, product, entry)),
    ],
    generation,
  };
};

const groupLine = (root: Root, product: ProductNode, { groupId, selectedProducts }: GroupSelection): PlainOrderLine => {
  // May be missing even when getGroup below gives a name and options. The choices then take the
  // price of the product itself, and the included amount isn't worked out.
  const group = product.groups?.find(({ id }) => id === groupId);
  const { name, options = {} } = product.getGroup(groupId);
  const description = (group as OpenRecord | undefined)?.['description'];
  return {
    type: 'Aggregation',
    name: name || (typeof description === 'string' && description) || idAsName(groupId, 'Group'),
    options: root.generation === 5 && group ? withIncludedPrice(options, group) : options,
    subLines: (selectedProducts ?? []).map((choice) => choiceLine(root, choice, group)),
    generation: root.generation,
  };
};

/** A group may offer a product at a price of its own, which its node in the group has. */
const choiceLine = (root: Root, choice: Choice, group: GroupNode | undefined): PlainOrderLine => {
  // A choice stored as a bare id has no quantity, groups or configurations of its own.
  const chosen: Chosen = typeof choice === 'string' ? { productId: choice } : choice;
  const product = root.catalog.getProduct(chosen.productId, { includeDisabled: true });
  // Used for the price alone; name, options and further groups come from the catalogue's product.
  const offered = group?.products.find(({ id }) => id === product.id) ?? product;
  return productLine(
    root,
    product,
    chosen,
    listPriceOfChoice(offered, { options: group?.options ?? {} }, root.generation),
  );
};

/** The flag becomes the amount that the menu's price holds for this group: the price of its default product. */
const withIncludedPrice = (options: OpenRecord, group: GroupNode): OpenRecord => {
  if (!options['includedInMenuPrice']) return options;
  // Without a default product that is in the group, the first one sets the amount. With water at
  // 20 as the default, the flag becomes 20, and a family deal then charges 5 extra for a cola at
  // 25.
  const byDefault = group.products.find(({ id }) => id === options['defaultSelected']) ?? group.products[0];
  const price = byDefault && listPriceOfChoice(byDefault, group, 5);
  // A default that costs nothing leaves the flag as it was, and the catalogue's options are never
  // written to.
  return price ? { ...options, includedInMenuPrice: price } : options;
};

const configurationLine = (
  product: ProductNode,
  { configurationId, selectedValue }: ConfigurationSelection,
  generation: PlainGeneration,
): PlainOrderLine => {
  const { name, options } = product.getConfig(configurationId);
  // The stored value is a position in the list of options, or several of them. Without a value no
  // position matches, and all options end up unselected.
  const chosen = new Set<unknown>(Array.isArray(selectedValue) ? selectedValue : [selectedValue]);
  // Some are stored as a record, in its order.
  const all = Object.values(options?.options ?? []);
  // With [0, 2] chosen out of three, the first and third are selected and the second is not; both
  // lists keep the order of the options. The records are copied so that a change to a field on the
  // line doesn't reach the catalogue.
  const copies = (wanted: boolean): ConfigurationOption[] =>
    all.filter((_, position) => chosen.has(position) === wanted).map((option) => ({ ...option }));
  return {
    type: 'Config',
    name: name || idAsName(configurationId, 'config'),
    options,
    selectedOptions: copies(true),
    unselectedOptions: copies(false),
    subLines: [],
    generation,
  };
};

/** "5f1a2b3c00d0e0f0" -> "productdef" */
const idAsName = (id: string, prefix: string): string => prefix + id.slice(-8).replaceAll('0', '');
