// @vitest-environment node
/** Templates' sheets come after the common ones: a name that both give a meaning of its own would change shared parts. */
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
