/** What a tap on the page of a dish changes of the choice. */
import type { ConfigurationSelection, GroupSelection } from '@/domain/records/selection';
import { productIdOf } from '@/domain/selections/choices';

/** With one more ticked, or one less; a single one gives way to the next. Nothing comes back when there are too many. */
export function toggled<Choice>(chosen: readonly Choice[], one: Choice, most?: number): Choice[] | undefined {
  const others = chosen.filter((other) => other !== one);
  if (others.length < chosen.length) return others;
  if (most && most > 1 && others.length >= most) return undefined;
  return [...(most === 1 ? [] : others), one];
}

/** A tap on the check box of a dish. False when there were too many. */
export function toggleChoice(group: GroupSelection, id: string, most?: number): boolean {
  const isIt = (choice: GroupSelection['selectedProducts'][number]) => productIdOf(choice) === id;
  const chosen = toggled(group.selectedProducts, group.selectedProducts.find(isIt) ?? id, most);
  if (chosen) group.selectedProducts = chosen;
  return Boolean(chosen);
}

export const chooseOnly = (group: GroupSelection, id: string): void => void (group.selectedProducts = [id]);

export const amountOf = ({ selectedProducts }: GroupSelection, id: string): number => {
  const choice = selectedProducts.find((one) => typeof one !== 'string' && one.productId === id);
  return typeof choice === 'object' ? (choice.quantity ?? 0) : 0;
};

export function setAmount(group: GroupSelection, id: string, quantity: number): void {
  const isIt = (choice: GroupSelection['selectedProducts'][number]) =>
    typeof choice !== 'string' && choice.productId === id;
  const choice = { productId: id, quantity };
  if (!quantity) group.selectedProducts = group.selectedProducts.filter((one) => !isIt(one));
  else if (group.selectedProducts.some(isIt))
    group.selectedProducts = group.selectedProducts.map((one) => (isIt(one) ? choice : one));
  else group.selectedProducts = [...group.selectedProducts, choice];
}

export const configure = (entry: ConfigurationSelection, value: ConfigurationSelection['selectedValue']): void =>
  void (entry.selectedValue = value);
