/** What the brand sells as memberships, in its own words. */
import { publicDomain } from '@/platform/publicSite';
import { mailLink } from '../legal/legalArticle';

/**
 * One line in the list of what a plan offers.
 */
export interface PlanBenefit {
  /** Its headline; each stands once in a list. */
  key: string;
  /**
   * The sentence that goes with the headline.
   */
  description: string;
  /** Among the brand's miscellaneous pictures. */
  imageLink: string;
}
/**
 * Found by the plan's full name. For a name that is not in the table, membershipView offers no
 * other plan and cardPicture falls back to "burger".
 */
export interface PlanDetails {
  /**
   * Gives the plan the "double" picture while the membership is running; without it the card shows
   * "burger".
   */
  popular?: boolean;
  /**
   * The short name; the full one is the key in the table.
   */
  header: string;
  /**
   * A finished text such as "129,- pr. md."; a new price has to be entered here by hand.
   */
  priceDescription: string;
  /**
   * Kept in the order in which they are written in the table.
   */
  items: PlanBenefit[];
  /** Full names; the first one is offered. */
  downgradesTo?: string[];
  /**
   * membershipView takes the first name that is itself a key of the table and skips others, so a
   * plan has to be described here before it can be offered.
   */
  upgradesTo?: string[];
}

/**
 * Headline and description are both plain strings, so the compiler won't notice if they change
 * places.
 */
const benefit = (key: string, description: string, imageLink: string): PlanBenefit => ({ key, description, imageLink });

/**
 * The percentage is part of the key: 50 gives "50% rabat" and 30 gives "30% rabat". The discounts
 * of the two plans therefore count as different benefits, while those they have in common are the
 * same object with the same key.
 */
const discount = (percent: number) => benefit(`${percent}% rabat`, 'Altid rabat på dit køb', 'discount-icon.png');
/**
 * The non-breaking space in the description keeps the amount and its currency on one line.
 */
const freeMeal = benefit(
  'Første måltid gratis',
  'Når du melder dig ind (værdi op til 100\u00a0kr.)',
  'burger-icon.png',
);
const noBinding = benefit('Ingen binding', 'Opgrader, pause eller afmeld når som helst', 'no-binding-icon.svg');
/**
 * Only Premium has this one. Its counterpart in withoutBenefit is filed under this key, taken from
 * here and not typed again, so a new headline keeps the two together.
 */
const shared = benefit('Del rabatten', 'Del din rabat med dem, der er med dig', 'people.svg');
const noQueue = benefit('Spring køen over', 'Brug app’en og spring køen over', 'mobile-icon.png');

/** By the plan's full name, as the server knows it. */
export const MEMBERSHIP_PLAN_DETAILS: Readonly<Record<string, PlanDetails>> = {
  'VorlenPLUS Premium': {
    popular: true,
    header: 'Premium',
    priceDescription: '129,- pr. md.',
    items: [discount(50), freeMeal, noBinding, shared, noQueue],
    downgradesTo: ['VorlenPLUS Basic'],
  },
  'VorlenPLUS Basic': {
    header: 'Basic',
    priceDescription: '49,- pr. md.',
    items: [discount(30), freeMeal, noBinding, noQueue],
    upgradesTo: ['VorlenPLUS Premium'],
  },
};

/** Stands where a plan lacks a benefit that the other one has. */
export const withoutBenefit: Readonly<Record<string, PlanBenefit>> = {
  [shared.key]: benefit('Kun til dig', 'Rabatten kan ikke deles', 'profile-icon.png'),
};

/** "[text](address)" is a link. */
export const MEMBERSHIP_FAQ: readonly { question: string; answer: string }[] = [
  {
    question: 'Hvor meget kan jeg spare pr. ordre?',
    answer:
      'Du får rabat, så tit du vil. Med Basic gælder den køb op til 150\u00a0kr., med Premium køb op til 750\u00a0kr.',
  },
  {
    question: 'Kan rabatten bruges sammen med andre tilbud?',
    answer: 'Nej. Den kan ikke lægges sammen med tilbud, rabatkoder eller gavekort.',
  },
  { question: 'Hvilke restauranter er med?', answer: 'Alle, hvor du kan bestille i appen eller her på siden.' },
  {
    question: 'Får jeg også rabat ved kassen?',
    answer: 'Nej, kun når du bestiller i appen. Til gengæld slipper du for køen.',
  },
  {
    question: 'Gælder rabatten i drive-in?',
    answer: 'Ja, når du bestiller i appen først og henter maden i drive-in.',
  },
  {
    question: 'Hvornår trækker I pengene?',
    answer:
      'Den dag, du melder dig ind, og derefter samme dag hver måned. Du kan altid se den næste betaling her på siden.',
  },
  {
    question: 'Hvem får rabatten?',
    answer: 'Med Premium kan du dele den med dem, der er med dig. Med Basic er den kun til dig.',
  },
  {
    question: 'Hvordan siger jeg op?',
    answer: 'Her på siden med to tryk. Gør det senest dagen før næste betaling, så trækker vi ikke flere penge.',
  },
  {
    question: 'Hvordan får jeg fat i jer?',
    answer: `Skriv til ${mailLink(`plus@${publicDomain(100)}`)}, eller ring på 12 34 56 78 på hverdage kl. 10-15.`,
  },
];
