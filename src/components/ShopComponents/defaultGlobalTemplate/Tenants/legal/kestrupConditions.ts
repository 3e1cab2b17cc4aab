/*
 * Puts together the conditions that Kestrup's customers accept, as one article built when the
 * module loads. The sections on ordering, changes, payment and complaints are written out here,
 * because the terms differ from those of the other brands. Where the rules are the same, ready
 * sections from orderingAhead are set in between, and the part on personal data is generated at
 * the end from a few choices. Contact details come from the contacts, so a new address or number
 * is changed there and not in the texts.
 */
import { mailLink } from '../../../shared/legal/legalArticle';
import type { LegalArticle } from '../../../shared/legal/legalArticle';
import { kestrup, retailGroup } from '../contacts';
import { dataProtection } from './dataProtection';
import { complaintsCentre, complaintsPortal, euComplaints, pageLink, webLink } from './links';
import { cardSecurity, lingeringReservation, paymentCards, soldOut } from './orderingAhead';

/**
 * A finished link for use in sentences. Where a bare address is needed, as in the call of
 * dataProtection below, use kestrup.shop: that function makes its own link, and a link inside a
 * link would break the address.
 */
const shop = pageLink(kestrup.shop);
/**
 * Unlike the shop, the form's address goes to webLink, which adds no scheme, so it has to be
 * complete in the contacts.
 */
const contactForm = webLink(kestrup.contactForm);

/**
 * The 2-4 days stand both under changes and under payment, as the money is drawn when work on the
 * food begins; change them together. Only the title about lingering reservations is shared, the
 * text below it is Kestrup's own. Complaints from other EU countries quote the retail group's
 * appMail, not Kestrup's mail. With linksShop off, the section on data shows the shop as plain
 * text.
 */
export const kestrupConditions: LegalArticle = {
  title: 'Handelsbetingelser',
  sections: [
    {
      text: [
        `Her finder du svar på de mest almindelige spørgsmål om at handle på ${kestrup.shop}. Har du andre spørgsmål, så brug vores kontaktformular: ${contactForm}.`,
      ],
    },
    {
      title: 'Generelle betingelser',
      text: [
        `Når du bruger hjemmesiden eller bestiller på den, accepterer du disse handelsbetingelser (»betingelserne«). Læs dem, før du bestiller. Vi kan ændre dem uden varsel, men det er altid betingelserne på den dag, du bestiller, der gælder. Spørgsmål kan du stille her: ${contactForm}.`,
      ],
    },
    {
      title: 'Når du har bestilt',
      text: [
        'Du får straks en e-mail med din ordre. Den endelige bekræftelse kommer, når dit lokale varehus har godkendt ordren, senest efter 24 timer. Bestiller du om lørdagen, får du svar senest mandag.',
        'Du har selv ansvaret for tastefejl og forkerte valg i ordren. Du skal være fyldt 18 år for at bestille.',
      ],
    },
    {
      title: 'Ændring og afbestilling',
      text: [
        `Der er ikke fortrydelsesret på mad. På ${shop} kan du alligevel ændre eller afbestille indtil 2-4 dage før afhentningsdagen. Derefter betaler du hele beløbet. Kontakt varehuset direkte. Du finder adresse og telefonnummer på ${webLink(kestrup.site)}.`,
      ],
    },
    {
      title: 'Priser og betaling',
      text: [
        `Alle priser er normalpriser i danske kroner med moms og afgifter. Vi tager forbehold for tastefejl og for ændringer i moms og afgifter.\nDu kan betale med mobilen eller med ${paymentCards}. For tiden tager vi ikke kortgebyr. Vi reserverer beløbet, når du bestiller på ${shop}, og trækker det 2-4 dage før afhentningsdagen, når vi går i gang med maden. Fakturaen kommer på e-mail. Kan vi ikke trække beløbet, betaler du i det varehus, du valgte, når du henter. Vi laver maden til den aftalte dag alligevel.`,
      ],
    },
    {
      title: 'Reservation af beløb på kort og mobil',
      text: [
        'Vi reserverer beløbet på dit kort, så vi ved, at ordren kan betales, og trækker det først, når vi går i gang med maden. Hvor længe en reservation gælder, afhænger af dit kort. Udløber den, laver vi en ny. Ændrer du ordren, får den et nyt ordrenummer og en ny reservation.',
      ],
    },
    {
      title: lingeringReservation,
      text: [
        `Det er kun kortudstederen, der kan ophæve reservationen, efter reglerne for dit kort. Du kan skrive til vores kundeservice på ${mailLink(kestrup.mail)}.`,
      ],
    },
    { title: 'Forbrugerforeningen', text: ['Med medlemskortet kan du kun betale, når du bestiller online.'] },
    cardSecurity,
    soldOut,
    {
      title: 'Klager',
      text: [
        `Er der noget galt med maden, så kontakt det varehus, der har lavet den. Vil du klage skriftligt, så brug vores kontaktformular: ${contactForm}.`,
        `Finder vi ikke en løsning, kan du klage til ${complaintsCentre}. Det gør du i klageportalen ${complaintsPortal}.`,
        `Bor du i et andet EU-land, kan du få hjælp til din klage på ${euComplaints}. Oplys vores e-mailadresse, når du klager: ${mailLink(retailGroup.appMail)}.`,
      ],
    },
    ...dataProtection({
      shop: kestrup.shop,
      telephone: kestrup.telephone,
      takesPaperForms: false,
      linksShop: false,
      breaksLines: true,
    }),
  ],
};
