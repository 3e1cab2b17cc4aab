// @vitest-environment node
/**
 * Templates' sheets come after the common ones: a name that both give a meaning of its own would change shared parts. And
 * what only a shared part dresses is its own to change: templates give the variables that it leaves open.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { expect, it } from 'vitest';

const folder = new URL('.', import.meta.url);

/** Classes that a sheet dresses wherever they stand: ".tile", but not ".page .tile". */
function classesOf(file: string): string[] {
  const css = readFileSync(new URL(file, folder), 'utf8').replace(/\/\*[^]*?\*\//g, '');
  const selectors = [...css.matchAll(/(?:^|[{};])\s*([^{};@]+)\{/g)].flatMap(([, list]) => list!.split(','));
  return selectors.flatMap((selector) => /^\s*\.([\w-]+)(?::[\w-]+)*\s*$/.exec(selector)?.[1] ?? []);
}

const common = ['base.css', 'shop.css'].flatMap(classesOf);
const templates = readdirSync(folder).filter((file) => /^(gt|default).*\.css$/.test(file));

it.each(templates)('%s leaves the names of shared parts alone', (file) => {
  expect(common.length).toBeGreaterThan(50);
  expect(classesOf(file).filter((name) => common.includes(name))).toEqual([]);
});

const components = new URL('../components/ShopComponents/', import.meta.url);
const parts = readdirSync(components, { recursive: true, encoding: 'utf8' }).filter((name) =>
  /\.(vue|css)$/.test(name),
);
const styleOf = (name: string): string => {
  const text = readFileSync(new URL(name, components), 'utf8');
  return name.endsWith('.css') ? text : (text.split('<style')[1] ?? '');
};
const namesIn = (css: string): string[] =>
  [...css.replace(/\/\*[^]*?\*\//g, '').matchAll(/\.([a-z][\w-]*)/g)].map(([, name]) => name!);

it('no template reaches into a shared part', () => {
  const sheets = ['base.css', 'shop.css'].map((file) => readFileSync(new URL(file, folder), 'utf8'));
  const known = new Set(sheets.flatMap(namesIn));
  const isShared = (name: string) => name.startsWith('shared');
  const inside = new Set(parts.filter(isShared).flatMap((part) => namesIn(styleOf(part))));
  expect(inside.size).toBeGreaterThan(50);
  const reaches = parts
    .filter((part) => !isShared(part))
    .flatMap((part) => [...styleOf(part).matchAll(/:deep\(.*/g)].map(([selector]) => `${part} ${selector}`));
  expect(reaches.filter((line) => namesIn(line).some((name) => inside.has(name) && !known.has(name)))).toEqual([]);
});
