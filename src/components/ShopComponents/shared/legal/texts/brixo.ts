/*
 * Holds the Danish terms, privacy policy and prize game texts of one brand as finished
 * LegalArticle data. Domain, mail links and company details are worked into the strings once, when
 * the module is first imported, and nothing here computes them again later. The constants have to
 * stay above the articles that use them, since a const cannot be read before its line has run. A
 * text entry is either one string or an inner array with the items of an enumeration.
 * brixoInEnglish.ts exports the same four names, so a change of substance here needs its
 * counterpart there.
 */
import { publicDomain } from '@/platform/publicSite';
import { mailLink } from '../legalArticle';
import type { LegalArticle } from '../legalArticle';
import { brixoCompany as company } from './companies';

/**
 * Runs on import, so the addresses and links below keep whatever this call returned at that
 * moment. brixoInEnglish.ts and brixoStory.ts pass the same argument; change it in all three or
 * the brand's texts will point to different domains.
 */
const domain = publicDomain(6);
/**
 * Stands in the first and the last section of the conditions, so one edit here reaches both.
 */
const contact = mailLink(`kontakt@${domain}`);
/**
 * Kept apart from contact because questions about a reserved amount go to another mailbox than
 * general questions and complaints.
 */
const customerService = mailLink(`kundeservice@${domain}`);
/**
 * Used in privacyPolicy. The game's policy spells out the same mailbox from domain without
 * mailLink, so a new mailbox name has to be entered there as well.
 */
const dataProtection = mailLink(`persondata@${domain}`);
/**
 * Has the [text](address) form of the other inline links so that it can stand in the middle of a
 * sentence. Only the complaint row of rights takes it; the game's policy names the authority in
 * bare text and does not follow an edit made here.
 */
const dataAuthority = '[datatilsynet.dk](https://www.datatilsynet.dk)';

/**
 * The periods and payment rules are prose that no code here reads, so they must be kept in step by
 * hand with how orders are really handled. They also differ between brands: food ordered for 18:00
 * is thrown away from 18:30 under these terms, but may be kept until 19:00 under those in
 * vorlen.ts. Don't share such sentences between the two.
 */
export const conditions: LegalArticle = {
  title: 'Handelsbetingelser for Brixo',
  sections: [
    {
      title: 'Generelt',
      text: [
        'Når du bruger Brixos app eller bestiller mad hos os, accepterer du disse betingelser. Vi kan ændre dem uden varsel. For din ordre gælder altid den udgave, der gjaldt, da du bestilte.',
        `Har du spørgsmål, så skriv til ${contact}.`,
      ],
    },
    {
      title: 'Når du har bestilt',
      text: [
        'Appen viser en bekræftelse med dit afhentningstidspunkt, og du får en kvittering på e-mail. Så har vi modtaget og accepteret din ordre.',
        'På meget travle dage kan vi blive nødt til at sige nej til en ordre, fordi restauranten ikke kan nå flere.',
      ],
    },
    {
      title: 'Ændring og afbestilling',
      text: ['Der er ingen fortrydelsesret på mad og drikke. Du kan derfor ikke fortryde en ordre, du har sendt.'],
    },
    {
      title: 'Afhentning',
      text: [
        'Du kan kun bestille til samme dag. Maden er klar på det tidspunkt, der står på kvitteringen.',
        'Vis kvitteringen med ordrenummeret i appen, når du henter maden i den restaurant, du har valgt. Du er også velkommen til at spise den der.',
        'Har du ikke hentet maden en halv time efter det valgte tidspunkt, smider vi den ud. Du betaler stadig den fulde pris.',
      ],
    },
    {
      title: 'Priser og betaling',
      text: [
        'Du betaler vores normale priser. De er i danske kroner og inklusive moms og afgifter.',
        'Du betaler i appen, når du bestiller, med MobilePay eller med et kort, der er udstedt i Norden. Vi tager ikke kortgebyr for tiden. Fakturaen kommer på e-mail.',
        'Kan vi ikke trække pengene, laver vi maden alligevel, og du betaler, når du henter den.',
      ],
    },
    {
      title: 'Reservation af beløb',
      text: [
        'Når du godkender et køb med kort eller MobilePay, bliver beløbet reserveret på din konto. Det bliver trukket senere. Udløber reservationen inden da, bliver den fornyet.',
        'Bliver din ordre ændret, får den et nyt ordrenummer, og beløbet bliver reserveret på ny.',
      ],
    },
    {
      title: 'Bliver en gammel reservation ikke ophævet, så kontakt den bank, der har udstedt dit kort.',
      text: [`Du kan også skrive til vores kundeservice på ${customerService}.`],
    },
    {
      title: 'Kampagner og rabatkuponer',
      text: [
        'Kampagner og kuponer i appen har deres egne betingelser, som står ved tilbuddet. Du bruger dem altid ved at vise appen eller koden. Nogle kampagner gælder kun i restauranterne.',
      ],
    },
    {
      title: 'Klager',
      text: [
        `Er der noget galt med maden, så sig det til den restaurant, der har lavet den. Du kan også sende en skriftlig klage til ${contact}.`,
        'Finder vi ikke en løsning, kan du klage til Center for Klageløsning hos Nævnenes Hus. Læs mere på [forbruger.dk](https://www.forbruger.dk). Bor du i et andet EU-land, kan du få hjælp hos [Forbruger Europa](https://www.forbrugereuropa.dk).',
      ],
    },
  ],
};

