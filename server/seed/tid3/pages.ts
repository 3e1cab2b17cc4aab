/*
 * Lays out the pages of tenant 3. Most are made by the shared page builder from a number, a title
 * and a list of blocks, while the pages for single towns are put together by hand, because they
 * are info categories with one header and one grid each. Dishes are placed by number, and links
 * lead to pages by number, anchor or alias.
 */
import { uid } from '../dish';
import { block, dropDown, grid, header, hero, info, pagesOf, section } from '../retail/pages';

/**
 * The town pages do not pass through this builder, so they set their tenantId and the name in
 * their titles themselves.
 */
const page = pagesOf(3, 'Lundo');

/** Found through the page of inspiration, not by the menu. */
const town = (extId: number, name: string, ...dishes: number[]) => ({
  ...{ id: uid(extId), extId, tenantId: 3, name: `Lundo i ${name}`, objType: 'Category' },
  ...{ isActive: true, isInfoCategory: true },
  elements: [header(`Lundo i ${name}`, 'Det bestiller de mest her i byen.'), grid('T3c', ...dishes)],
});

/**
 * The anchors 'Buffet' and 'Steg' on page 2 are what the drop-down's first two rows lead to. Towns
 * take their ids from the same numbers as the pages, so 21 and 22 are in use. A town's grid is a
 * T3c and needs exactly three dishes, although the parameter accepts any number. Page 7 belongs to
 * uid(2), which is Skive among this tenant's shops.
 */
export const categories = [
  page(
    1,
    'Forside',
    [
      hero('Hjemmelavet, men ikke af dig', 'Smørrebrød, lagkager og lune retter fra køkkenet i din lokale Lundo.', {
        routerLink: '/category/3',
      }),
      header('Til fødselsdagen'),
      grid('T3b', 504, 412, 731),
      section('Tid3/InspirationStrip'),
      header('Lige til at sætte på bordet'),
      grid(
        'T3c',
        202,
        409,
        info(
          'Bestil i god tid',
          'Vi laver maden, når du har bestilt den. Derfor skal vi kende din ordre, før du henter den.',
          { imageLink: 'butik.jpg', routerLink: '/shops' },
        ),
      ),
      section('Tid3/LeafletSection', {
        title: 'Ugens Lundo',
        description: 'Se, hvad der er billigt lige nu.',
        imageLink1: 'https://lundo.example/ugens-avis',
        imageUrl1: 'ugens-avis.jpg',
        buttonLink: 'https://lundo.example/festmad.pdf',
      }),
      section('Tid3/MobileAppSection', { title: 'Festmad i lommen' }),
    ],
    { isHomeCategory: true, metaDescription: 'Smørrebrød, kager og lune retter fra din lokale Lundo.' },
  ),
  page(2, 'Fest', [
    header('Fest', 'Til ti gæster eller til hundrede.', { anchorName: 'Buffet' }),
    grid('T3a', 201, 206, 207),
    header('Fra ovnen', '', { anchorName: 'Steg' }),
    grid('T4a', 203, 202, 204, 205),
    block('StaticInfoBlock', {
      img: { folder: '5T2', name: 'flæskesteg.jpg' },
      backgroundColor: '#a3271a',
      description: 'Vi regner med 200 g kød til hver gæst. Så er der også til natmad.',
      title: 'Hvor meget skal I bruge?',
      routerLink: '/category/20',
    }),
  ]),
  page(3, 'Smørrebrød', [
    header('Smørrebrød', 'Smurt samme morgen på groft rugbrød.'),
    grid('T4b', 411, 412, 413, 409),
    grid('T3c', 301, 405, 415),
  ]),
  page(4, 'Kager', [
    header('Kager', 'Bagt samme morgen.'),
    grid('T9a', 731, 501, 502, 503, 504, 505, 732, 733, 734),
    grid('T2a', 735, 736),
  ]),
  page(
    5,
    'Hverdagsmad',
    [header('Hverdagsmad', 'Når ingen orker at lave mad.'), grid('T5b', 721, 722, 723, 724, 725)],
    {
      aliasPath: 'hverdagsmad',
    },
  ),
  dropDown(
    page,
    6,
    'Hvad fejrer I?',
    [
      ['Konfirmation', 2, 'Buffet'],
      ['Søndagssteg', 2, 'Steg'],
      ['Børnefødselsdag', 4],
    ],
    { hideOnKiosk: true },
  ),
  page(7, 'Kun i Skive', [header('Kun i Skive', 'Muslinger og østers fra fjorden.'), grid('T1a', 413)], {
    isSpecificForShops: [uid(2)],
  }),
  town(21, 'Ribe', 202, 409, 504),
  town(22, 'Faaborg', 205, 412, 731),
  page(20, 'Inspiration', [section('Tid3/Inspiration')], { objType: 'Info', hideOnKiosk: true }),
];
