import { mount } from '@vue/test-utils';
import { expect, it } from 'vitest';
import { Comment, h, nextTick, shallowRef } from 'vue';
import { screensOf } from './screens';

const home = { render: () => h('main', 'Hjem') };
const waiting = { render: () => h(Comment) };
const twoElements = { render: () => [h('header'), h('main')] };
const screen = screensOf({
  '/src/components/gt2/Home-gt2.vue': async () => ({ default: home }),
  '/src/components/gt2/Basket-gt2.vue': async () => ({ default: twoElements }),
  '/src/components/gt2/Game-gt2.vue': async () => ({ default: waiting }),
  '/src/components/gt2/Spinner-gt2.vue': async () => ({ default: { render: () => h(Comment) } }),
});

it('finds a screen by its name, and writes the name on its element', async () => {
  expect(await screen('Home-gt2')()).toBe(home);
  expect(mount(await screen('Home-gt2')()).attributes('data-screen')).toBe('Home-gt2');
  expect(
    mount(await screen('Basket-gt2')())
      .find('[data-screen=Basket-gt2]')
      .exists(),
  ).toBe(true);
});

it('names a screen that has no element yet on the one around it, until it leaves', async () => {
  const shown = shallowRef(await screen('Game-gt2')());
  const page = mount({ render: () => h('div', [h(shown.value), h('p', 'Vælg noget')]) });
  expect(page.attributes('data-screen')).toBe('Game-gt2');
  shown.value = await screen('Spinner-gt2')();
  await nextTick();
  expect(page.attributes('data-screen')).toBe('Spinner-gt2');
  shown.value = await screen('Home-gt2')();
  await nextTick();
  expect(page.attributes('data-screen')).toBeUndefined();
});

const tables = import.meta.glob<string>('./routes/*.ts', { query: '?raw', import: 'default', eager: true });
const built = Object.keys(import.meta.glob('@/components/**/*.vue')).map((path) => path.match(/([^/]+)\.vue$/)![1]!);
it.each(Object.entries(tables))(
  '%s lists in its patterns just the screens that it names, and all are there',
  (_path, source) => {
    const listed = [...source.matchAll(/\{([^{}]+)\}\.vue/g)].flatMap(([, names]) => names!.split(','));
    const named = [...source.matchAll(/screen\('(.+?)'\)/g)].map(([, name]) => name);
    expect(listed.sort()).toEqual([...new Set(named)].sort());
    expect(listed.filter((name) => !built.includes(name))).toEqual([]);
  },
);
