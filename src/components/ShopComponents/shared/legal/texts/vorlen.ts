/*
 * Builds the Danish conditions of sale and the privacy policy of the other brand. Most sections
 * pass through numbered before they are placed in an article, while opening and closing texts are
 * added around them and stay out of the numbering. The conditions use their numbered sections
 * twice, for the table of contents and for the body, which is why these are a constant of their
 * own. Domain, links and company details are filled in on import, so the constants must come
 * before the sections and the sections before conditions.
 */
import { publicDomain } from '@/platform/publicSite';
import { mailLink, numbered } from '../legalArticle';
import type { LegalArticle } from '../legalArticle';
import { independentRestaurants, vorlenCompany as company } from './companies';

/**
 * vorlenMembership.ts makes this call with the same argument. Change both together, since the
 * membership terms send readers to pages and a mailbox on this domain.
 */
const domain = publicDomain(100);
/**
 * Shows the domain as its own link text, so the name that is read and the target cannot drift
 * apart.
 */
const site = `[${domain}](https://${domain})`;
/**
 * Appears three times: twice in the section on complaints and once at the end of the privacy
 * policy. The second mention tells customers which address to state in a complaint elsewhere, so
 * it must remain a mailbox that takes complaints.
 */
const contact = mailLink(`kontakt@${domain}`);
/**
 * Makes an inline link to one of the site's content pages: page('her', 'cookiepolitik') shows
 * "her" and leads to indhold/cookiepolitik on the domain. Neither argument is escaped, so text
 * must not contain a closing square bracket, and name must be ready for use in an address, without
 * spaces or parentheses. The sentence around it supplies the grammar, which is why the same page
 * is linked under different words.
 */
const page = (text: string, name: string) => `[${text}](https://${domain}/indhold/${name})`;

/**
 * Kept outside conditions because the overview there needs the titles as numbered returns them.
 * The list of independent restaurants is one nested array with a line for each of the thirteen
 * entries, in the order in which companies.ts writes them. The label is added here, since that
 * record holds bare numbers: Herning with '12 34 57 14' gives a line ending in "CVR-nr. 12 34 57
 * 14". The company's own registration already includes the label and must not get a second one.
 */
const sections = numbered([
  {
    title: 'Indledning',
    text: [
      `Disse betingelser gælder for alle køb på ${site}. Læs dem, før du handler hos os første gang.`,
      `Du handler med ${company.name}, ${company.registration}, ${company.street}, ${company.town}. Disse restauranter drives dog af selvstændige selskaber:`,
      Object.entries(independentRestaurants).map(([place, number]) => `Vorlen ${place}: CVR-nr. ${number}`),
    ],
  },
  {
    title: 'Bestilling og afhentning',
    text: [
      'Du kan bestille døgnet rundt. Vi laver maden til den restaurant og det tidspunkt, du vælger.',
      'Når restauranten har modtaget ordren, får du en bekræftelse med ordrenummeret på e-mail og sms. Tag ordrenummeret med, når du henter maden.',
      'Har du ikke hentet maden en time efter det aftalte tidspunkt, kan vi være nødt til at smide den ud af hensyn til hygiejnen.',
    ],
  },
  {
    title: 'Priser og betaling',
    text: [
      'Vi trækker beløbet på dit kort med det samme. Du betaler den pris, der står i oversigten over din ordre, før du godkender den. Priserne er i danske kroner og inklusive 25 % moms.',
      'Du kan betale med Visa/Dankort, MasterCard, Maestro og Visa Electron.',
      'Gavekort gælder i 3 år i alle vores restauranter undtagen Vorlen Terminalen.',
    ],
  },
  {
    title: 'Klager, fortrydelsesret og reklamation',
    text: [
      `Er du ikke tilfreds, så skriv til ${contact}, eller ring til vores kundeservice på ${company.telephone}.`,
      'Du kan også klage til [Ankenævnet for Hotel, Restaurant og Turisme](https://hrt-ankenaevn.dk) eller til [Fødevarestyrelsen](https://foedevarestyrelsen.dk).',
      'Der er ingen fortrydelsesret på mad og drikke. Er der fejl ved maden, gælder købelovens regler om mangler.',
      `Bor du i et andet EU-land, kan du finde hjælp til din klage hos [Europa-Kommissionen](https://commission.europa.eu/index_da). Oplys vores e-mailadresse: ${contact}.`,
    ],
  },
  {
    title: 'Smiley rapporter',
    text: [
      'Alle vores restauranter er med i Fødevarestyrelsens smileyordning. Læs rapporterne på [findsmiley.dk](https://www.findsmiley.dk/Sider/Search.aspx?k=vorlen).',
    ],
  },
  {
    title: 'Personoplysninger og cookies',
    text: [
      `Vi behandler dine oplysninger efter databeskyttelsesloven. Læs mere i vores ${page('persondatapolitik', 'persondatapolitik')} og vores ${page('cookiepolitik', 'cookiepolitik')}.`,
    ],
  },
  { title: 'Lovvalg', text: ['Dansk ret gælder for dit køb, bortset fra de danske regler om lovvalg.'] },
  {
    title: 'Forbehold',
    text: [
      'Vi tager forbehold for tastefejl, udsolgte varer og force majeure, også når det rammer vores leverandører.',
    ],
  },
]);

