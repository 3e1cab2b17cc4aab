import { mount } from '@vue/test-utils';
import { expect, it } from 'vitest';
import { Comment, h } from 'vue';
import { screensOf } from './screens';

const home = { render: () => h('main', 'Hjem') };
const waiting = { render: () => h(Comment) };
const twoElements = { render: () => [h('header'), h('main')] };
const screen = screensOf({
  '/src/components/gt2/Home-gt2.vue': async () => ({ default: home }),
  '/src/components/gt2/Basket-gt2.vue': async () => ({ default: twoElements }),
  '/src/components/gt2/Game-gt2.vue': async () => ({ default: waiting }),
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
  const frame = document.createElement('div');
  const page = mount(await screen('Game-gt2')(), { attachTo: frame });
  expect(frame.querySelector('[data-screen=Game-gt2]')).not.toBeNull();
  page.unmount();
  expect(frame.querySelector('[data-screen]')).toBeNull();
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
