import { expect, it } from 'vitest';
import { softHyphens } from './softHyphens';

it.each([
  ['Kyllingespecialiteter', 'Kyllin-ge-spe-cia-li-teter'],
  ['FROKOSTTALLERKEN', 'FROKOST-TAL-LERKEN'],
  ['Flødekartofler med smørristede svampe', 'Fløde-kar-to-fler med smør-ri-stede svampe'],
  ['Klassisk med cheddar', 'Klassisk med cheddar'],
])('parts only what is long: %s', (name, parted) => {
  expect(softHyphens(name).replaceAll('\u00ad', '-')).toBe(parted);
});
