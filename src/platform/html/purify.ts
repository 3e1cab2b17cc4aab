import createPurifier from 'dompurify';

/** Plain text markup only: no scripts, forms, frames or styles, and nothing that the application's own code looks for. */
const allowed = {
  ALLOWED_TAGS: 'a b br div em h1 h2 h3 h4 hr i img li ol p small span strong sub sup u ul'.split(' '),
  ALLOWED_ATTR: ['alt', 'height', 'href', 'src', 'title', 'width'],
  ALLOW_ARIA_ATTR: false,
  ALLOW_DATA_ATTR: false,
};

const isLink = (element: Element): element is HTMLAnchorElement => element.localName === 'a';

/** One of our own: what it does to links is for nobody else. */
const purifier = createPurifier(window);

/** Links lead within the shop, to secure pages (beside the shop, which they learn nothing of), to mail and telephone. */
purifier.addHook('afterSanitizeAttributes', (element) => {
  if (!isLink(element) || element.origin === location.origin) return;
  if (element.protocol === 'https:') {
    element.target = '_blank';
    element.rel = 'noopener noreferrer';
  } else if (!['mailto:', 'tel:'].includes(element.protocol)) element.removeAttribute('href');
});

export const purify = (html: string): string => purifier.sanitize(html, allowed);
