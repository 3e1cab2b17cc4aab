/** How the retail group treats its customers' data: the second half of each brand's conditions. */
import type { LegalSection } from '../../../shared/legal/legalArticle';
import { retailGroup } from '../contacts';
import { authority, dataProtectionMail, helpCentre, pageLink } from './links';

/**
 * What differs between the brands in an otherwise common text. The required fields choose between
 * wordings or fill in contact details; the optional ones fall back to a standard wording, so a
 * brand gives them only where it departs from it.
 */
export interface DataProtection {
  /** The brand's shop, as customers write its address. */
  shop: string;
  /**
   * Shown among the contact details of the data controller. It may differ from the brand's own
   * customer service: Lundo gives the retail group's number for data protection here.
   */
  telephone: string;
  /** The stores take orders on paper, too. */
  takesPaperForms: boolean;
  /**
   * Decides only how the shop reads in the first section, as a link or as plain text. The section
   * on cookies links to the shop's cookie page either way.
   */
  linksShop: boolean;
  /** What the legitimate interest covers beside looking after customers. */
  alsoInterestedIn?: string;
  /** The longer rules on erasure and restriction stand on lines of their own. */
  breaksLines?: boolean;
  /**
   * Replaces the words "Aftalen om dit køb" at the start of the first legal ground. The reference
   * to the article of the regulation follows by itself, so leave it out here.
   */
  contract?: string;
  /**
   * A whole sentence with its full stop. It takes the place of the standard one, that the customer
   * may no longer be able to use the webshop.
   */
  restriction?: string;
}

/**
 * Two sets of words with the same keys, so that dataProtection can read either without asking
 * again which it has. A key added to one is needed in the other. "by" ends in "på" because the
 * shop's address follows directly, and "rights" is an empty string online, where there is no store
 * to turn to. The arrays go into the sections as they are, not as copies: changing one in place
 * would change it for each brand that uses the set.
 */
const taken = {
  onPaperToo: {
    by: 'på papirformularer i vores butikker og på',
    purposes: [
      'at tage imod bestillinger på papirformularer i butikken, som personalet senere kan taste ind i ordresystemet',
      'at gennemføre bestillinger og køb i webshoppen',
      'at holde styr på vores kundeforhold, også ved at gemme den udfyldte formular i butikken',
      'at overholde loven, for eksempel reglerne om bogføring',
      'at sende markedsføring til kunder, der før har handlet i webshoppen',
    ],
    categories: [
      'kontaktoplysninger som navn, telefonnummer og e-mailadresse',
      'oplysninger om din ordre',
      'betalingsoplysninger, når du køber i webshoppen',
      'din IP-adresse, hvis du har brugt hjemmesiden',
    ],
    source: 'Du har selv givet os dem, enten på en papirformular i butikken eller ved dit køb i webshoppen.',
    kept: 'Alle andre oplysninger, også papirformularerne, sletter vi 6 dage efter, at ordren er hentet.',
    rights: 'Du kan også ringe til os eller henvende dig i den butik, hvor du har bestilt.',
  },
  online: {
    by: 'på',
    purposes: [
      'at gennemføre dit køb i webshoppen',
      'at holde styr på vores kundeforhold',
      'at overholde loven, for eksempel reglerne om bogføring',
      'at sende markedsføring om lignende varer til kunder, der før har handlet i webshoppen',
    ],
    categories: [
      'kontaktoplysninger som navn, adresse, telefonnummer og e-mailadresse',
      'oplysninger om ordre og betaling',
      'IP-adresser',
    ],
    source: 'Vi har dem fra dit køb i webshoppen.',
    kept: 'Alle andre oplysninger sletter vi 6 dage efter, at ordren er hentet.',
    rights: '',
  },
};

