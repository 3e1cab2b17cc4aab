import { readPriceInGroup, type ProductCatalog, type ProductNode } from '@/domain/catalog/productCatalog';
import { getBaseAndDiscountPrice, isAlwaysFree, listPriceOfChoice } from '@/domain/catalog/productPrice';
import { errorFactory } from '@/domain/errors/appError';
import { typeCheck } from '@/domain/errors/typeCheck';
import type { ProductDiscount, ProductGroupRecord } from '@/domain/records/catalog';
import type { AgreedLines } from '@/domain/order/agreedLines';
import type { Choice, NestedSelection, ProductSelectionData } from '@/domain/records/selection';
import { productIdOf } from '@/domain/selections/choices';
import { Generations } from '@/domain/orderLines/generations';
import { OrderLine } from '@/domain/orderLines/orderLine';
import { configurationLines } from './configurationLines';

interface Place {
  /** Else the product itself must be active. What is chosen in its groups may be sold as a part only. */
  includeDisabled?: boolean;
  /** The selection is a choice in another product's group and has the price that it has there. */
  inGroup?: boolean;
  /** What the group itself asks for it. */
  priceInGroup?: number;
  /** Of an order that is changed: answers that stand keep their lines, and so does what the menu has lost. */
  agreed?: AgreedLines;
}

type Selection = NestedSelection & Pick<ProductSelectionData, 'voucherId' | 'addedByGame'>;

interface Mapping {
  catalog: ProductCatalog;
  selection: Selection;
  /** The product of the selection. */
  root: ProductNode;
  place: Place;
}

/** The order lines of one selection, as the tenants without order-wide price rules have them. */
export const mapToOrderLinesG1 = (catalog: ProductCatalog, selection: Selection, place: Place = {}): OrderLine[] => {
  const root = catalog.getProduct(selection.productId, place.includeDisabled);
  const mapping = { catalog, selection, root, place };
  const { insideMain, besideMain } = mapGroups(mapping);
  const configurations = configurationLines(root, selection.configurations, place.agreed);
  const main = findMainProduct(mapping);
  const lines = [
    ...(main ? [mainLine(mapping, main, [...configurations, ...choicesOfMain(mapping, main), ...insideMain])] : []),
    // Without a main product to pay for them they have to be made all the same.
    ...[...(main ? [] : insideMain.map(paidByOthers)), ...besideMain].flatMap((line) =>
      line.name ? [line] : line.subLines,
    ),
  ];
  if (lines.length < 2 && !(root.options?.noMainProduct && lines.length)) return lines;
  return [
    new OrderLine({
      type: 'Aggregation',
      name: root.name,
      discount: discountOf(root, mapping),
      quantity: selection.quantity,
      options: root.options,
      addedByGame: selection.addedByGame,
      rootProductId: root.id,
      // The main line has the configurations already: here they are shown, but not paid again.
      subLines: [...lines, ...configurations.map((line) => (main ? paidByOthers(line) : line))],
    }),
  ];
};

/** With the price that it is taken of: an order keeps it when the dish gets dearer. */
const discountOf = (product: ProductNode, { catalog, place }: Mapping): ProductDiscount | undefined =>
  place.inGroup || !product.discount
    ? undefined
    : {
        ...product.discount,
        basePrice: getBaseAndDiscountPrice(product, catalog).basePrice,
        ...(product.options?.useProductsInGroup && { isOfParts: true }),
      };

const paidByOthers = (line: OrderLine): OrderLine =>
  new OrderLine({
    ...line,
    name: line.name ?? '',
    includedInMainPrice: true,
    subLines: line.subLines.map(paidByOthers),
  });

const mapGroups = (mapping: Mapping): { insideMain: OrderLine[]; besideMain: OrderLine[] } => {
  const { selection, root, place } = mapping;
  const insideMain: OrderLine[] = [];
  const besideMain: OrderLine[] = [];
  for (const entry of selection.groups ?? []) {
    const { groupId, selectedProducts } = entry;
    if (groupId === root.options?.mainProductFromGroupId) continue;
    const group = place.agreed && !root.groupMap.has(groupId) ? undefined : root.getGroup(groupId);
    const line = group ? groupLine(mapping, group, selectedProducts) : place.agreed!.groupLine(entry);
    if (line) ((group ?? entry).options?.useInGroupOnly ? insideMain : besideMain).push(line);
  }
  return { insideMain, besideMain };
};

const findMainProduct = ({ catalog, selection, root }: Mapping): ProductNode | undefined => {
  const { mainProductFromGroupId, noMainProduct } = root.options ?? {};
  if (!mainProductFromGroupId) return noMainProduct ? undefined : root;
  const entry = selection.groups?.find(({ groupId }) => groupId === mainProductFromGroupId);
  if (!entry) throw errorFactory.MainProductMissingError().addData({ rootProduct: root.id });
  const { selectedProducts } = entry;
  typeCheck.array.orFail(selectedProducts, 'selectedProducts');
  const [choice] = selectedProducts;
  if (!choice || selectedProducts.length > 1) throw errorFactory.CodingError().addData({ selectedProducts });
  return catalog.getProduct(choice, { includeDisabled: true });
};

