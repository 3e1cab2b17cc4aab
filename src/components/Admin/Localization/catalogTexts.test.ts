/*
 * Checks that two nested catalogs are compared by flat dotted keys, and that a new language starts
 * with blank texts.
 */
import { expect, it } from 'vitest';
import { emptied, sharedKeys, textsOf } from './catalogTexts';

const danish = { common: { ok: 'OK', days: ['mandag', 'tirsdag'] }, basket: { empty: 'Kurven er tom' } };

it('lists the texts of both languages, and none that would replace another', () => {
  // `basket` is a text here and a group in Danish, so `basket.empty` is left out.
  const english = textsOf({ common: { ok: 'OK', thanks: 'Thank you' }, basket: 'Basket' });
  expect(sharedKeys(textsOf(danish), english).sort()).toEqual([
    'basket',
    'common.days.0',
    'common.days.1',
    'common.ok',
    'common.thanks',
  ]);
});

it('begins a language with every key, and keeps what is no text', () => {
  expect(emptied({ ...danish, amount: 3 } as never)).toEqual({
    common: { ok: '', days: ['', ''] },
    basket: { empty: '' },
    amount: 3,
  });
});
