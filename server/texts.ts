/** Translation catalogs: the files of `texts/<language>` merged deeply, with the back office's changes laid over them. */
import { existsSync, readFileSync, readdirSync } from 'node:fs';
import { join } from 'node:path';

export interface Catalog {
  [key: string]: string | Catalog;
}

const folder = join(import.meta.dirname, 'texts');

export function merge(below: Catalog, above: Catalog): Catalog {
  const merged = { ...below };
  for (const [key, text] of Object.entries(above)) {
    const old = merged[key];
    merged[key] = typeof text === 'object' && typeof old === 'object' ? merge(old, text) : text;
  }
  return merged;
}

/** What has to be laid over the catalog `below` to get the texts of `wanted`. */
export function changesOf(below: Catalog, wanted: Catalog): Catalog {
  const changes: Catalog = {};
  for (const [key, text] of Object.entries(wanted)) {
    const old = below[key];
    if (typeof text !== 'object') {
      if (text !== old) changes[key] = text;
      continue;
    }
    const deeper = changesOf(typeof old === 'object' ? old : {}, text);
    if (Object.keys(deeper).length) changes[key] = deeper;
  }
  return changes;
}

/** Without the texts that say nothing. */
export const withoutBlanks = (texts: Catalog): Catalog =>
  Object.fromEntries(
    Object.entries(texts)
      .filter(([, text]) => typeof text !== 'string' || text.trim())
      .map(([key, text]) => [key, typeof text === 'object' && text ? withoutBlanks(text) : text]),
  );

/** The texts of the languages, later ones over earlier ones. Read anew each time: a text shows as soon as it is saved. */
export const readTexts = (...languages: string[]): Catalog =>
  languages.flatMap(filesOf).reduce<Catalog>((all, file) => merge(all, read(file)), {});

const filesOf = (language: string): string[] => {
  const place = join(folder, language);
  if (!/^\w+$/.test(language) || !existsSync(place)) return [];
  const names = readdirSync(place).filter((name) => name.endsWith('.json'));
  return names.sort().map((name) => join(place, name));
};

function read(file: string): Catalog {
  try {
    return JSON.parse(readFileSync(file, 'utf8')) as Catalog;
  } catch (error) {
    throw new Error(`${file} holds no valid JSON`, { cause: error });
  }
}
