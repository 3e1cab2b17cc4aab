import { mount } from '@vue/test-utils';
import { expect, it, vi } from 'vitest';
import SafeHtml from './SafeHtml.vue';
import SearchHighlight from './SearchHighlight.vue';

it.each([
  ['Vesterbrogade 12', 'vester', ['', '*Vester', 'brogade 12']],
  ['Aarhus C', '  aarhus   c  ', ['', '*Aarhus', ' ', '*C', '']],
  ['Søby (havn)', '(HAVN) .', ['Søby ', '*(havn)', '']],
  ['Aarhus C', '   ', ['Aarhus C']],
  ['', 'aarhus', []],
])('marks in "%s" the words of "%s"', (msg, search, parts) => {
  const wrapper = mount(SearchHighlight, { props: { msg, search, effect: 'highlight' } });
  const shown = wrapper
    .findAll('span > span')
    .map((part) => (part.classes('highlight') ? '*' : '') + part.element.textContent);
  expect(shown).toEqual(parts);
});

it('shows the bare text of foreign markup until it is cleaned', async () => {
  const wrapper = mount(SafeHtml, { props: { html: 'Sprød <b onclick="alert(1)">kylling</b> &amp; salat' } });
  expect(wrapper.html()).toBe('<div>Sprød kylling &amp; salat</div>');
  await vi.waitFor(() => expect(wrapper.html({ raw: true })).toContain('<b>kylling</b> &amp; salat'));
});

it.each([
  ['https://example.com/a', { href: 'https://example.com/a', target: '_blank', rel: 'noopener noreferrer' }],
  ['/basket', { href: '/basket' }],
  ['mailto:shop@example.com', { href: 'mailto:shop@example.com' }],
  ['http://example.com', {}],
  ['javascript:alert(1)', {}],
])('a link to %s gets %o', async (href, attributes) => {
  const wrapper = mount(SafeHtml, { props: { html: `<a href="${href}">Læs mere</a>` } });
  await vi.waitFor(() => expect(wrapper.get('a').attributes()).toEqual(attributes));
});
