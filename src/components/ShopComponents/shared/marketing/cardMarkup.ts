/**
 * Marketing cards are pieces of HTML that the back office writes. Two bindings are live in them, each with one text:
 * `@click="goTo('/shop-selection')"`, and `backImg('summer.jpg')` in `:src` or `style`, for a picture of the folder
 * "cards". They are read as data; nothing in a card ever runs.
 */
import { goTo as navigate } from '@/platform/navigation';
import { phone } from '@/platform/phone';
import { ownAddress } from '@/services/utils/address';
import { imageLoaderNew } from '@/services/utils/images';

const allowed = {
  ALLOWED_TAGS: (
    'a article b br button div em figcaption figure footer h1 h2 h3 h4 header hr i img li ol p section small span ' +
    'strong sub sup u ul'
  ).split(' '),
  // Styles may do as they like: the card's element keeps them inside.
  ALLOWED_ATTR: ['alt', 'data-link', 'height', 'href', 'src', 'style', 'title', 'width'],
  ALLOW_DATA_ATTR: false,
  RETURN_DOM_FRAGMENT: true as const,
};

const goToCall = /^\s*goTo\(\s*(['"])(.*?)\1\s*\)\s*;?\s*$/;
const backImgCall = /backImg\(\s*(['"])(.*?)\1\s*\)/g;

/** The card's elements, without anything that could run. The cleaner is loaded at its first use. */
export async function drawCard(
  markup: string,
  backImg: (fileName: string) => string = () => '',
): Promise<DocumentFragment> {
  const { default: cleaner } = await import('dompurify');
  // Parsed apart from the page: nothing in it loads before it is clean.
  const { body } = new DOMParser().parseFromString(markup, 'text/html');
  const withPictures = (text: string) => text.replace(backImgCall, (_call, _quote, file: string) => backImg(file));
  for (const element of body.querySelectorAll('*')) {
    const link = goToCall.exec(element.getAttribute('@click') ?? '')?.[2] ?? pageLink(element);
    if (link) element.setAttribute('data-link', link);
    for (const [from, to] of [
      [':src', 'src'],
      ['style', 'style'],
    ] as const) {
      const text = element.getAttribute(from);
      if (text) element.setAttribute(to, withPictures(text));
    }
  }
  const card = cleaner.sanitize(body, allowed) ?? new DocumentFragment();
  for (const element of card.querySelectorAll<HTMLElement>('[data-link]:not(a[href], button)')) {
    element.role = 'link';
    element.tabIndex = 0;
  }
  return card;
}

/** Ordinary links lead the same way as bound ones; those to mail or telephone are the browser's. */
const pageLink = (element: Element): string | undefined =>
  /^(https?:|\/)/i.test(element.getAttribute('href') ?? '') ? element.getAttribute('href')! : undefined;

export const linkOf = (target: EventTarget | null): string | undefined =>
  (target as Element | null)?.closest<HTMLElement>('[data-link]')?.dataset['link'];

/** What cards may do in the shop; a preview of them does less. */
export const cardBindings = {
  goTo(link: string): void {
    const path = innerPath(link, ownAddress());
    if (/^(https?:)?\/\//i.test(path) || path.startsWith('/api')) {
      phone.openExternal(new URL(link, ownAddress()).href);
    } else {
      void navigate(path.startsWith('/') ? path : `/${path}`);
    }
  },
  backImg: (fileName: string): string =>
    imageLoaderNew({ folderName: 'cards', imageLink: fileName, type: 'dynamic', allowOriginalFormat: true }),
};

/** Another host's address may begin with our own: "https://shop.dk" and "https://shop.dk.example". */
const innerPath = (link: string, own: string): string =>
  link.startsWith(own) && /^([/?#]|$)/.test(link.slice(own.length)) ? link.slice(own.length) : link;

/** "8T5", width and height, as a style's aspect ratio; nothing for any other text. */
export function aspectRatioOf(text = ''): string | undefined {
  const [width, height] = text.split('T').map(Number);
  return width && height ? `${width} / ${height}` : undefined;
}