/**
 * The overview joins the titles of the same eight objects that are spread in below it, so a
 * section that is added, renamed or moved changes in both places at once. It is one string of
 * eight lines, not a list of eight entries. Every section needs a title for this: join writes
 * undefined as an empty string, which would leave a blank line. The two sections in front are not
 * in the overview, as they are not part of the constant.
 */
export const conditions: LegalArticle = {
  title: 'Handelsbetingelser',
  sections: [
    {
      title: `Betingelser for e-handel på ${domain}`,
      text: ['Gældende fra 1. januar 2027'],
    },
    { title: 'Oversigt', text: [sections.map(({ title }) => title).join('\n')] },
    ...sections,
  ],
};

/**
 * Only the seven middle sections go through numbered; the introduction and the publication notice
 * are spread around them untouched, which makes nine in all. The section on use is divided further
 * with parts: five have a title and a list of purposes, and the sixth has none because its
 * paragraphs on consent, deletion and recipients hold for all of the purposes. Keep it last, or
 * these general rules would seem to belong to a single purpose. The links to the cookie page and
 * the contact details are the same constants as in the conditions.
 */
export const privacyPolicy: LegalArticle = {
  title: 'Persondatapolitik',
  sections: [
    {
      text: [
        `Her fortæller ${company.name} (»Vorlen«), hvordan vi bruger de personoplysninger, du giver os eller efterlader, når du besøger ${site} og bruger vores tjenester.`,
      ],
    },
    ...numbered([
      {
        title: 'Indsamling af personoplysninger',
        text: [
          'Vi fortæller dig altid, før vi indsamler oplysninger om dig. Det kan for eksempel være dit navn, din e-mailadresse, din adresse og andre oplysninger, der viser, hvem du er.',
        ],
      },
      {
        title: 'Brug af personoplysninger',
        text: ['Vi bruger dine oplysninger til følgende:'],
        parts: [
          {
            title: 'Ordrer i webshoppen',
            text: [
              [
                'at sende ordrebekræftelse og faktura',
                'at udlevere ordren',
                'at behandle klager',
                'at tage varer retur',
              ],
            ],
          },
          {
            title: 'Betaling i webshoppen',
            text: [
              [
                'at kontrollere og gennemføre betalingen',
                'at betale penge tilbage',
                'at sende betalingsoplysninger krypteret efter branchens standarder',
              ],
            ],
          },
          { title: 'Jobansøgninger', text: [['at modtage ansøgninger fra vores formular', 'at besvare dem']] },
          { title: 'Ris og ros', text: [['at modtage henvendelser fra vores formular', 'at besvare dem']] },
          {
            title: 'Markedsføring, nyhedsbreve og invitationer',
            text: [
              [
                'at fortælle om vores produkter og særlige tilbud',
                'at sende nyhedsbrevet',
                'at invitere til og informere om arrangementer og konkurrencer',
              ],
            ],
          },
          {
            text: [
              'Vi sender kun markedsføring, når du har sagt ja til det, medmindre loven tillader os at kontakte dig uden.',
              'Vi bruger kun oplysningerne til de formål, der står her. En ansøgers oplysninger bruger vi kun til den stilling, der er søgt, og til lignende stillinger.',
              'Vi sletter oplysninger, når vi ikke længere har brug for dem. En ansøgers oplysninger gemmer vi i 6 måneder efter, at stillingen er besat, og derefter eventuelt i anonym form.',
              'Vi giver oplysninger videre til tre virksomheder: Nordbetaling håndterer betalinger, Kajpost udsender nyhedsbreve, og Nordhavn Support driver vores it-systemer.',
            ],
          },
        ],
      },
      {
        title: 'Cookies',
        text: [`Vores hjemmeside bruger cookies. Læs vores cookiepolitik ${page('her', 'cookiepolitik')}.`],
      },
      {
        title: 'Sikkerhed',
        text: [
          'Vi har interne regler for sikkerhed. Betalinger går over en sikker forbindelse, som betalingsudbyderen har godkendt og holder øje med. Kortoplysninger er krypteret og kan kun læses af udbyderen. Personoplysninger er beskyttet med adgangskode.',
        ],
      },
      {
        title: 'Din adgang til oplysningerne',
        text: [
          'Du har ret til at se, hvilke oplysninger vi har om dig, med de undtagelser, loven giver. Du kan gøre indsigelse mod, at vi indsamler og behandler dem, og du kan få forkerte oplysninger rettet.',
        ],
      },
      {
        title: 'Links til andre hjemmesider',
        text: [
          'Vi har ikke ansvar for indholdet på andre hjemmesider eller for, hvordan de behandler oplysninger. Læs deres egne politikker.',
        ],
      },
      {
        title: 'Ændring af oplysninger og afmelding',
        text: [
          `Vil du have oplysninger opdateret, ændret eller slettet, vil du ikke have flere beskeder fra os, eller har du spørgsmål, så skriv til ${contact}, eller ring til vores kundeservice på ${company.telephone}.`,
          [company.name, 'Vorlen', company.street, company.town].join('\n'),
        ],
      },
    ]),
    { text: ['Offentliggjort 1. januar 2027'] },
  ],
};
