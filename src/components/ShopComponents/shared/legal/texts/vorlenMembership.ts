/*
 * Builds the Danish terms of the paid membership as one article. The sections pass through
 * numbered, while the clauses inside them carry numbers written by hand through clause, so two
 * numberings have to agree. An introduction stands before the numbered sections and does not count
 * as one. Telephone number and domain come from the shared company record and publicDomain, and
 * are filled in on import like the rest.
 */
import { publicDomain } from '@/platform/publicSite';
import { numbered } from '../legalArticle';
import type { LegalArticle } from '../legalArticle';
import { vorlenCompany } from './companies';

/**
 * Used as plain text where the terms say where to find the prices, as part of the mailbox for
 * withdrawals, and in the address below. It has to be the domain that vorlen.ts uses, because
 * these terms are shown together with its conditions.
 */
const domain = publicDomain(100);
/**
 * A bare address, not an article like the export of the same name in vorlen.ts. It is a constant
 * because the last clause needs it twice in one link, as the visible text and as the target, and
 * the two should be identical. The closing slash belongs to the path and is shown to the reader as
 * well.
 */
const privacyPolicy = `https://${domain}/privatlivspolitik/`;

/**
 * Puts an ordinary space and four no-break spaces between number and text, so clause('2.1', 'Du
 * …') has eight characters before "Du". HTML collapses a run of ordinary spaces into one, but
 * leaves no-break spaces alone, and so the gap survives. The number is passed in, not counted: its
 * first digit must equal the place of the section in the array given to numbered, from 1 for
 * 'Generelt' to 9 for 'Personoplysninger'. Inserting or moving a section means rewriting the
 * clauses of those after it. Entries without clause, such as the discount lists, continue the
 * clause before them.
 */
const clause = (number: string, text: string): string => `${number} ${'\u00a0'.repeat(4)}${text}`;

/** What members agree to. Several pages show it below the conditions of sale. */
export const membershipTerms: LegalArticle = {
  title: 'Medlemsbetingelser',
  sections: [
    {
      text: [
        'Vorlen tilbyder et medlemskab med rabatter og fordele. Hvor meget du får, afhænger af det medlemskab, du vælger.',
      ],
    },
    ...numbered([
      {
        title: 'Generelt',
        text: [
          clause(
            '1.1',
            'Betingelserne gælder mellem Vorlen og den person, der melder sig ind (»Brugeren«). Du skal være fyldt 18 år og bo i Danmark.',
          ),
          'Vi kan sige nej til et medlemskab eller opsige det, hvis du tidligere har brudt betingelserne.',
          clause('1.2', 'Du får først adgang til medlemskabet, når du har læst og accepteret betingelserne.'),
          clause('1.3', 'Restauranterne Vorlen Havnen, Vorlen Stadion og Vorlen Terminalen er ikke med i ordningen.'),
          clause('1.4', 'Vi sender en bekræftelse til den e-mailadresse, der hører til din brugerkonto.'),
          clause(
            '1.5',
            'Velkomstgaver og kampagnetilbud gælder kun, hvis du ikke har været medlem inden for de seneste 12 måneder.',
          ),
        ],
      },
      {
        title: 'Det får du',
        text: [
          clause('2.1', 'Du betaler hver måned og får til gengæld rabat på din mad:'),
          ['Basic: 30 %', 'Premium: 50 %', 'Exclusive: 50 %'],
          'Rabatten kan ikke lægges sammen med andre tilbud, rabatter eller gavekort.',
          clause('2.2', 'Du får rabat på køb op til:'),
          ['Basic: 150 kr.', 'Premium: 750 kr.', 'Exclusive: 750 kr.'],
          clause('2.3', 'Medlemskabet er personligt. Du kan ikke give det videre til andre.'),
        ],
      },
      {
        title: 'Sådan bruger du medlemskabet',
        text: [
          clause('3.1', 'Du opretter en brugerkonto i Vorlens app.'),
          clause('3.2', 'Du får kun rabatten, når du bestiller i appen.'),
          clause('3.3', 'En restaurant kan afvise en ordre, hvis den ikke kan håndtere medlemskabet.'),
          clause('3.4', 'Har du brug for hjælp, så viser vi dig gerne, hvordan du gør.'),
        ],
      },
      {
        title: 'Registrering',
        text: [
          clause('4.1', 'Du sørger for, at dine oplysninger er rigtige, og du bruger kun dine egne betalingskort.'),
          clause('4.2', 'Vi skal bruge dit navn, din e-mailadresse og dine kortoplysninger. De er personlige.'),
          clause('4.3', 'Tror du, at andre misbruger din konto, så sig det til os med det samme.'),
        ],
      },
      {
        title: 'Pris og betaling',
        text: [
          clause('5.1', `Du finder priserne på ${domain}.`),
          clause('5.2', 'Du betaler en måned ad gangen og forud.'),
          clause('5.3', 'Vi trækker det første beløb, den dag du melder dig ind, og derefter samme dag i hver måned.'),
          clause('5.4', 'Du betaler med de betalingsmidler, du kan vælge i appen.'),
        ],
      },
      {
        title: 'Ændringer',
        text: [
          clause(
            '6.1',
            'Vi kan ændre prisen og betingelserne. Du får besked på e-mail mindst 30 dage før og kan opsige medlemskabet fra den dag, ændringen gælder. Bliver du medlem ved, har du accepteret den. Ændringer, der klart er til din fordel, gælder med det samme.',
          ),
        ],
      },
      {
        title: 'Fortrydelsesret',
        text: [
          clause(
            '7.1',
            `Du kan fortryde i 14 dage, efter at du har fået bekræftelsen. Slutter fristen i en weekend eller på en helligdag, har du til og med næste hverdag. Ring til vores medlemsservice på ${vorlenCompany.telephone}, eller skriv til plus@${domain}, og oplys den e-mailadresse og det telefonnummer, der hører til medlemskabet. Du får pengene tilbage på det samme kort inden for 14 dage. Fortrydelsesretten bortfalder, når du har fået rabat på et køb.`,
          ),
        ],
      },
      {
        title: 'Opsigelse',
        text: [
          clause(
            '8.1',
            'Du kan altid opsige medlemskabet i appen. Det gælder til og med den måned, du har betalt for. Du får ikke penge tilbage for en del af en måned, og alle rabatter og fordele slutter sammen med medlemskabet.',
          ),
        ],
      },
      {
        title: 'Personoplysninger',
        text: [
          clause('9.1', 'For at administrere medlemskabet behandler vi:'),
          [
            'dit navn',
            'din e-mailadresse',
            'dine kortoplysninger',
            'dine betalinger, og hvordan du bruger medlemskabet',
          ],
          'Vi gør det for at opfylde vores aftale med dig, fordi bogføringsloven kræver, at vi gemmer oplysninger om køb i indeværende år og 5 år mere, og fordi vi har en legitim interesse i det, for eksempel når vi ser efter, om du har været medlem inden for de seneste 12 måneder. Vi kan gøre oplysningerne anonyme og bruge dem til statistik.',
          `Læs mere i vores privatlivspolitik: [${privacyPolicy}](${privacyPolicy})`,
        ],
      },
    ]),
  ],
};
