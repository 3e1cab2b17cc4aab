/** What a dish of an order was ordered with stays on its page, whatever the menu has become. */
import { originOf } from '@/domain/catalog/originOf';
import type { ProductCatalog, ProductNode } from '@/domain/catalog/productCatalog';
import { isForSale } from '@/domain/catalog/soldOut';
import type { AgreedDish } from '@/domain/order/agreedTerms';
import { chosenOptions } from '@/domain/order/soldLines';
import { findSelectedOption } from '@/domain/pricing/generation1/configurationLines';
import type { OrderLine } from '@/domain/orderLines/orderLine';
import type { ProductConfiguration, ProductGroupRecord } from '@/domain/records/catalog';
import type { ConfigurationSelection, GroupSelection, ProductSelectionData } from '@/domain/records/selection';
import { findGroupSelection, productIdOf } from '@/domain/selections/choices';

type Agreed = AgreedDish | undefined;

export const orderedIn = (agreed: Agreed, groupId: string): string[] =>
  (agreed && findGroupSelection(agreed.ordered, groupId)?.selectedProducts.map(productIdOf)) ?? [];

/** What is sold of a group, and what was ordered there. */
export function offeredIn(group: ProductGroupRecord, agreed: Agreed, catalog?: ProductCatalog): ProductNode[] {
  const ordered = orderedIn(agreed, group.id);
  const listed = (group.products as ProductNode[]).filter((one) => isForSale(one) || ordered.includes(one.id));
  const others = ordered.filter((id) => !listed.some((one) => one.id === id));
  return [...listed, ...others.flatMap((id) => catalog?.mapperWithDisabled.productMap[id] ?? asOrdered(id))];

  /** A dish that was deleted: its line still has its name. */
  function asOrdered(id: string): ProductNode | [] {
    const line = agreed!.lines.choiceLine(id, group);
    return line
      ? ({ id, name: line.name, price: line.price, unit: line.unitType, isActive: false } as ProductNode)
      : [];
  }
}

/** Staff read why nobody else can choose it. */
export const offMenu = (product: ProductNode): string => (isForSale(product) ? '' : 'Taget af menuen');

/** An answer to a question that the menu has no more, or not with this answer. */
export interface LostAnswer {
  id: string;
  /** "Til resten af dagen: 1 x Boller, 1 x Muffins" */
  text: string;
  isKept: boolean;
  /** The question that asks the same by now, in another list: the dish has one answer to both. */
  successorId?: string | undefined;
  /** Into the choice as it was ordered, or out of it. */
  toggle: () => void;
}

export function lostAnswers(product: ProductNode, selection: ProductSelectionData, agreed: AgreedDish): LostAnswer[] {
  const { lines, ordered } = agreed;
  const configurations = (ordered.configurations ?? []).map((entry) => {
    const { configurationId: id, selectedValue } = entry;
    const line = lines.configurationLine(entry);
    const isIt = (one: ConfigurationSelection) => one.configurationId === id;
    const current = selection.configurations?.find(isIt);
    const isKept = JSON.stringify(current?.selectedValue) === JSON.stringify(selectedValue);
    const successorId = line && findSuccessor(product, entry, line)?.id;
    const toggle = () => {
      const changed = isKept ? { configurationId: id } : { ...entry };
      selection.configurations = selection.configurations?.map((one) => {
        if (isIt(one)) return changed;
        return one.configurationId === successorId && !isKept ? { configurationId: successorId } : one;
      });
    };
    return { id, text: line && !isOffered(product, entry, line) ? textOf(line) : '', isKept, successorId, toggle };
  });
  const groups = (ordered.groups ?? []).map((entry) => {
    const { groupId: id, selectedProducts } = entry;
    const line = product.groups?.some((group) => group.id === id) ? undefined : lines.groupLine(entry);
    const isIt = (one: GroupSelection) => one.groupId === id;
    const isKept = Boolean(selection.groups?.find(isIt)?.selectedProducts.length);
    const toggle = () => {
      const changed = { ...entry, selectedProducts: isKept ? [] : [...selectedProducts] };
      selection.groups = selection.groups?.map((one) => (isIt(one) ? changed : one));
    };
    return { id, text: line ? textOf(line) : '', isKept, toggle };
  });
  // A list of ingredients that nobody has changed says nothing.
  return [...configurations, ...groups].filter(({ text }) => text);
}

/** What was ordered gives way to an answer to the question that has taken the place of its own. */
export const giveWay = (answers: readonly LostAnswer[], { configurationId }: ConfigurationSelection): void =>
  answers.find(({ isKept, successorId }) => isKept && successorId === configurationId)?.toggle();

/** Of a question with one answer. What is ticked in lists adds up: without onions, and without beets. */
function findSuccessor(
  { configurations = [] }: Pick<ProductNode, 'configurations'>,
  { configurationId, selectedValue }: ConfigurationSelection,
  { name = '' }: OrderLine,
): ProductConfiguration | undefined {
  if (Array.isArray(selectedValue) || configurations.some(({ id }) => id === configurationId)) return undefined;
  // A list that was changed twice names the first one only.
  return configurations.find((one) => originOf(one) === configurationId || name.startsWith(`${one.name}: `));
}

/** The question still has what was chosen, in the same place. */
function isOffered(
  { configurations = [] }: Pick<ProductNode, 'configurations'>,
  { configurationId, selectedValue }: ConfigurationSelection,
  ordered: OrderLine,
): boolean {
  const record = configurations.find(({ id }) => id === configurationId);
  const selectedOption = record && findSelectedOption(record, selectedValue);
  return Boolean(record) && chosenOptions([{ selectedOption }]) === chosenOptions([ordered]);
}

function textOf(line: OrderLine): string {
  const [first, ...others] = line.getDescription({}).map(({ text }) => text);
  return [first, others.join(', ')].filter(Boolean).join(': ');
}