/**
 * Each row becomes a section of its own: ['Indsigt', 'Du har ret …'] turns into { title:
 * 'Indsigt', text: ['Du har ret …'] }, with the sentence wrapped in an array because text takes a
 * list of entries. TypeScript infers the rows as string arrays rather than pairs, so it cannot
 * know that a second item exists, and the ! asserts it. A row without a sentence would therefore
 * compile and put undefined into the text.
 */
const rights = [
  ['Indsigt', 'Du har ret til at se de oplysninger, vi behandler om dig.'],
  ['Berigtigelse', 'Du har ret til at få forkerte oplysninger om dig selv rettet.'],
  ['Sletning', 'I særlige tilfælde har du ret til at få oplysninger slettet, før vi selv ville have slettet dem.'],
  ['Begrænsning', 'Du har i visse tilfælde ret til at få behandlingen begrænset, så vi kun må opbevare oplysningerne.'],
  ['Indsigelse', 'Du har i visse tilfælde ret til at gøre indsigelse mod vores ellers lovlige behandling.'],
  ['Dataportabilitet', 'Du har i visse tilfælde ret til at få dine oplysninger i et format, som andre kan læse.'],
  ['Klage', `Du kan klage over vores behandling til Datatilsynet på ${dataAuthority}.`],
].map(([title, text]) => ({ title, text: [text!] }));

/**
 * Nine sections are written out and the seven from rights are spread in after them, on the same
 * level, which makes sixteen. The company block is a single string of five lines joined by line
 * breaks, so it stays one entry. Its registration already carries the label "CVR-nr.", while
 * telephone is a bare number and gets its label here. The data categories need their double
 * brackets: with one pair, the three items would be three separate texts instead of one list.
 */
export const privacyPolicy: LegalArticle = {
  title: 'Persondatapolitik for Brixos webshop',
  sections: [
    {
      title: 'Dataansvarlig',
      text: [
        `${company.name} er ansvarligt for de personoplysninger, du giver os, når du bestiller på [${domain}](https://${domain}).`,
        [company.name, company.street, company.town, company.registration, `Telefon ${company.telephone}`].join('\n'),
        `Har du spørgsmål, så se i vores [hjælpecenter](https://${domain}/hc/da), eller skriv til ${dataProtection}.`,
      ],
    },
    {
      title: 'Det bruger vi oplysningerne til',
      text: [
        [
          'at modtage, lave og udlevere din ordre',
          'at tage imod din betaling',
          'at hjælpe dig, når du henvender dig eller klager',
          'at overholde loven, for eksempel reglerne om bogføring',
        ],
      ],
    },
    {
      title: 'Det giver os lov til det',
      text: [
        'Vi behandler oplysningerne efter databeskyttelsesforordningens artikel 6, stk. 1:',
        [
          'litra b, fordi vi skal opfylde vores aftale med dig',
          'litra c, fordi loven kræver det af os',
          'litra f, fordi vi har en legitim interesse i at drive og sikre webshoppen',
        ],
      ],
    },
    {
      title: 'Oplysninger, vi behandler',
      text: [['kontaktoplysninger', 'oplysninger om ordrer og betalinger', 'IP-adresser']],
    },
    {
      title: 'Modtagere',
      text: [
        'Vi giver kun oplysninger videre til:',
        [
          'den restaurant, der laver din mad',
          'den virksomhed, der håndterer din betaling',
          'leverandører, der driver vores it-systemer',
          'myndigheder, når loven kræver det',
        ],
      ],
    },
    {
      title: 'Overførsel til lande uden for EU og EØS',
      text: [
        'To leverandører af it-support kan have adgang til oplysninger fra lande uden for EU og EØS:',
        [
          'Nordhavn Support i Indien efter EU’s standardkontrakter (databeskyttelsesforordningens artikel 46)',
          'Brightwell Services i USA efter en certificering under aftalen mellem EU og USA (artikel 45)',
        ],
      ],
    },
    { title: 'Kilde', text: ['Vi har oplysningerne fra dig selv.'] },
    {
      title: 'Opbevaring',
      text: [
        'Oplysninger om ordrer og betalinger gemmer vi i 72 måneder fra købet af hensyn til bogføringen. Andre personoplysninger sletter vi 6 dage efter, at du har hentet maden.',
      ],
    },
    { title: 'Profilering', text: ['Vi bruger ikke oplysningerne til profilering eller automatiske afgørelser.'] },
    ...rights,
  ],
};

