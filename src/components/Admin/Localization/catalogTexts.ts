import type { LocalizationCatalog } from '@/services/localization';

/** Every text by its dotted key. What no translation key can name is left alone. */
export function textsOf(catalog: unknown, above = ''): Map<string, string> {
  if (typeof catalog === 'string') return new Map([[above, catalog]]);
  if (typeof catalog !== 'object' || !catalog) return new Map();
  return new Map(
    Object.entries(catalog)
      .filter(([key]) => key !== '__proto__' && !key.includes('.'))
      .flatMap(([key, value]) => [...textsOf(value, above ? `${above}.${key}` : key)]),
  );
}

/** The keys of both languages: one may have texts that the other lacks. */
export function sharedKeys(original: ReadonlyMap<string, string>, own: ReadonlyMap<string, string>): string[] {
  // Where one language has a text, the other may have a group of them: only its own form can be changed.
  const isBelowText = (key: string) =>
    key.split('.').some((_, end, parts) => end && own.has(parts.slice(0, end).join('.')));
  return [...new Set([...own.keys(), ...original.keys()])].filter((key) => own.has(key) || !isBelowText(key));
}

/** A language that nobody has translated yet: the same keys without texts. */
export const emptied = (catalog: LocalizationCatalog): LocalizationCatalog =>
  JSON.parse(JSON.stringify(catalog), (_key, value: unknown) =>
    typeof value === 'string' ? '' : value,
  ) as LocalizationCatalog;
