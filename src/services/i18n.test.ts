/*
 * Checks which language a text is taken from and which plural form an amount gets, on a new
 * instance for each test, so that no chosen locale carries over.
 */
import { beforeEach, expect, it } from 'vitest';
import { createI18n } from './i18n';

let i18n: ReturnType<typeof createI18n<string>>;
beforeEach(() => {
  i18n = createI18n<string>('da');
  i18n.setCatalog('da', {
    a: { mail: 'Skriv til kontakt@brand.dk {nu}', hello: 'Hej {name}', orders: 'ingen | én ordre | {count} ordrer' },
  });
  // The empty text for orders counts as not translated, so English shows the Danish forms.
  i18n.setCatalog('en', { a: { hello: 'Hello {name}', orders: '' } });
});

it('shows the chosen language, then the brand’s own, then that a text is missing', () => {
  i18n.locale.value = 'en';
  expect(i18n.t('a.hello', { name: 'Åse' })).toBe('Hello Åse');
  expect(i18n.t('a.mail')).toBe('Skriv til kontakt@brand.dk {nu}');
  expect(i18n.tc('a.orders', 1)).toBe('én ordre');
  expect([i18n.t('a.none'), i18n.t('a'), i18n.t('a.constructor.name')]).toEqual(Array(3).fill('Translation missing!'));
});

it('takes the form that fits the amount', () => {
  expect([0, 1, 7].map((count) => i18n.tc('a.orders', count))).toEqual(['ingen', 'én ordre', '7 ordrer']);
});
