/*
 * Lays out the pages of tenant 2, from the front page to the ones on food, fish and the kitchens
 * themselves. A page is made from a number, a title, a list of blocks and, where needed, settings
 * such as an alias or the shops that show it. Grids place dishes by number: those from 701 up are
 * the tenant's own, the lower ones come with the shared party food. Pages refer to one another by
 * number, anchor or alias, so a change to one of these has to be followed through the links on the
 * other pages.
 */
import { uid } from '../dish';
import { block, dropDown, emptySlot, grid, header, hero, info, pagesOf, section } from '../retail/pages';

/**
 * The builder is kept in a constant because dropDown takes it as its first argument, which puts
 * the menu entry under the same tenant as the pages.
 */
const page = pagesOf(2, 'Marvik');

/**
 * The digit in a grid's name is its number of cells: T7a takes seven, and an info box counts as
 * one. The wine page has three bottles in a T4a, so emptySlot fills the fourth. A link such as
 * /category/2?section=Jul needs a header with the anchorName 'Jul' on page 2, and the drop-down's
 * row for Julefrokost leads to that same anchor; a row without a third value, like
 * Børnefødselsdag, names just the page. The link /tapas-og-ost works through the aliasPath of page
 * 5. Page 8 is tied to uid(1), the shop in Strandby, as its title says.
 */
export const categories = [
  page(
    1,
    'Forside',
    [
      hero('Vi dækker bord til festen', 'Hele menuer, fade og kager lavet i dit Marvik. Hent det klar til bordet.', {
        routerLink: '/category/2',
      }),
      header('Mest bestilt til konfirmation'),
      grid('T3c', 201, 711, 503),
      block('InfoSection', {
        header: 'Hvad skal I fejre?',
        columns: 3,
        items: [
          {
            title: 'Fødselsdag',
            description: 'Lagkager, boller og kagemænd, bagt samme morgen.',
            imageLink: 'lagkage.jpg',
            routerLink: '/category/4',
          },
          {
            title: 'Julefrokost',
            description: 'Det hele på ét fad, eller ret for ret.',
            imageLink: 'smørrebrød.jpg',
            routerLink: '/category/2?section=Jul',
          },
          {
            title: 'Fredag aften',
            description: 'Ost og tapas til dem, der bliver længe.',
            imageLink: 'tapas.jpg',
            routerLink: '/tapas-og-ost',
          },
        ],
      }),
      block('PromoMenu', {
        items: [
          {
            img: 'laks.jpg',
            title: 'Forår på fadet',
            description: 'Bagt laks med citron og nye kartofler. Vi pakker den, så den holder hele vejen hjem.',
          },
          {
            img: 'oksesteg.jpg',
            imgPosition: 'right',
            title: 'Mørbrad til mange',
            description: 'Rosastegt og skåret for. Sæt den på bordet, eller lun den efter varmevejledningen.',
          },
        ],
        menuLink: '/category/2',
      }),
    ],
    { isHomeCategory: true, metaDescription: 'Festmad fra køkkenet i dit Marvik: buffeter, fade og kager.' },
  ),
  page(2, 'Buffet og menuer', [
    header('Buffet og menuer', 'Til ti gæster eller til hundrede. Alt er lavet fra bunden og klar til bordet.', {
      imageLink: 'menus.svg',
      hasMobileImage: true,
      isHeader: true,
      buttons: [{ title: 'Hent festguiden', href: 'https://marvik.example/festguide' }],
    }),
    header('Buffet', '', { anchorName: 'Buffet' }),
    grid('T5a', 201, 206, 204, 704, 712),
    header('Menuer', '', { anchorName: 'Menuer' }),
    grid('T4a', 701, 202, 203, 706),
    block('StaticInfoBlock', {
      plainText: true,
      backgroundColor: '#4a1238',
      description: 'Er I mere end 40, så ring til os. Vi hjælper med at regne ud, hvor meget I skal bruge.',
      title: 'Store selskaber',
    }),
    header('Til julefrokosten', '', { anchorName: 'Jul' }),
    grid(
      'T3a',
      702,
      info('Skal det være varmt?', 'Vi kan udlevere maden varm i de fleste butikker.', { routerLink: '/shops' }),
      208,
    ),
    header('Små retter'),
    grid('T7a', 703, 705, 207, 205, 409, 412, 413),
  ]),
  page(3, 'Smørrebrød', [
    header('Smørrebrød', 'Smurt samme morgen på rugbrød fra vores egen bager.'),
    grid('T4b', 411, 711, 713, 412),
    grid('T3b', 301, 405, 415),
  ]),
  page(4, 'Kager', [
    header('Kager', 'Bagt samme morgen.'),
    grid('T6b', 502, 501, 503, 504, 505, 715),
    grid('T2a', 714, info('Flag til kagen', 'Læg dem i kurven i butikken. De står ved bageren.')),
  ]),
  page(
    5,
    'Tapas og ost',
    [
      header('Tapas og ost'),
      grid('T3c', 409, 410, 413),
      grid('T1a', info('Ost bagefter', 'Læg et ostebord til, når du bestiller.', { imageLink: 'ostefad.jpg' })),
    ],
    { aliasPath: 'tapas-og-ost' },
  ),
  page(6, 'Vin', [header('Vin', 'Noget i glasset.'), grid('T4a', 601, 716, 717, emptySlot)]),
  dropDown(
    page,
    7,
    'Hvad fejrer I?',
    [
      ['Konfirmation', 2, 'Buffet'],
      ['Rund fødselsdag', 2, 'Menuer'],
      ['Julefrokost', 2, 'Jul'],
      ['Børnefødselsdag', 4],
    ],
    { hideOnKiosk: true },
  ),
  page(8, 'Fisk', [header('Fisk, kun i Strandby', 'Fisk fra havnen, landet i nat.'), grid('T2a', 205, 413)], {
    isSpecificForShops: [uid(1)],
  }),
  page(60, 'Inspiration', [section('Tid2/Inspiration')], { objType: 'Info', hideOnKiosk: true }),
  // The footer leads here, not the menu.
  page(
    70,
    'Om os',
    [
      header('Info om allergener', '', {
        description: [
          'Spørg i delikatessen eller hos bageren i dit Marvik, hvis du vil vide, hvad der er i maden. De kender hver ret.',
          'Vi holder råvarerne adskilt i køkkenet, men vi kan ikke garantere, at maden er helt fri for spor af allergener.',
        ],
      }),
      hero(
        'Om os',
        'Kokke, smørrebrødsjomfruer og bagere møder ind, før butikken åbner. Alt, du kan bestille her, bliver lavet i det Marvik, hvor du henter det.',
        { isHeader: false },
      ),
    ],
    { objType: 'Info', menuPosition: undefined },
  ),
];
