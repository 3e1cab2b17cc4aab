/** What the menu asks by now of a dish that was chosen before. */
import type { ProductSelectionData } from '@/domain/records/selection';

export type Questions = Required<Pick<ProductSelectionData, 'groups' | 'configurations'>>;
type Choice = Pick<ProductSelectionData, 'groups' | 'configurations'>;

/** Those that a choice lacks, with the usual answers. */
export function missingIn({ groups = [], configurations = [] }: Choice, fresh: Choice): Questions {
  const isAsked = (id: string) =>
    groups.some(({ groupId }) => groupId === id) ||
    configurations.some(({ configurationId }) => configurationId === id);
  return {
    groups: (fresh.groups ?? []).filter(({ groupId }) => !isAsked(groupId)),
    configurations: (fresh.configurations ?? []).filter(({ configurationId }) => !isAsked(configurationId)),
  };
}

/** Nobody has answered them. A list of ingredients tells how the dish is made anyway. */
export const unanswered = ({ groups, configurations }: Questions): Questions => ({
  groups: groups.map((entry) => ({ ...entry, selectedProducts: [] })),
  configurations: configurations.map((entry) =>
    Array.isArray(entry.selectedValue) ? entry : { configurationId: entry.configurationId },
  ),
});

export const withQuestions = (line: ProductSelectionData, { groups, configurations }: Questions) => ({
  ...line,
  ...(groups.length && { groups: [...(line.groups ?? []), ...groups] }),
  ...(configurations.length && { configurations: [...(line.configurations ?? []), ...configurations] }),
});

/** Without those that are still as they were asked. */
export function withoutOpen(selection: ProductSelectionData, asked: Questions): ProductSelectionData {
  const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);
  const groups = selection.groups?.filter(
    ({ groupId, selectedProducts }) =>
      !asked.groups.some((one) => one.groupId === groupId && isSame(one.selectedProducts, selectedProducts)),
  );
  const configurations = selection.configurations?.filter(
    ({ configurationId, selectedValue }) =>
      !asked.configurations.some(
        (one) => one.configurationId === configurationId && isSame(one.selectedValue, selectedValue),
      ),
  );
  return { ...selection, ...(groups && { groups }), ...(configurations && { configurations }) };
}
