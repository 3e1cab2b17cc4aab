/** What a dish of an order was ordered with, by its stored lines: the menu may not know it any more. */
import { OrderLine } from '@/domain/orderLines/orderLine';
import type { OrderLineFields } from '@/domain/orderLines/orderLine';
import { allLines } from '@/domain/orderLines/orderLineTree';
import type { ProductGroupRecord } from '@/domain/records/catalog';
import type { PlainOrderLine } from '@/domain/records/orderLine';
import type { ConfigurationSelection, GroupSelection, NestedSelection } from '@/domain/records/selection';
import { productIdOf } from '@/domain/selections/choices';

export interface AgreedLines {
  /** Of a question with all that is still chosen there. */
  groupLine: (entry: GroupSelection) => OrderLine | undefined;
  /** Of one dish among the choices, without the group's name before its own. */
  choiceLine: (productId: string, group: Pick<ProductGroupRecord, 'name'>) => OrderLine | undefined;
  /** Of an answer that stands as it was. */
  configurationLine: (entry: ConfigurationSelection) => OrderLine | undefined;
}

export function agreedLines(ordered: NestedSelection, sold: readonly PlainOrderLine[]): AgreedLines {
  const below = allLines(sold).filter((line) => !sold.includes(line));
  const ofProduct = (id: string) => below.find(({ productId }) => productId === id);
  const answers = answersByConfiguration(ordered, sold);
  const groups = entriesIn(ordered, ({ groups = [] }) => groups);

  function linesOfGroup({ groupId, selectedProducts }: GroupSelection): PlainOrderLine[] {
    const chosen = selectedProducts.map(productIdOf);
    const before = groups.find((entry) => entry.groupId === groupId)?.selectedProducts.map(productIdOf) ?? chosen;
    // Several choices stand below a line with the name of the question.
    const heading = below.find(
      ({ productId, subLines }) =>
        !productId && subLines.length && subLines.map(({ productId }) => productId).join() === before.join(),
    );
    if (heading) {
      const subLines = heading.subLines.filter(({ productId }) => chosen.includes(productId!));
      return subLines.length ? [{ ...heading, subLines }] : [];
    }
    return chosen.flatMap((id) => ofProduct(id) ?? []);
  }

  return {
    groupLine(entry) {
      const [line, ...others] = linesOfGroup(entry);
      if (!line || !others.length) return line && revive(line);
      // Without a name it only lends its place to what is below it.
      const { rootProductId } = line;
      return revive({ type: 'Aggregation', name: '', rootProductId, subLines: [line, ...others] });
    },
    choiceLine(id, { name = '' }) {
      const line = ofProduct(id);
      const prefix = `${name} - `;
      return (
        line && revive({ ...line, name: line.name?.startsWith(prefix) ? line.name.slice(prefix.length) : line.name })
      );
    },
    configurationLine({ configurationId, selectedValue }) {
      const answer = answers.get(configurationId);
      return answer && answer.value === JSON.stringify(selectedValue) ? revive(answer.line) : undefined;
    },
  };
}

const revive = (line: PlainOrderLine): OrderLine => new OrderLine(line as unknown as OrderLineFields);

/** Of the dish itself, and then of what was chosen with it. */
function entriesIn<Entry>(selection: NestedSelection, read: (selection: NestedSelection) => Entry[]): Entry[] {
  const choices = (selection.groups ?? []).flatMap(({ selectedProducts }) => selectedProducts);
  const below = choices.flatMap((choice) => (typeof choice === 'string' ? [] : entriesIn(choice, read)));
  return [...read(selection), ...below];
}

type Answer = ConfigurationSelection['selectedValue'];

/** Such lines tell no id. They stand in the order of the answers, and most repeat theirs. */
function answersByConfiguration(ordered: NestedSelection, sold: readonly PlainOrderLine[]) {
  const answers = new Map<string, { line: PlainOrderLine; value: string }>();
  const lines = answersIn(sold);
  const entries = entriesIn(ordered, ({ configurations = [] }) => configurations);
  for (const isAnswer of [repeats, looksLike]) {
    for (const { configurationId, selectedValue } of entries) {
      const isOpen = selectedValue == null || selectedValue === '' || selectedValue === false;
      const place =
        isOpen || answers.has(configurationId) ? -1 : lines.findIndex((one) => isAnswer(one, selectedValue));
      if (place < 0) continue;
      const [line] = lines.splice(place, 1);
      answers.set(configurationId, { line: line!, value: JSON.stringify(selectedValue) });
    }
  }
  return answers;
}

/** What is chosen in a group names a product, in its own line or below. */
const answersIn = (lines: readonly PlainOrderLine[]): PlainOrderLine[] =>
  lines.flatMap((line) =>
    line.type === 'Config' && !allLines([line]).some(({ productId }) => productId) ? line : answersIn(line.subLines),
  );

const isList = (value: unknown): value is unknown[] => Array.isArray(value);

const repeats = (line: PlainOrderLine, value: Answer): boolean =>
  isList(value)
    ? isList(line.selectedOption) && line.selectedOption.length === value.length
    : !isList(line.selectedOption) &&
      (line.name?.endsWith(`: ${String(value)}`) || String(line.selectedOption?.id) === String(value));

const looksLike = (line: PlainOrderLine, value: Answer): boolean =>
  !isList(value) && !isList(line.selectedOption) && (value === true) === !line.name?.includes(': ');
