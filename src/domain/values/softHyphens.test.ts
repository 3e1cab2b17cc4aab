/*
 * Checks where long Danish names get their soft hyphens; a plain hyphen replaces the invisible
 * character, so the expected texts can be read.
 */
import { expect, it } from 'vitest';
import { softHyphens } from './softHyphens';

it.each([
  ['Kyllingespecialiteter', 'Kyllinge-specia-li-teter'],
  ['FROKOSTTALLERKEN', 'FROKOST-TALLERKEN'],
  ['Hindbærshake og rugbrødschips', 'Hindbær-shake og rug-brøds-chips'],
  ['Hovedretter', 'Hoved-retter'],
  ['Klassisk med cheddar', 'Klassisk med cheddar'],
])('parts long names where a Dane would: %s', (name, parted) => {
  expect(softHyphens(name).replaceAll('\u00ad', '-')).toBe(parted);
});
