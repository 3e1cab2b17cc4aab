/*
 * Checks picture addresses, gallery order, folder lookup and colour conversion against a store
 * that knows nothing but the image host. Where log entries are expected, a spy catches and counts
 * them, which keeps the output quiet and proves that the trouble is reported.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { Store } from '@/store/core';
import { session } from '../session';
import { getBackImages, getImageFolder, imageLoader, imageLoaderNew } from './images';
import { hexToRGB } from './hexToRGB';
import { mainProductImage } from './mainImage';

const root = 'https://cdn.test/dynamic/tid2/images';
beforeEach(() => session.start({ getters: { imageCDNRoot: 'https://cdn.test' } } as unknown as Store));

it.each([
  { link: 'my burger.png', keep: false, file: 'my%20burger.jpg' },
  { link: 'burger.png', keep: true, file: 'burger.png' },
  { link: '', keep: false, file: 'filler.jpg' },
  { link: undefined, keep: true, file: 'filler.jpg' },
])('loads $link as $file', ({ link, keep, file }) => {
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {});
  expect(imageLoader('8T5', link, { id: 7, name: 'Burger' }, 'dynamic', keep)).toBe(`${root}/8T5/${file}`);
  // A missing link is logged twice: once with its owner, once as an error with the folder.
  expect(logged).toHaveBeenCalledTimes(link ? 0 : 2);
  logged.mockRestore();
});

it('asks for the size that is known', () => {
  const address = (size: object) => imageLoaderNew({ imageLink: 'a.jpg', type: 'dynamic', ...size });
  // The side that is not known is sent as 0.
  expect([address({ width: 320 }), address({ height: 200 }), address({})]).toEqual([
    `${root}/a.jpg?d=320x0`,
    `${root}/a.jpg?d=0x200`,
    `${root}/a.jpg`,
  ]);
});

it('orders a product’s pictures for a gallery', () => {
  // The bare link counts as lying in 8T5, a default folder, and so comes first; with kiosk
  // pictures on, the order turns round. The small pictures stay, because the channel here is no
  // kiosk.
  const imageLinks = ['8T7/a.png', 'b.png'];
  expect(getBackImages({ imageLinks })).toEqual([`${root}/8T5/b_thumb.png`, `${root}/8T7/a_thumb.png`]);
  expect(getBackImages({ imageLinks }, true, true)[0]).toBe(`"${root}/8T7/a_thumb.png"`);
});

it('finds the folder of a picture', () => {
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {});
  const folder = (imgUrl: string) => getImageFolder({ tenantId: 2, imgUrl, tenantFolderMap: { 2: '8T5' } });
  // Only "foo" is logged, as an unknown folder; it and the bare link both get the tenant's folder.
  expect([folder('8T5/x.png'), folder('foo/x.png'), folder('x.png')]).toEqual(['', '8T5', '8T5']);
  expect(logged).toHaveBeenCalledOnce();
  logged.mockRestore();
  const tall = { UIHint: { fullHeightImage: true }, options: { imageIndexForS1: 1 } };
  expect(mainProductImage({ imageLinks: ['a.png', 'b.png'], ...tall })).toBe(`${root}/8T7/b.jpg`);
  expect(mainProductImage({ imageLinks: ['8T5/a.png'] })).toBe(`${root}/8T5/a.jpg`);
});

it('reads six-digit colours only', () => {
  expect(hexToRGB('#ff8000', 0.5)).toBe('rgba(255, 128, 0, 0.5)');
  // "#gg0000" has the right length but starts with no hexadecimal digit.
  expect(['#fff', 'red', '#gg0000'].map((colour) => hexToRGB(colour))).toEqual([undefined, undefined, undefined]);
});
