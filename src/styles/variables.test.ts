// @vitest-environment node
/** A variable that a brand's sheet lacks is missing in that brand alone, where nobody may look. */
import { readdirSync, readFileSync } from 'node:fs';
import { expect, it } from 'vitest';
import { templatesOf, tenantIds } from '@/config/tenants/tenantIds';

const root = new URL('../', import.meta.url);
const files = readdirSync(root, { recursive: true, encoding: 'utf8' }).filter((name) => /\.(vue|css)$/.test(name));
const textOf = (names: string[]) => names.map((name) => readFileSync(new URL(name, root), 'utf8')).join('\n');

/** The template that a file belongs to; none for what several share. */
const templateOf = (name: string): string | undefined =>
  /ShopComponents\/(?!shared\/)(\w+)|styles\/(gt\w+)/.exec(name)?.slice(1).join('') ||
  (name.startsWith('styles/default') ? 'defaultGlobalTemplate' : undefined);
const isOfBrand = (name: string): boolean => name.startsWith('styles/tid');

it.each(tenantIds)('tid%i.css gives what the brand’s screens ask for', (tenantId) => {
  const [own, others] = [`styles/tid${tenantId}.css`, files.filter((name) => !isOfBrand(name))];
  const templates: readonly (string | undefined)[] = [undefined, ...templatesOf(tenantId)];
  const shown = textOf([own, ...others.filter((name) => templates.includes(templateOf(name)))]);
  const given = textOf([own, ...others]);
  const asked = new Set([...shown.matchAll(/var\((--(?!v-)[\w-]+)\)/g)].map(([, name]) => name!));
  expect(asked.size).toBeGreaterThan(50);
  expect([...asked].filter((name) => !new RegExp(`${name}'?:`).test(given))).toEqual([]);
});