/** What was chosen with a main product that comes from a group: the kitchen has to know, the price stays. */
const choicesOfMain = ({ catalog, selection, root, place }: Mapping, main: ProductNode): OrderLine[] => {
  const entry = selection.groups?.find(({ groupId }) => groupId === root.options?.mainProductFromGroupId);
  const choice = entry?.selectedProducts[0];
  if (!choice || !isNested(choice)) return [];
  const chosen = { ...choice, quantity: selection.quantity };
  const { insideMain, besideMain } = mapGroups({ catalog, selection: chosen, root: main, place });
  const configurations = configurationLines(main, choice.configurations, place.agreed);
  return [...configurations, ...insideMain, ...besideMain].map(paidByOthers);
};

const mainLine = (mapping: Mapping, main: ProductNode, subLines: OrderLine[]): OrderLine => {
  const { selection, root, place } = mapping;
  typeCheck.string.orFail(main.unit, 'unitType', { productId: main.id });
  const { inGroup, priceInGroup = main.priceStructure?.priceInGroup } = place;
  return new OrderLine({
    type: 'Product',
    productId: main.id,
    rootProductId: root.id,
    quantity: selection.quantity,
    discount: discountOf(main, mapping),
    voucherId: selection.voucherId,
    addedByGame: selection.addedByGame,
    name: main.name,
    ean: main.ean,
    plu: main.plu,
    options: root.options,
    price: (inGroup ? priceInGroup : main.price) ?? 0,
    unitType: main.unit,
    subLines,
  });
};

/** One line for what was chosen in a group. */
const groupLine = (mapping: Mapping, group: ProductGroupRecord, choices: Choice[]): OrderLine | undefined => {
  const { root } = mapping;
  // The first choices are free, however many units each of them has.
  const freeChoices = Math.trunc(group.options?.freeQuantity ?? 0);
  const lines = choices.map((choice, index) => choiceLine(mapping, group, choice, index < freeChoices));
  const [first] = lines;
  if (!first) return undefined;
  if (lines.length > 1 || root.options?.noMainProduct) {
    return new OrderLine({
      type: first.type === 'Config' ? 'Config' : 'Aggregation',
      name: group.name ?? '',
      rootProductId: root.id,
      subLines: lines,
    });
  }
  if (group.products.length > 1 && group.name?.trim()) first.name = `${group.name} - ${first.name ?? ''}`;
  return first;
};

const choiceLine = (mapping: Mapping, group: ProductGroupRecord, choice: Choice, isFree: boolean): OrderLine => {
  const { catalog, selection, root, place } = mapping;
  if (typeof choice !== 'string' && !typeCheck.object(choice)) {
    throw errorFactory.CodingError('Expected array of numbers or objects').addData({ selectedProducts: choice });
  }
  const isDeleted = place.agreed && !catalog.mapperWithDisabled.productMap[productIdOf(choice)];
  const agreed = isDeleted && place.agreed?.choiceLine(productIdOf(choice), group);
  if (agreed) return agreedChoice(mapping, choice, agreed, isFree);
  const product = catalog.getProduct(choice, { includeDisabled: true });
  const entry = group.products.find(({ id_ref, id }) => (id_ref ?? id) === product.id);
  const priceOfGroup = entry && readPriceInGroup(entry);
  const priceStructure = priceOfGroup === undefined ? product.priceStructure : { priceInGroup: priceOfGroup };
  const quantity = typeof choice === 'string' ? undefined : choice.quantity;

  if (isNested(choice)) {
    const nested = { ...choice, quantity: quantity || selection.quantity };
    const priceInGroup = priceStructure?.priceInGroup ?? 0;
    const inside = { includeDisabled: true, inGroup: true, priceInGroup, agreed: place.agreed };
    return mapToOrderLinesG1(catalog, nested, inside)[0]!;
  }
  const line = { productId: product.id, rootProductId: root.id, name: product.name };
  if (isAlwaysFree(group.options)) return new OrderLine({ ...line, type: 'Config', quantity });
  return new OrderLine({
    ...line,
    type: 'Product',
    options: group.options,
    price: listPriceOfChoice({ priceStructure }, group, Generations.Generation1),
    unitType: product.unit || group.unit || root.unit,
    ean: group.ean ?? product.ean,
    plu: group.plu ?? product.plu,
    quantity: quantity ?? selection.quantity,
    includedInMainPrice: isFree,
  });
};

/** A dish that was deleted, by the line that it had. */
const agreedChoice = ({ selection }: Mapping, choice: Choice, line: OrderLine, isFree: boolean): OrderLine => {
  const quantity = typeof choice === 'string' ? undefined : choice.quantity;
  const isSold = line.type === 'Product';
  return new OrderLine({
    ...line,
    quantity: isSold ? (quantity ?? selection.quantity) : quantity,
    includedInMainPrice: isSold && isFree,
  });
};

/** A choice that has choices of its own. */
const isNested = (choice: Choice): choice is NestedSelection =>
  typeof choice !== 'string' && Boolean(choice.groups?.length || choice.configurations?.length);