/**
 * The numbers 1 to 5 are typed into the titles, unlike in vorlen.ts, where numbered is applied to
 * the sections. Whoever inserts or moves a section must renumber the rest by hand. The first
 * section has no title and so stays outside the count. The 72 hours that a prize stays in the
 * basket are three days and have nothing to do with the 72 months in privacyPolicy, so beware of
 * replacing one with the other.
 */
export const gameRules: LegalArticle = {
  title: 'Regler for præmiespillet i Brixos app',
  sections: [
    {
      text: [
        'Opdateret 1. januar 2027',
        'LÆS REGLERNE, FØR DU SPILLER.',
        'Når du deltager, accepterer du disse regler.',
      ],
    },
    {
      title: '1. Om konkurrencen',
      text: [
        'Brixo står bag spillet. Præmierne er gratis retter fra menuen. Du behøver ikke at købe noget for at deltage, og en præmie kan ikke byttes til penge.',
        'Du kan spille én gang om dagen og altså højst vinde én præmie i døgnet.',
        'Vinder du, lægger vi præmien i din kurv. Den bliver der i 72 timer og forsvinder så. Du får den ved at gennemføre en ordre i appen. Er der kun præmien i kurven, koster ordren 0 kr.',
        'Købelovens regler om mangler gælder ikke for præmier. Producenten af din telefon har intet med konkurrencen at gøre.',
      ],
    },
    {
      title: '2. Hvem kan deltage?',
      text: [
        'Alle, der har appen, kan deltage. Det gælder dog ikke koncernens ansatte, deres husstande og dem, der arrangerer spillet.',
      ],
    },
    { title: '3. Sådan deltager du', text: ['Hent appen, og log ind. Så kan du spille.'] },
    {
      title: '4. Sådan finder vi vinderne',
      text: ['Spillet afgør selv, om du vinder, for eksempel med tre ens på stribe. Du får svaret med det samme.'],
    },
    {
      title: '5. Afsluttende bestemmelser',
      text: [
        'Vi kan ændre eller stoppe spillet når som helst. Dansk ret gælder, og uenigheder afgøres ved domstolene eller i et klagenævn. Vi hæfter ikke for præmier, der er gået til den forkerte, fordi nogen har snydt.',
      ],
    },
  ],
};

/**
 * Names six rights in one sentence and leaves their explanation to the web shop's policy. They
 * match the first six rows of rights, and the seventh, the complaint, has a sentence of its own.
 * Adding or removing a row there means editing this sentence too, because it is not built from the
 * array. The version text is likewise typed in and has to be updated with the content.
 */
export const gamePrivacyPolicy: LegalArticle = {
  title: 'Persondatapolitik for præmiespillet',
  sections: [
    {
      text: [
        'Version af 1. januar 2027',
        'Politikken gælder kun for dig, der har vundet og derefter giver os din e-mailadresse.',
        `${company.name}, ${company.street}, ${company.town}, er dataansvarligt. Skriv til persondata@${domain}.`,
      ],
    },
    {
      title: 'Sådan behandler vi din e-mailadresse',
      text: [
        'Vi behandler kun din e-mailadresse. Vi har den fra dig selv og bruger den til at give dig din præmie. Det har vi lov til efter databeskyttelsesforordningens artikel 6, stk. 1, litra b.',
        'Kun de leverandører, der driver vores it-systemer, får adgang til den. Den forlader ikke EU og EØS, og vi bruger den ikke til profilering. Vi sletter den, når konkurrencen er slut.',
      ],
    },
    {
      title: 'Dine rettigheder',
      text: [
        'Du har ret til indsigt, berigtigelse, sletning, begrænsning, indsigelse og dataportabilitet, som det står i persondatapolitikken for webshoppen. Du kan klage til Datatilsynet på www.datatilsynet.dk.',
      ],
    },
  ],
};
