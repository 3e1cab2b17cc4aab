/*
 * Mounts three back-office pages against canned, empty answers, opens each page's form for a new
 * rule and saves it untouched. The form must then show its hints in Danish. Only GET requests are
 * answered, so a save that got through to the server would fail the test.
 */
import { enableAutoUnmount, flushPromises } from '@vue/test-utils';
import { afterEach, expect, it, vi } from 'vitest';
import type { Component } from 'vue';
import { openBackOffice } from '../testBackOffice';
import CapacityRulesPrototypeMain from '../CapacityRulesPrototype/CapacityRulesPrototypeMain.vue';
import PunchCardRulesMain from '../PunchCardRules/PunchCardRulesMain.vue';
import PriceRulesMain from './PriceRulesMain.vue';

// `vi.hoisted` runs before the imports are evaluated, so modules that read these window values
// while loading already find them.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'admin' }));
enableAutoUnmount(afterEach);

it.each<[string, Component, string[]]>([
  [
    'Ny prisregel',
    PriceRulesMain,
    [
      'Skriv en dato, eller vælg ugedage. Ellers gælder reglen aldrig.',
      'Skriv rabatten. Ellers bliver intet billigere.',
      'Vælg varer. Ellers bliver intet billigere.',
    ],
  ],
  [
    'Nyt stempelkort',
    PunchCardRulesMain,
    [
      'Skriv et helt tal fra 1',
      'Vælg varer eller afdelinger. Ellers giver intet stempler.',
      'Vælg en gave. Ellers samler kunderne forgæves.',
    ],
  ],
  ['Ny kapacitetsregel', CapacityRulesPrototypeMain, ['Skriv et antal. Ellers begrænser reglen ikke noget.']],
])('%s: an empty rule is not stored, and says what would make it work', async (add, Page, texts) => {
  // Whatever else it sent would find no answer here, and fail the test.
  const { page } = await openBackOffice(Page, {
    answers: {
      'GET /api/price-rules': { data: [] },
      'GET /api/punch-card-rules': [],
      'GET /api/capacity-rules': { data: [] },
      'GET /api/shops': [],
      'GET /api/vouchers': [],
      'GET /api/departments': [],
    },
  });
  // Presses the button whose label is exactly `text`, and throws if there is none. Flushing first
  // lets the canned answers arrive and the buttons be drawn; flushing afterwards lets the form
  // open before the next press looks for "Gem".
  const press = async (text: string) => {
    await flushPromises();
    await page
      .findAll('button')
      .find((button) => button.text() === text)!
      .trigger('click');
    await flushPromises();
  };
  await press(add);
  await press('Gem');
  // A long form is drawn part by part.
  for (const text of texts) await vi.waitFor(() => expect(page.text()).toContain(text));
});
