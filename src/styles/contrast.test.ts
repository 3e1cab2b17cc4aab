// @vitest-environment node
/** Every pair of colours that stands on each other, in each brand, by WCAG 2.2 AA. */
import { readFileSync } from 'node:fs';
import { expect, it } from 'vitest';
import { tenantIds } from '@/config/tenants/tenantIds';

const TEXT = 4.5;
const EDGE = 3;
const pairs: [front: string, back: string, least: number][] = [
  ['on-ground', 'ground', TEXT],
  ['on-ground-muted', 'ground', TEXT],
  ['on-ground', 'ground-tint', TEXT],
  ['on-ground-muted', 'ground-tint', TEXT],
  ['text', 'surface', TEXT],
  ['text', 'tint', TEXT],
  ['muted', 'surface', TEXT],
  ['muted', 'tint', TEXT],
  ['link', 'surface', TEXT],
  ['success', 'surface', TEXT],
  ['danger', 'surface', TEXT],
  ['on-accent', 'accent', TEXT],
  ['on-chosen', 'chosen', TEXT],
  ['on-deal', 'deal', TEXT],
  ['on-off', 'off', TEXT],
  ['on-menu', 'menu', TEXT],
  ['menu-active', 'menu', TEXT],
  ['on-bar', 'bar', TEXT],
  ['edge', 'surface', EDGE],
  ['chosen', 'surface', EDGE],
  ['focus', 'focus-halo', EDGE],
];

type Look = Record<string, string>;

/** The colours of each block of a brand's file; a later block changes some of the first one's. */
function readLooks(css: string): Look[] {
  const blocks = css
    .split('}')
    .map((block): Look =>
      Object.fromEntries([...block.matchAll(/--([\w-]+):\s*([^;]+);/g)].map((found) => found.slice(1))),
    )
    .filter((block) => block.ground);
  // A variable takes over another one's value where it is set: later changes of that one don't reach it.
  const [first = {}, ...others] = blocks.map((block) =>
    Object.fromEntries(
      Object.entries(block).map(([name, value]) => [
        name,
        value.replace(/^var\(--([\w-]+)\)$/, (_, other) => block[other]!),
      ]),
    ),
  );
  return [first, ...others.map((block) => ({ ...first, ...block }))];
}

function luminance(color = ''): number {
  const channels = /^#(..)(..)(..)$/
    .exec(color)
    ?.slice(1)
    .map((channel) => parseInt(channel, 16) / 255);
  if (!channels) throw new Error(`"${color}" is no colour`);
  const [red, green, blue] = channels.map((part) => (part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4));
  return 0.2126 * red! + 0.7152 * green! + 0.0722 * blue!;
}

it.each(tenantIds)('tid%i.css can be read', (tenantId) => {
  const looks = readLooks(readFileSync(new URL(`tid${tenantId}.css`, import.meta.url), 'utf8'));
  expect(looks).toHaveLength(tenantId === 100 ? 2 : 1);
  const tooWeak = looks.flatMap((look) =>
    pairs.filter(([front, back, least]) => {
      const [dark, light] = [luminance(look[front]), luminance(look[back])].sort((a, b) => a - b);
      return (light! + 0.05) / (dark! + 0.05) < least;
    }),
  );
  expect(tooWeak).toEqual([]);
});
