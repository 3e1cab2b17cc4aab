/*
 * Tests markScreens with a real router in memory: a mounted page walks through four lazy screens,
 * and after each step the marked elements are read back. The steps share one page, so their order
 * matters.
 */
import { flushPromises, mount } from '@vue/test-utils';
import { expect, it } from 'vitest';
import { Comment, h } from 'vue';
import { createMemoryHistory, createRouter, RouterView } from 'vue-router';
import { markScreens } from './screens';

/** As the compiler leaves the file's name on a component. */
const screen = (__name: string, render: () => unknown) => ({ __name, render });
const screens = {
  '/': screen('Home-gt2', () => h('main', 'Hjem')),
  '/basket': screen('Basket-gt2', () => [h('header'), h('main')]),
  '/game': screen('Game-gt2', () => h(Comment)),
  '/map': screen('Map-gt2', () => h(Comment)),
};

it('writes on a screen’s element which file it is; one without an element yet has the one around it, until it leaves', async () => {
  const router = createRouter({
    history: createMemoryHistory(),
    routes: Object.entries(screens).map(([path, component]) => ({ path, component: async () => component })),
  });
  // Comes before the first push, because a screen is prepared while the router resolves it, before
  // its setup runs.
  markScreens(router);
  const page = mount({ render: () => h('div', [h(RouterView), h('p')]) }, { global: { plugins: [router] } });
  const marked = async (address: string) => {
    await router.push(address);
    await flushPromises();
    return page.findAll('[data-screen]').map(({ element }) => [element.tagName, element.getAttribute('data-screen')]);
  };
  expect(await marked('/')).toEqual([['MAIN', 'Home-gt2']]);
  expect(await marked('/basket')).toEqual([['HEADER', 'Basket-gt2']]);
  expect(await marked('/game')).toEqual([['DIV', 'Game-gt2']]);
  // Both screens render only a comment, so the mark on the shared DIV must change hands.
  expect(await marked('/map')).toEqual([['DIV', 'Map-gt2']]);
  // The DIV must have lost its mark, and a second visit marks MAIN again.
  expect(await marked('/')).toEqual([['MAIN', 'Home-gt2']]);
});
