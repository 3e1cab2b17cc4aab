/*
 * Mounts the card with a piece of markup and checks what is left of it after cleaning, and where a
 * click or the Enter key leads. The shop's own bindings and the reading of aspect ratios are then
 * called directly, without a card. Navigation is one mock shared by all tests here, so whichever
 * of it and the phone's openExternal was called tells a page of the shop from an outside address.
 */
import { mount } from '@vue/test-utils';
import { afterEach, expect, it, vi } from 'vitest';
import { phone } from '@/platform/phone';
import { aspectRatioOf, cardBindings } from './cardMarkup';
import MarketingCard from './MarketingCard.vue';

/**
 * Mock factories are moved above the imports, so the function they hand out has to be hoisted with
 * them.
 */
const navigate = vi.hoisted(() => vi.fn());
vi.mock('@/platform/navigation', () => ({ goTo: navigate }));
// The rows below read the first recorded call; one left over from an earlier row would be taken
// for theirs.
afterEach(() => vi.clearAllMocks());

async function draw(template: string) {
  const goTo = vi.fn();
  const card = mount(MarketingCard, { props: { template, goTo, backImg: (file: string) => `/cards/${file}` } });
  // The cleaner is loaded by a dynamic import, so the card is still empty right after mounting.
  await vi.waitFor(() => expect(card.element.childNodes).not.toHaveLength(0));
  return { card, goTo };
}

it('binds links and pictures, and nothing else', async () => {
  const { card, goTo } = await draw(
    `<div @click="goTo('/shop-selection')" onclick="alert(1)" style="background: url(backImg('sky.jpg'))">
      <img :src="backImg('burger.png')" onerror="alert(1)"><b :title="secret">Ny</b>{{ secret }}
      <script>alert(1)</script><iframe src="/admin"></iframe><a href="javascript:alert(1)">Her</a>
    </div>`,
  );
  const markup = card.html();
  expect(markup).toContain('src="/cards/burger.png"');
  expect(markup).toContain('/cards/sky.jpg');
  expect(markup).not.toMatch(/alert|script|iframe|onclick|:title/);
  // The b has no link of its own: the nearest ancestor with data-link, the outer div, supplies it.
  // That div is also what gets the role and the tab stop for the keyboard.
  await card.get('b').trigger('click');
  await card.get('[role=link]').trigger('keydown', { key: 'Enter' });
  expect(goTo.mock.calls).toEqual([['/shop-selection'], ['/shop-selection']]);
});

// Our own origin is cut off first: with "?a=1" behind it, "?a=1" remains and gets a slash in
// front.
it.each([
  [`${location.origin}/category/5`, '/category/5', undefined],
  [`${location.origin}?a=1`, '/?a=1', undefined],
  ['/shop-selection', '/shop-selection', undefined],
  ['/api/terms', undefined, `${location.origin}/api/terms`],
  [`${location.origin}/api/terms`, undefined, `${location.origin}/api/terms`],
  // Begins with our own address, and is another site.
  [`${location.origin}1/x`, undefined, `${location.origin}1/x`],
  ['HTTPS://news.example/', undefined, 'https://news.example/'],
])('%s leads to the page %s or outside to %s', (link, page, outside) => {
  const open = vi.spyOn(phone, 'openExternal').mockImplementation(() => undefined);
  cardBindings.goTo(link);
  expect([navigate.mock.calls[0]?.[0], open.mock.calls[0]?.[0]]).toEqual([page, outside]);
  open.mockRestore();
});

// An empty half becomes 0 and a word NaN; both count as missing, so "8T" gives no ratio.
it.each([
  ['8T5', '8 / 5'],
  ['8T', undefined],
  ['', undefined],
  ['wide', undefined],
])('reads the aspect ratio "%s" as %s', (text, ratio) => expect(aspectRatioOf(text)).toBe(ratio));
