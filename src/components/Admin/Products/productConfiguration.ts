/** A configuration as its dialog edits it. */
import type { ConfigurationOption, ProductConfiguration } from '@/domain/records/catalog';
import type { Merged } from '@/domain/values/mergeChanges';
import { mergeRecords } from '../kit/form/sharedRecord';

export type ConfigurationDraft = Omit<ProductConfiguration, 'id'>;

export const toDraft = ({
  name = '',
  appearance = 'textarea',
  options = {},
  UIHint = {},
}: Partial<ProductConfiguration> = {}): ConfigurationDraft => ({ name, appearance, options, UIHint });

const nameOf = ({ id, name }: ConfigurationOption): unknown => id ?? name;
const namesIn = ({ options }: ConfigurationDraft): unknown[] =>
  Array.isArray(options?.options) ? options.options.map(nameOf) : [];

/** What is chosen beforehand is stored by its place in the list, which a colleague may have changed. */
function withDefaults(draft: ConfigurationDraft, read: (chosen: unknown) => unknown): ConfigurationDraft {
  const { defaultSelected, defaultSelectedArray, ...options } = draft.options ?? {};
  return {
    ...draft,
    options: {
      ...options,
      ...(defaultSelected !== undefined && { defaultSelected: read(defaultSelected) as number }),
      ...(defaultSelectedArray !== undefined && {
        // What is no list is for the server to refuse.
        defaultSelectedArray: Array.isArray(defaultSelectedArray)
          ? (defaultSelectedArray.map(read).filter(isThere) as number[])
          : defaultSelectedArray,
      }),
    },
  };
}
const isThere = (chosen: unknown): boolean => chosen !== undefined;

export function mergeConfigurations(...drafts: [ConfigurationDraft, ConfigurationDraft, ConfigurationDraft]) {
  const areNamed = drafts.map(namesIn).every((names) => names.length && new Set(names).size === names.length);
  if (!areNamed) return mergeRecords(...drafts, { isWhole: (path) => path === 'options' });
  const named = drafts.map((draft) =>
    withDefaults(draft, (place) => (typeof place === 'number' ? namesIn(draft)[place] : place)),
  ) as typeof drafts;
  const { value, conflicts } = mergeRecords(...named, {
    keyOf: (entry, path) => (path === 'options.options' ? nameOf(entry as ConfigurationOption) : undefined),
  });
  const names = namesIn(value);
  const placeOf = (name: unknown) => (names.includes(name) ? names.indexOf(name) : undefined);
  return {
    value: withDefaults(value, (name) => (name === null ? null : placeOf(name))),
    conflicts,
  } satisfies Merged<ConfigurationDraft>;
}
