/*
 * Builds the list of page records for Kestrup, with the footer as the last record in the same
 * list. Each page is an ordered list of blocks, and the grids name their products by bare number.
 * Numbers from 741 up are made in this tenant's products, while the lower ones have to come from
 * the shared party food. Links between pages are plain paths that hold a page number, so
 * renumbering a page means changing those paths too.
 */
import { uid } from '../dish';
import { grid, header, hero, info, pagesOf, section } from '../retail/pages';

/**
 * Tenant 5 is bound here for the pages; the footer is not made through page and has to state its
 * tenant itself.
 */
const page = pagesOf(5, 'smagkestrup');

/** Kestrup writes its own footer; the other retail brands have the fixed one. */
const footer = (() => {
  const service = [
    { header: 'Kundeservice', link: 'https://kestrup.example/kontakt' },
    { name: 'Find din Kestrup', link: 'https://kestrup.example/butikker' },
    { name: 'Reklamationspolitik', link: 'https://kestrup.example/reklamation' },
    { name: 'Privatlivspolitik', link: 'https://kestrup.example/privatlivspolitik' },
    { name: 'Cookies', link: '/cookies' },
  ];
  // The allergen link leads to page 25 at the end of the categories, so that number has to stay in
  // step.
  const information = [
    { header: 'Information' },
    { name: 'Handelsbetingelser', link: '/handelsbetingelser/' },
    { name: 'Allergener', link: '/category/25?section=Allergener' },
  ];
  // The last column is a flag object and not an array of links, so a reader of the columns must
  // tell the two shapes apart. Desktop and mobile get the same array, and a change made in place
  // would show in both.
  const columns = [service, information, { showOpeningHoursColumn: true }];
  const element = { objType: 'FooterDefinition', desktopColumns: columns, mobileColumns: columns };
  // Number 90 stays clear of the page numbers, 1 to 6 and 25, which go through the same list.
  return { id: uid(90), extId: 90, tenantId: 5, name: 'Footer', objType: 'Info', isActive: true, elements: [element] };
})();

/**
 * Apart from T0, which holds nine products here, the number in a grid's name equals its count of
 * tiles: T6c has five products and one info card, and T12a has twelve products. Add or remove a
 * tile and the template name has to follow.
 */
export const categories = [
  page(
    1,
    'Forside',
    [
      hero('Fredag aften er dækket ind', 'Tapas, ost og vin sammensat i delikatessen. Du tænder lyset.', {
        routerLink: '/category/2',
      }),
      header('Lige til at sætte på bordet'),
      grid('T3c', 751, 410, 761),
      section('Tid5/InspirationStrip', { routerLink: '/category/5' }),
      grid(
        'T3a',
        752,
        205,
        info('Hele weekenden', 'Tre retter til to. Hent fredag, lørdag eller søndag.', {
          imageLink: 'festmenu.jpg',
          title: 'Weekendmenu',
          routerLink: '/category/3',
          layout: { weekendmenu: true, textOnImage: false, textAlign: 'bottom' },
        }),
      ),
    ],
    { isHomeCategory: true, metaDescription: 'Tapas, ost, vin og middag fra delikatessen i Kestrup.' },
  ),
  page(2, 'Tapas og ost', [
    header('Tapas og ost', 'Skåret, når du har bestilt.'),
    grid('T6c', 751, 409, info('Lad det stå', 'Tag fadet ud af køleskabet en halv time før, I spiser.'), 410, 752, 753),
    grid('T2a', 413, 754),
  ]),
  page(3, 'Middag', [
    header('Middag', 'Klar til ovnen og bordet.', { anchorName: 'Middag' }),
    grid('T4a', 741, 742, 743, 744),
    header('Til mange'),
    grid('T12a', 201, 202, 203, 204, 205, 206, 207, 208, 411, 412, 301, 415),
  ]),
  page(4, 'Vin', [
    header('Vin', 'Vores vinkyper vælger en ny hver fredag.'),
    section('Tid5/WineSelling'),
    grid('T6b', 761, 762, 763, 764, 765, 755),
  ]),
  page(5, 'Bagværk', [header('Bagværk'), grid('T0', 771, 772, 773, 405, 502, 503, 504, 505, 501)], {
    aliasPath: 'bagvaerk',
  }),
  page(6, 'Fra kajen', [header('Fra kajen', 'Fisk fra kajen lige udenfor.'), grid('T1a', 205)], {
    isSpecificForShops: [uid(1)],
  }),
  page(25, 'Inspiration', [section('Tid5/Inspiration')], { objType: 'Info' }),
  footer,
];
