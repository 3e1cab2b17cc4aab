/*
 * Checks how legal texts are shown and numbered: links in a paragraph open outside the app, and
 * titles get their numbers from their place.
 */
import { expect, it } from 'vitest';
import { fakePhone } from '@/platform/phone/fakePhone';
import { openStore } from '@/store/testStore';
import { showScreen } from '../pages/testScreen';
import { numbered } from './legalArticle';
import LegalText from './LegalText.vue';

it('opens links outside, so that the order stays on the screen', async () => {
  const { openExternal } = fakePhone();
  const article = {
    title: 'Betingelser',
    sections: [{ text: ['Skriv til [os](mailto:os@example.com), [ikke] til dem.'] }],
  };
  const { page, press, address } = await showScreen(LegalText, (await openStore()).store, { props: { article } });
  // Brackets without an address behind them stay plain text. Line breaks and runs of spaces are
  // folded before comparing.
  expect(page.get('p').text().replace(/\s+/g, ' ')).toBe('Skriv til os, [ikke] til dem.');
  await press('os');
  expect(openExternal).toHaveBeenCalledExactlyOnceWith('mailto:os@example.com');
  expect(address()).toBe('/');
});

it('numbers sections and their parts', () => {
  const sections = numbered([
    { title: 'A', text: [] },
    { title: 'B', text: [], parts: [{ title: 'C', text: [] }, { text: ['closing'] }] },
  ]);
  // `\s` also matches the non-breaking spaces after a number. The untitled second part gets no
  // "2.2", its title stays undefined.
  expect(sections.map(({ title }) => title?.replace(/\s+/g, ' '))).toEqual(['1. A', '2. B', '2.1 C', undefined]);
});
