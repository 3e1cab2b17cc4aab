/*
 * Supplies the brand's presentation texts as an array of four short articles, where the other
 * texts here are single articles. Each has one untitled section, so the article's own title is the
 * only heading. The order of the array is the order in which a reader of it meets them.
 */
import { publicDomain } from '@/platform/publicSite';
import type { LegalArticle } from '../legalArticle';

/**
 * Serves as both the visible text and the target of the link in the third article.
 */
const domain = publicDomain(6);

/** Each stands on a panel of its own. */
export const brixoStory: LegalArticle[] = [
  {
    title: 'Historien om Brixo',
    sections: [
      {
        text: [
          'Den første Brixo åbnede i 1976, da en murer fandt ud af, at en god burger bygges som en god mur: lag på lag. I dag er der 340 restauranter i verden, og 28 af dem ligger i Danmark.',
        ],
      },
    ],
  },
  {
    title: 'Hvad kendetegner Brixo',
    sections: [
      {
        text: [
          'Vi steger bøfferne, når du bestiller, og bygger din burger i hånden. Kødet er dansk, og brødet er bagt samme dag.',
        ],
      },
    ],
  },
  { title: 'Følg os på', sections: [{ text: [`Facebook og Instagram\n[${domain}](https://${domain})`] }] },
  {
    title: 'Info om allergener',
    sections: [
      {
        text: [
          'Spørg personalet i restauranten, hvis du ikke kan tåle noget. Vi holder råvarerne adskilt i køkkenet, men vi kan ikke love, at maden er helt fri for allergener.',
        ],
      },
    ],
  },
];
