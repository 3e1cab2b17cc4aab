/** A configuration as its dialog edits it. */
import type { ConfigurationOption, ProductConfiguration } from '@/domain/records/catalog';
import type { Merged } from '@/domain/values/mergeChanges';
import { isSame } from '../kit/form/fields';
import { mergeRecords } from '../kit/form/sharedRecord';

export type ConfigurationDraft = Omit<ProductConfiguration, 'id'>;

export const toDraft = ({
  name = '',
  appearance = 'textarea',
  options = {},
  UIHint = {},
}: Partial<ProductConfiguration> = {}): ConfigurationDraft => ({ name, appearance, options, UIHint });

const nameOf = ({ id, name }: ConfigurationOption): unknown => id ?? name;
const listIn = ({ options }: ConfigurationDraft): ConfigurationOption[] =>
  Array.isArray(options?.options) ? options.options : [];
const namesIn = (draft: ConfigurationDraft): unknown[] => listIn(draft).map(nameOf);

/** What is ticked beforehand is stored by its place in the list: here by `read`, which may find no other for it. */
function withTicks(draft: ConfigurationDraft, read: (ticked: unknown) => unknown): ConfigurationDraft {
  const ticked = draft.options?.defaultSelectedArray;
  // What is no list is for the server to refuse.
  if (!Array.isArray(ticked)) return draft;
  const defaultSelectedArray = ticked.map(read).filter((one) => one !== undefined) as number[];
  return { ...draft, options: { ...draft.options, defaultSelectedArray } };
}

/** Whoever takes a choice out of the list, or puts one in, leaves the same ones ticked. A renamed one stays where it was. */
function followTicks(before: ConfigurationDraft, draft: ConfigurationDraft): ConfigurationDraft {
  if (!isSame(before.options?.defaultSelectedArray, draft.options?.defaultSelectedArray)) return draft;
  const [had, has] = [namesIn(before), namesIn(draft)];
  return withTicks(draft, (place) => {
    const now = has.indexOf(had[place as number]);
    if (now >= 0) return now;
    return had.includes(has[place as number]) ? undefined : place;
  });
}

/**
 * Baskets know what was chosen by its place, too: in another list "without mayonnaise" would be without something else. So
 * that list becomes a configuration of its own, and customers are asked to choose again.
 */
export function isNewList(before: ConfigurationDraft, draft: ConfigurationDraft): boolean {
  const [had, has] = [before, draft].map((one) => listIn(one).map(({ name }) => name)) as [string[], string[]];
  const isMoved = has.some((name, place) => name !== had[place] && had.includes(name));
  return isMoved || !isSame(before.options?.defaultSelectedArray, draft.options?.defaultSelectedArray);
}

export function mergeConfigurations(
  before: ConfigurationDraft,
  ours: ConfigurationDraft,
  theirs: ConfigurationDraft,
): Merged<ConfigurationDraft> {
  const drafts = [before, followTicks(before, ours), theirs] as const;
  const areNamed = drafts.map(namesIn).every((names) => names.length && new Set(names).size === names.length);
  if (!areNamed) return mergeRecords(...drafts, { isWhole: (path) => path === 'options' });
  const named = drafts.map((draft) => withTicks(draft, (place) => namesIn(draft)[place as number]));
  const { value, conflicts } = mergeRecords(
    ...(named as [ConfigurationDraft, ConfigurationDraft, ConfigurationDraft]),
    {
      keyOf: (entry, path) => (path === 'options.options' ? nameOf(entry as ConfigurationOption) : undefined),
    },
  );
  const names = namesIn(value);
  return { value: withTicks(value, (name) => (names.includes(name) ? names.indexOf(name) : undefined)), conflicts };
}
