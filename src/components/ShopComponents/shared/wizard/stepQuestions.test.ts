/*
 * Tests which groups each step of a menu's configuration asks for, and to which step a paying
 * customer is led. One menu in two sizes serves the first two tests; `chosen` fills it in and
 * hands it over as the unit that the step functions take. The last test covers the text by which
 * `findUnseen` compares choices.
 */
import { expect, it } from 'vitest';
import { catalog, choose, from, group, product } from '@/domain/catalog/testCatalog';
import { lacksOf } from '@/domain/selections/lacks';
import { choicesAsText } from '../choices/chosen';
import { findUnseen, groupsOfDish, hasOwnStep } from './stepQuestions';
import type { AskedUnit } from './stepQuestions';
import type { WizardStep } from './wizardSteps';

/**
 * Ties a group to one size. Its type picks the step: "drinks" goes to DRINKS, an empty one to
 * EXTRAS, and a group without a type is left to the dish.
 */
const inSize = (optionIndex: number, groupType: string) => ({
  groupType,
  showIfConfigurationOptionSelected: { configurationId: 'size', optionIndex },
});
const sizes = { appearanceType: 'tile', options: [{ name: 'Mellem' }, { name: 'Stor' }] };
const products = [
  ...['burger', 'cola', 'water', 'large cola', 'dip'].map((id) => product(id, 10)),
  product('menu', 0, {
    departmentId: 2,
    configurations: [{ id: 'size', name: 'size', appearance: 'switches', options: sizes }],
    groups: [
      { ...group('main', ['burger'], { defaultSelected: 'burger' }), appearance: 'single' },
      { ...group('sauce', ['dip'], { minQuantity: 1 }), appearance: 'radiobuttons' },
      { ...group('sides', ['dip'], { minQuantity: 2 }), appearance: 'amount' },
      group('drink', ['cola', 'water'], inSize(0, 'drinks')),
      group('large drink', ['large cola'], inSize(1, 'drinks')),
      { ...group('dips', ['dip'], { ...inSize(0, ''), minQuantity: 1 }), appearance: 'amount' },
    ],
  }),
];
const menu = catalog(products).getProduct('menu');
const steps: WizardStep[] = ['SIZE', 'GROUPS_CONFIGS', 'DRINKS', 'EXTRAS'];

/** "Mellem" with a cola, unless it says otherwise. */
function chosen({ size = 0, drink = 'cola', dips = 0, sauce = 'dip' } = {}): AskedUnit {
  // "sides" gets a place without a choice, because `groupsOfDish` drops groups that the selection
  // has no place for.
  const selection = choose('menu', 1, {
    configurations: [{ configurationId: 'size', selectedValue: size }],
    groups: [
      from('sauce', sauce),
      from('sides'),
      size ? from('large drink', 'large cola') : from('drink', drink),
      from('dips', ...(dips ? [{ productId: 'dip', quantity: dips }] : [])),
    ],
  });
  const lacks = lacksOf(menu, selection);
  // `offered` returns each group unchanged, so nothing is sold out here.
  return { product: menu, selection, lacks, offered: (one) => one, deliveryChoice: 1, steps };
}

it('asks with the dish what no other step of its menu does', () => {
  expect(groupsOfDish(chosen()).map(({ id }) => id)).toEqual(['sauce', 'sides']);
  // `hasOwnStep` looks at the group type alone and not at the size, so the drinks of both sizes
  // are listed.
  expect(menu.groups!.filter((one) => hasOwnStep(one, steps)).map(({ id }) => id)).toEqual([
    'drink',
    'large drink',
    'dips',
  ]);
});

const everyStep = (unit: AskedUnit) => Object.fromEntries(steps.map((step) => [step, unit]));
type Known = Partial<Record<WizardStep, AskedUnit>>;
// Each row gives the unit, the customer's step, what was chosen when they last saw each step, and
// the step expected. In another size, DRINKS asks for "large drink", of which the known selection
// has nothing, so the two differ and the way leads there. Untaken dips equal the empty choice of a
// step never seen, so EXTRAS is passed over.
it.each<[string, AskedUnit, WizardStep, Known, WizardStep | undefined]>([
  ['a new menu whose size nobody has taken', chosen(), 'SIZE', {}, 'SIZE'],
  ['a new menu whose drink nobody has seen', chosen(), 'GROUPS_CONFIGS', { SIZE: chosen() }, 'DRINKS'],
  ['one whose dips nobody has taken', chosen(), 'DRINKS', {}, undefined],
  ['one with dips that nobody has seen', chosen({ dips: 1 }), 'DRINKS', {}, 'EXTRAS'],
  ['one whose every step was seen', chosen(), 'SIZE', everyStep(chosen()), undefined],
  ['an ordered menu in another size', chosen({ size: 1 }), 'GROUPS_CONFIGS', everyStep(chosen()), 'DRINKS'],
  ['one with another sauce than was ordered', chosen({ sauce: '' }), 'SIZE', everyStep(chosen()), 'GROUPS_CONFIGS'],
  [
    'one that got another drink on the step of the drinks',
    chosen({ drink: 'water' }),
    'GROUPS_CONFIGS',
    { ...everyStep(chosen()), DRINKS: chosen({ drink: 'water' }) },
    undefined,
  ],
])('leads who pays for %s to what they have not seen', (_what, unit, current, known, unseen) => {
  expect(findUnseen(unit, current, (step) => known[step]?.selection)).toBe(unseen);
});

it('takes choices for the same in whichever order they were made', () => {
  const [one, two] = [{ productId: 'dip', quantity: 1 }, 'cola'];
  // Were order to count, `findUnseen` would lead customers back to a step where nothing has
  // changed.
  expect(choicesAsText([from('extras', one!, two!)])).toBe(choicesAsText([from('extras', two!, one!)]));
  expect(choicesAsText([from('extras', one!)])).not.toBe(choicesAsText([from('extras', two!)]));
});
