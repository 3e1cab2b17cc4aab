/** What customers often ask, and the answers of each brand. "[text](address)" is a link. */
import { mailLink } from '../../../shared/legal/legalArticle';
import { kestrup, lundo, marvik } from '../contacts';

/**
 * One entry of the list. An entry may leave out its question and continue the one above, so its
 * place counts: in lundoAnswers the note that orders must be in four days ahead belongs to the
 * question about when to order.
 */
export interface Question {
  /** Without one, the answer goes on from the one before. */
  question?: string;
  /**
   * The passages in reading order. Marvik's answer on pickup has two, one on where to go and one
   * on food that nobody collects.
   */
  answer: string[];
  /**
   * Holds for the entry as a whole, so a passage that needs weight gets an entry of its own. Left
   * out, the entry counts as plain text.
   */
  isEmphasised?: boolean;
}
/**
 * The first entry needs a question, as there is nothing before it to go on from. Moving an entry
 * means moving the ones without a question that follow it, or they end up under another question.
 */
export interface Questions {
  intro: string;
  questions: Question[];
}

/**
 * The links are filled in from the contacts once, when the module loads. The terms are typed by
 * hand: the six days for changes, the 200 kr. deposit and the three weeks for returning boxes also
 * stand in the conditions in legal/orderingAhead.ts, so a new term has to be written in both
 * places.
 */
export const marvikQuestions: Questions = {
  intro: `Her har vi samlet svarene på det, vi oftest bliver spurgt om. Du er altid velkommen til at kontakte os [her](${marvik.customerService}).`,
  questions: [
    {
      question: 'Hvornår er min ordre accepteret?',
      answer: [
        'Du får straks en e-mail med din ordre. Inden for 24 timer sender vi den endelige bekræftelse og skriver, om ordren er modtaget og accepteret. Enkelte meget travle dage kan en butik mangle plads. Så hjælper vi med at flytte ordren til den nærmeste af vores andre butikker.',
      ],
    },
    {
      question: 'Hvordan henter jeg min mad?',
      answer: [
        'Du kan hente maden fra den dag og det tidspunkt, der står på din kvittering eller ordrebekræftelse. Gå til den afdeling i butikken, der har lavet den: delikatessen, hvis du har bestilt en buffet, og bageren, hvis du har bestilt kager. Hav navn og ordrenummer klar.',
        'Mad, der ikke er hentet på afhentningsdagen, bliver kasseret, og du betaler hele beløbet.',
      ],
    },
    {
      question: 'Kan jeg ændre eller afbestille, når jeg har fået ordrebekræftelsen?',
      answer: [
        `Ja, indtil 6 dage før afhentningsdagen. Derefter betaler du hele beløbet, for der er ikke fortrydelsesret på mad. Kontakt butikken direkte. Du finder adresse og telefonnummer på [${marvik.domain}](${marvik.site}).`,
        'Pakker vi maden i termo- eller varmekasser, betaler du 200 kr. i depositum, som er regnet med i ordrens pris. Du får pengene igen, når du afleverer kasserne i kundeservice senest tre uger efter afhentningsdagen.',
      ],
    },
  ],
};

/**
 * Builds the answers that two lists share. The argument lands in the middle of the sentence on
 * payment, right before "før afhentningsdagen", so it has to be a bare span of time in Danish: '3
 * til 6 dage' gives "trækker det 3 til 6 dage før afhentningsdagen". With "før" in the argument
 * the word would stand there twice.
 */