export function dataProtection(brand: DataProtection): LegalSection[] {
  // One flag picks the wording for purposes, categories, source, storage and rights together, so
  // that a brand can't list paper forms in one section and leave them out in another.
  const words = brand.takesPaperForms ? taken.onPaperToo : taken.online;
  // Stands between two sentences in the sections on erasure and restriction. It is a space when
  // not a line break, so the sentences never run together.
  const lineEnd = brand.breaksLines ? '\n' : ' ';
  // The controller is the retail group under its present name, whichever brand asks. The demo
  // conditions use formerName instead.
  const { name, registration, street, town } = retailGroup;
  // Joined with line breaks into a single text below, so the address stays one block rather than
  // five passages. Only the telephone number comes from the brand.
  const contact = [
    `${name}, ${registration}`,
    `${street}, ${town}`,
    `Web: ${helpCentre}`,
    `E-mail: ${dataProtectionMail}`,
    `Telefon: ${brand.telephone}`,
  ];
  // In a text, a nested array holds the points that belong to the sentence before it, so the two
  // must stay next to each other. The section on erasure quotes the title "Hvor længe gemmer vi
  // dem?", so renaming that section means changing the quote as well. alsoInterestedIn is glued
  // straight onto "oplysninger" and has to bring its own leading space, as ' og i at …' does. The
  // trim in the section on rights removes the space left over when a set has no extra words there.
  return [
    {
      title: 'Hvem har ansvaret for dine personoplysninger?',
      text: [
        `${name} er dataansvarlig for de oplysninger, du giver, når du bestiller og køber ${words.by} ${brand.linksShop ? pageLink(brand.shop) : brand.shop}.`,
      ],
    },
    { title: 'Kontaktoplysninger', text: [contact.join('\n')] },
    { title: 'Hvad bruger vi oplysningerne til?', text: ['Vi bruger dine oplysninger til:', words.purposes] },
    {
      title: 'Hvad giver os ret til det?',
      text: [
        [
          `${brand.contract ?? 'Aftalen om dit køb'} (databeskyttelsesforordningens artikel 6, stk. 1, litra b)`,
          'Reglerne om markedsføring og bogføring (artikel 6, stk. 1, litra c)',
          `Vores legitime interesse i at holde styr på kundernes oplysninger${brand.alsoInterestedIn ?? ''} (artikel 6, stk. 1, litra f)`,
        ],
      ],
    },
    { title: 'Hvilke oplysninger behandler vi?', text: ['Vi behandler disse oplysninger om dig:', words.categories] },
    {
      title: 'Hvem får oplysningerne?',
      text: [
        'Vi kan give dine oplysninger videre til:',
        [
          'databehandlere, der hjælper os internt, for eksempel dem, der vedligeholder hjemmesiden',
          'databehandlere uden for huset, for eksempel dem, der driver vores servere',
          'samarbejdspartnere, der leverer varer og ydelser til os',
          'revisorer, advokater og andre rådgivere',
        ],
      ],
    },
    {
      title: 'Sender vi oplysninger ud af EU?',
      text: [
        'To leverandører af it-support kan behandle oplysninger for os:',
        ['Nordhavn Support', 'Brightwell Services'],
        'De kan behandle oplysningerne uden for EU og EØS:',
        ['Nordhavn Support i Indien', 'Brightwell Services i USA'],
        'Det sker på dette grundlag:',
        [
          'Nordhavn Support: EU’s standardkontrakter (databeskyttelsesforordningens artikel 46)',
          'Brightwell Services: certificering efter aftalen om overførsel mellem EU og USA (artikel 45)',
        ],
      ],
    },
    { title: 'Hvor har vi oplysningerne fra?', text: [words.source] },
    {
      title: 'Hvor længe gemmer vi dem?',
      text: [
        `Oplysninger om ordre og betaling gemmer vi i 72 måneder fra købet, som bogføringsloven kræver.\n${words.kept}`,
      ],
    },
    { title: 'Profilering', text: ['Vi laver ingen profilering.'] },
    { title: 'Cookies', text: [pageLink(`${brand.shop}/cookies`)] },
    {
      title: 'Dine rettigheder',
      text: [
        `Du har en række rettigheder efter databeskyttelsesforordningen. Brug dem på ${helpCentre}. ${words.rights}`.trim(),
      ],
    },
    { title: 'Ret til indsigt', text: ['Du har ret til at se de oplysninger, vi behandler om dig.'] },
    { title: 'Ret til berigtigelse', text: ['Du har ret til at få rettet oplysninger, der er forkerte.'] },
    {
      title: 'Ret til sletning',
      text: [
        `I særlige tilfælde har du ret til at få slettet oplysninger, før vi ellers ville gøre det.${lineEnd}Nogle oplysninger skal vi dog gemme alligevel. Se »Hvor længe gemmer vi dem?«.`,
      ],
    },
    {
      title: 'Ret til begrænsning af behandling',
      text: [
        `I visse tilfælde kan du få begrænset behandlingen, så vi kun må opbevare dine oplysninger.${lineEnd}${brand.restriction ?? 'Det kan betyde, at du ikke længere kan bruge webshoppen.'}`,
      ],
    },
    { title: 'Ret til indsigelse', text: ['Du har i visse tilfælde ret til at gøre indsigelse mod vores behandling.'] },
    {
      title: 'Ret til at flytte oplysninger',
      text: [
        `I visse tilfælde har du ret til at få dine oplysninger i et almindeligt anvendt format og til at få dem flyttet til en anden.\nLæs mere i Datatilsynets vejledning om de registreredes rettigheder på ${authority}.`,
      ],
    },
    {
      title: 'Klage til Datatilsynet',
      text: [
        `Er du utilfreds med den måde, vi behandler dine oplysninger på, kan du klage til Datatilsynet. Du finder kontaktoplysningerne på ${authority}.`,
      ],
    },
  ];
}
