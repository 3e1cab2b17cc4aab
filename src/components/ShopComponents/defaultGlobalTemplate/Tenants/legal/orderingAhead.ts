/** The conditions of the hypermarkets and of the local stores: one set of rules, each in its own words. */
import { mailLink } from '../../../shared/legal/legalArticle';
import type { LegalArticle, LegalSection } from '../../../shared/legal/legalArticle';
import { lundo, marvik, retailGroup } from '../contacts';
import { dataProtection } from './dataProtection';
import { complaintsCentre, complaintsPortal, euComplaints, pageLink, webLink } from './links';

/**
 * Stands at the end of a sentence after "eller med", so it has no full stop of its own. Kestrup
 * and the demo shop use it too.
 */
export const paymentCards =
  'Dankort, Visa/Dankort, Visa, Eurocard/MasterCard og Visa Electron, der er udstedt i Norden';

/**
 * The same object stands in several articles. Copy it to vary it, as the demo conditions do with
 * the title.
 */
export const soldOut: LegalSection = {
  title: 'Udsolgte varer',
  text: ['Er en vare udsolgt, når vi pakker din ordre, lægger vi så vidt muligt en tilsvarende vare i stedet.'],
};
export const cardSecurity: LegalSection = {
  title: 'Sikkerhed ved kortbetaling',
  text: [
    `Dine kortoplysninger bliver krypteret og sendt direkte til vores betalingsudbyder, Nordbetaling, som opbevarer dem og har ansvaret for dem. ${retailGroup.name} har ikke adgang til dem.`,
  ],
};

/**
 * The contact follows "så" and must be an imperative without a full stop, like "skriv til …". The
 * shop is made a link here, so pass the bare address.
 */
const general = (shop: string, contact: string): LegalSection => ({
  title: 'Generelt',
  text: [
    `Når du bruger ${pageLink(shop)} eller bestiller der, accepterer du disse handelsbetingelser. Vi kan ændre dem uden varsel, men det er altid betingelserne på den dag, du bestiller, der gælder for din ordre. Har du spørgsmål, så ${contact}.`,
  ],
});
/**
 * The argument is the subject of "har godkendt ordren", so it needs its "dit" or "din": "din
 * lokale butik".
 */
const ordered = (approvedBy: string): LegalSection => ({
  title: 'Når du har bestilt',
  text: [
    `Du får straks en e-mail med din ordre. Den endelige bekræftelse kommer, når ${approvedBy} har godkendt ordren, senest efter 1 arbejdsdag.`,
    'Du har selv ansvaret for tastefejl i ordren. Du skal være fyldt 18 år for at bestille.',
  ],
});
/**
 * The two addresses differ in form: the shop comes without a scheme, since pageLink adds it, and
 * the store finder with one.
 */
const changes = (shop: string, storeFinder: string): LegalSection => ({
  title: 'Ændring og afbestilling',
  text: [
    `Der er ikke fortrydelsesret på mad. På ${pageLink(shop)} kan du alligevel ændre eller afbestille indtil seks dage før afhentning. Kontakt butikken direkte. Du finder adresse og telefonnummer på ${webLink(storeFinder)}.`,
    'Ændrer eller afbestiller du senere, betaler du hele beløbet.',
  ],
});
const pickup: LegalSection = {
  title: 'Afhentning',
  text: [
    'Du kan hente maden fra den dag og det tidspunkt, der står på din kvittering. Gå til kundeservice i den butik, du valgte, og hav navn og ordrenummer klar.',
    'Har du ikke hentet maden kl. 18.00 på afhentningsdagen, kasserer vi den, og du betaler stadig hele beløbet.',
  ],
};
const deposit: LegalSection = {
  title: 'Depositum på termokasser',
  text: [
    'Pakker vi din ordre i termokasser, betaler du 200 kr. i depositum pr. ordre. Du får de 200 kr. igen, når du viser følgesedlen og afleverer kasserne rene og hele senest tre uger efter afhentningsdagen.',
  ],
};
/**
 * Puts the shop in just as it comes, unlike the sections on general terms and changes. Marvik
 * passes a finished link and Lundo the bare address, so only Marvik's reads as a link here.
 */
const payment = (shop: string): LegalSection => ({
  title: 'Priser og betaling',
  text: [
    'Alle priser er normalpriser i danske kroner med moms og afgifter. Vi tager forbehold for tastefejl og for ændringer i moms og afgifter.',
    `Du kan betale med mobilen eller med ${paymentCards}. Vi tager ikke kortgebyr.`,
    `Vi reserverer beløbet, når du bestiller på ${shop}, og trækker det 3-6 dage før afhentningsdagen. Fakturaen kommer på e-mail. Kan vi ikke trække beløbet, betaler du i butikken, når du henter. Vi laver maden alligevel.`,
  ],
});
const reservations: LegalSection = {
  title: 'Reservation af beløb på kort og mobil',
  text: [
    'Vi reserverer beløbet, når du bestiller, og trækker det først, når butikken går i gang med maden. Så er du sikker på, at der er penge til ordren, og du betaler ikke for mad, vi ikke laver.',
    'En reservation udløber efter nogen tid. Sker det, før vi har trukket beløbet, laver vi en ny. Ændrer du ordren, får den et nyt ordrenummer og en ny reservation.',
  ],
};
/**
 * Kept apart from the section because Kestrup uses the title over a text of its own.
 */