const lundoAnswers = (drawn: string): Questions => ({
  intro: `Her er svarene på det, vi oftest bliver spurgt om, når det gælder Lundo Selvora. Finder du ikke dit, er du altid velkommen til at kontakte os [her](${lundo.helpCentre}).`,
  questions: [
    {
      question: 'Hvornår er det bedst at bestille?',
      answer: [
        'Så tidligt som muligt, så er du sikker på, at vi har plads. Du kan ændre ordren indtil seks dage før afhentningsdagen, så det gør ikke noget, at du ikke kender det præcise antal gæster endnu.',
      ],
    },
    { answer: ['Alle ordrer skal være afgivet senest fire dage før afhentningsdagen.'], isEmphasised: true },
    {
      question: 'Hvornår er min ordre accepteret?',
      answer: [
        'Du får straks en e-mail med din ordre. Den endelige bekræftelse kommer, når din lokale butik har godkendt den. Butikken svarer inden for 1 arbejdsdag.',
      ],
    },
    {
      question: 'Hvordan henter jeg min mad?',
      answer: [
        'I kundeservice i den butik, du valgte, og tidligst på den dag og det tidspunkt, der står på din kvittering eller ordrebekræftelse.',
      ],
    },
    {
      answer: [
        'Hav navn og ordrenummer klar. Mad, der ikke er hentet kl. 18.00 på afhentningsdagen, bliver kasseret, og du betaler hele beløbet.',
      ],
    },
    {
      question: 'Kan jeg ændre eller afbestille?',
      answer: [
        `Ja, indtil seks dage før afhentningsdagen. Derefter betaler du hele beløbet, for der er ikke fortrydelsesret på mad. Kontakt butikken direkte. Find din butik [her](${lundo.storeFinder}).`,
      ],
    },
    {
      question: 'Hvad er depositum på termo- og varmekasser?',
      answer: ['Er maden pakket i termo- eller varmekasser, betaler du 200 kr. i depositum pr. ordre.'],
    },
    {
      answer: [
        'Kasserne skal være rene og hele. Vis følgesedlen i kundeservice senest tre uger efter afhentningsdagen, så får du dine 200 kr. igen.',
      ],
      isEmphasised: true,
    },
    {
      question: 'Hvornår betaler jeg?',
      answer: [
        `Du kan betale med MobilePay og nordiske betalingskort uden gebyr. Vi reserverer beløbet, når du bestiller, og trækker det ${drawn} før afhentningsdagen, når butikken går i gang. Fakturaen kommer på e-mail.`,
        'Kan vi ikke trække beløbet, betaler du i butikken, når du henter. Vi laver maden til den aftalte dag alligevel.',
      ],
    },
  ],
});
export const lundoQuestions = lundoAnswers('3 til 6 dage');
/**
 * Differs from lundoQuestions only in when the money is drawn: "seks dage" rather than a span. The
 * intro, the links and the other terms are Lundo's, so an edit in lundoAnswers shows in both
 * lists.
 */
export const wineQuestions = lundoAnswers('seks dage');

/**
 * Kestrup has terms of its own: changes until 4 days before pickup, and food kept until 20.00
 * where Lundo stops at 18.00. There is no entry on deposits. The intro offers a mail link rather
 * than a help page, and the domain in the last answer is plain text, not a link.
 */
export const kestrupQuestions: Questions = {
  intro: `Her er svarene på det, vi oftest bliver spurgt om. Mangler du et svar, er du velkommen til at kontakte os. Skriv til ${mailLink(kestrup.mail)}.`,
  questions: [
    {
      question: 'Hvornår er min ordre accepteret?',
      answer: [
        'Du får straks en e-mail med din ordre. Inden for 24 timer skriver vi, om den er modtaget og accepteret. Enkelte meget travle dage kan vi være nødt til at sige nej.',
      ],
    },
    {
      question: 'Hvordan henter jeg min mad?',
      answer: [
        'Bestil mindst 2 til 4 dage før afhentningsdagen. Du henter maden i delikatessen i det varehus, du valgte, og tidligst på den dag og det tidspunkt, der står på din kvittering eller ordrebekræftelse. Hav navn og ordrenummer klar. Ved større ordrer kan vi aftale et andet sted. Så kontakter vi dig.',
        'Mad, der ikke er hentet kl. 20.00 på afhentningsdagen, bliver kasseret, og du betaler hele beløbet.',
      ],
    },
    {
      question: 'Kan jeg ændre eller afbestille, når jeg har fået ordrebekræftelsen?',
      answer: [
        `Ja, indtil 4 dage før afhentningsdagen. Derefter betaler du hele beløbet, for der er normalt ikke fortrydelsesret på mad. Kontakt os direkte. Adresse og telefonnummer står på ${kestrup.domain}.`,
      ],
    },
  ],
};
