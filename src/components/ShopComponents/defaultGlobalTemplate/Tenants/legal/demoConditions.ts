/** The demo shop sells under Marvik's name, and under its older conditions: paid at pickup. */
import { mailLink } from '../../../shared/legal/legalArticle';
import type { LegalArticle } from '../../../shared/legal/legalArticle';
import { marvik, retailGroup } from '../contacts';
import { euComplaints, webLink } from './links';
import { paymentCards, soldOut } from './orderingAhead';

/**
 * The address as a link, for use inside sentences. The block of contact details takes the bare
 * marvik.mail instead, where it stands on a line of its own.
 */
const mail = mailLink(marvik.mail);
/**
 * These conditions name the company by its former name, both as the sender in the contact details
 * and as the one who handles personal data. A change to the group's present name therefore doesn't
 * show here, while a new street or town does.
 */
const { formerName, registration, street, town } = retailGroup;

/**
 * The titles end in a colon here, so soldOut is copied and its title replaced: "Udsolgte varer"
 * becomes "Udsolgte varer:". The new title must come after the spread, or the shared one would
 * win; the shared section itself stays as it was for the other brands. Since customers pay at
 * pickup, nothing is said of reserved amounts.
 */
export const demoConditions: LegalArticle = {
  title: 'Handelsbetingelser',
  sections: [
    {
      text: [
        `Her finder du svar på de mest almindelige spørgsmål om at handle på ${marvik.shop}. Har du andre spørgsmål, så skriv til ${mail}.`,
      ],
    },
    {
      title: 'Ordrebekræftelse:',
      text: [
        'Du får straks en e-mail med din ordre. Den endelige bekræftelse kommer, når dit lokale Marvik har godkendt ordren, senest efter 24 timer. Bestiller du i weekenden, får du svar senest mandag.',
      ],
    },
    {
      title: 'Ændring og afbestilling:',
      text: [
        `Der er ikke fortrydelsesret på mad. Du kan alligevel ændre eller afbestille indtil 8 dage før afhentningsdagen. Derefter betaler du hele beløbet. Kontakt butikken direkte. Adresse og telefonnummer står på ${marvik.domain}.`,
      ],
    },
    {
      title: 'Afhentning:',
      text: [
        'Bestil senest 6 dage før afhentningsdagen. Fredagssmørrebrød kan du bestille indtil 3 dage før.',
        'Du kan hente maden fra den dag og det tidspunkt, der står på din kvittering eller ordrebekræftelse. Gå til kundeservice i den butik, du valgte, og hav navn og ordrenummer klar. Har du ikke hentet maden kl. 18.00 på afhentningsdagen, kasserer vi den, og du betaler hele beløbet.',
      ],
    },
    {
      title: 'Betaling:',
      text: [`Du betaler i butikken, når du henter: kontant, med mobilen eller med ${paymentCards}.`],
    },
    { ...soldOut, title: `${soldOut.title}:` },
    {
      title: 'Support og kontaktoplysninger:',
      text: [
        'Har du brug for hjælp, så kontakt os her:',
        [`Generel information`, formerName, registration, street, town, marvik.mail, marvik.telephone].join('\n'),
        `Er der problemer med hjemmesiden, eller har du kommentarer til den, så skriv til ${mail}.`,
      ],
    },
    {
      title: 'Priser:',
      text: [
        'Alle priser er normalpriser i danske kroner med moms og afgifter. Vi tager forbehold for tastefejl, prisfejl og ændringer i moms og afgifter.',
      ],
    },
    {
      title: 'Klager:',
      text: [
        `Vil du klage, så skriv til ${mail}. Du kan også klage til et af de offentlige klagenævn. Læs mere på ${webLink('https://www.forbrug.dk')}.`,
        `Bor du i et andet EU-land, kan du få hjælp til din klage på ${euComplaints}. Oplys vores e-mailadresse, når du klager: ${mail}.`,
      ],
    },
    {
      title: 'Privatliv og personoplysninger:',
      text: [
        `De oplysninger, du giver, når du køber på ${marvik.shop}, bliver behandlet af ${formerName} og vores samarbejdspartnere efter dansk lov. Vi gemmer kun det, ordren kræver: din e-mailadresse og oplysninger om varerne. Oplysningerne er fortrolige, og vi giver dem aldrig videre. Vi gemmer dem i fem år.`,
        'Du kan få fuld indsigt i dine oplysninger, hvis du skriver til os:',
        [formerName, street, town, `Att.: ${marvik.shop}`].join('\n'),
      ],
    },
    {
      title: 'Depositum på termo- og varmekasser:',
      text: [
        'Pakker vi din ordre i termo- eller varmekasser, betaler du 200 kroner i depositum, når du henter. Du får pengene igen, når du afleverer kasserne senest tre uger efter afhentningsdagen.',
      ],
    },
  ],
};