export const lingeringReservation = 'Er en reservation ikke ophævet, så kontakt den, der har udstedt dit kort';
/**
 * The contact continues "Du kan også ringe … eller", so it takes an infinitive, "skrive til …",
 * where the general section takes an imperative.
 */
const lingering = (telephone: string, contact: string): LegalSection => ({
  title: lingeringReservation,
  text: [
    `Det er reglerne for dit kort, der afgør, hvornår en reservation falder bort. Du kan også ringe til vores kundeservice på ${telephone} eller ${contact}.`,
  ],
});
/**
 * The contact is used twice, after "skriv til" and as the e-mail address to give in a complaint
 * from another EU country. Only a mail address fits both, not a help page.
 */
const complaints = (contact: string): LegalSection => ({
  title: 'Klager',
  text: [
    `Er der noget galt med maden, så kontakt den butik, der har lavet den. Vil du klage skriftligt, så skriv til ${contact}.`,
    `Finder vi ikke en løsning, kan du klage til ${complaintsCentre}. Det gør du i klageportalen ${complaintsPortal}.`,
    `Bor du i et andet EU-land, kan du få hjælp til din klage på ${euComplaints}. Oplys vores e-mailadresse, når du klager: ${contact}.`,
  ],
});

/**
 * The support mailbox is made from the domain and serves reservations and complaints. The general
 * section gives marvik.mail instead.
 */
const marvikMail = mailLink(`support@${marvik.domain}`);
const lundoMail = mailLink(`support@${lundo.domain}`);

/**
 * Marvik's own sections first, then those on personal data, spread in so that they follow as equal
 * sections. The words for alsoInterestedIn begin with a space, as they are joined directly to the
 * sentence they extend.
 */
export const marvikConditions: LegalArticle = {
  title: 'Handelsbetingelser for Marvik Selvora',
  sections: [
    general(marvik.shop, `skriv til ${mailLink(marvik.mail)}`),
    ordered('dit lokale hypermarked'),
    changes(marvik.shop, marvik.storeFinder),
    pickup,
    deposit,
    payment(pageLink(marvik.shop)),
    {
      title: 'Forbrugerforeningens kort',
      text: ['Med medlemskortet kan du kun betale, når du bestiller online.'],
    },
    cardSecurity,
    reservations,
    lingering(marvik.telephone, `skrive til ${marvikMail}`),
    soldOut,
    complaints(marvikMail),
    ...dataProtection({
      shop: marvik.shop,
      telephone: marvik.telephone,
      takesPaperForms: true,
      linksShop: true,
      alsoInterestedIn: ' og i at taste bestillinger ind i ordresystemet',
    }),
  ],
};

/**
 * Same building blocks as Marvik's, in a slightly different order and without the member card. Two
 * numbers are in use: questions about reservations go to Lundo's own, those about personal data to
 * the retail group's. The link for help shows the address of customer service but leads to the
 * help centre.
 */
export const lundoConditions: LegalArticle = {
  title: 'Handelsbetingelser',
  sections: [
    general(lundo.shop, `kontakt vores support (${lundoMail})`),
    ordered('din lokale butik'),
    changes(lundo.shop, lundo.storeFinder),
    pickup,
    deposit,
    payment(lundo.shop),
    reservations,
    lingering(
      lundo.telephone,
      `finde hjælp på [${lundo.customerService.replace('https://', '')}](${lundo.helpCentre})`,
    ),
    cardSecurity,
    soldOut,
    complaints(lundoMail),
    ...dataProtection({
      shop: lundo.shop,
      telephone: retailGroup.dataProtectionTelephone,
      takesPaperForms: true,
      linksShop: true,
      contract: 'Aftalen om dit køb i webshoppen',
    }),
  ],
};

/**
 * The data sections on their own, generated apart from those in lundoConditions. This call words
 * the legitimate interest and the effect of a restriction differently and keeps the standard
 * contract wording, so a new choice for Lundo has to be considered in both calls.
 */
export const lundoPrivacy: LegalArticle = {
  title: 'Privatlivspolitik',
  sections: dataProtection({
    shop: lundo.shop,
    telephone: retailGroup.dataProtectionTelephone,
    takesPaperForms: true,
    linksShop: true,
    alsoInterestedIn:
      ' og i at taste bestillinger ind i ordresystemet, medmindre ordren bliver klaret så hurtigt, at det ikke er nødvendigt',
    restriction: 'Det kan også betyde, at din ordre ikke kan gennemføres.',
  }),
};
