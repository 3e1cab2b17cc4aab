/** News on the front page. Guests see the plain page; whoever is signed in sees the cards of their group. */
import type { MarketingCard, TargetGroup } from '@/domain/records/rules';
import { everyDay } from '../week';

/**
 * Every card is active and valid on each day; which guest gets it is left to the target groups
 * below.
 */
const card = (id: number, name: string, aspectRatio: string, template: string): MarketingCard => ({
  id,
  tenantId: 100,
  name,
  isActive: true,
  dateFilter: [everyDay],
  options: { aspectRatio, template },
});

/**
 * The result is a Vue template, so whatever renders it has to supply `goTo` and `backImg`. Both
 * arguments stand in single quotes inside a double-quoted attribute, so picture and link must
 * contain neither kind of quote.
 */
const dish = (picture: string, link: string, title: string, text: string): string =>
  `<div @click="goTo('${link}')" style="height:100%;display:flex;flex-direction:column;cursor:pointer">` +
  `<img :src="backImg('${picture}')" alt="" style="width:100%;flex:1;min-height:0;object-fit:cover">` +
  `<strong>${title}</strong><span>${text}</span></div>`;

export const marketingCards: MarketingCard[] = [
  card(1, 'Bestil nu', '8T5', dish('burger.jpg', '/shop-selection', 'Sulten?', 'Bestil, og gå forbi køen.')),
  card(2, 'Medlemskab', '1T1', dish('menu-burger.jpg', '/subscription-plans', 'VorlenPLUS', 'Fra 49 kr. om måneden.')),
  card(3, 'Hindbærshake', '1T1', dish('milkshake.jpg', '/shop-selection', 'Hindbærshake', 'Mandag til torsdag −20 %.')),
  card(4, 'Tak', '8T5', dish('dobbelt-menu.jpg', '/shop-selection', 'Godt at se dig', 'Din rabat venter i kurven.')),
];

/**
 * Each list after the expressions becomes one entry of the grid: `[1], [2, 3]` turns into `{ rows:
 * [1] }` and `{ rows: [2, 3] }`.
 */
const group = (
  id: number,
  name: string,
  priority: number,
  expressions: string[],
  ...rows: number[][]
): TargetGroup => ({
  id,
  tenantId: 100,
  name,
  isActive: true,
  priority,
  expressions,
  options: { grid: rows.map((cards) => ({ rows: cards })) },
});

/**
 * The numbers in the lists are ids of the cards above. Card 3 is in both groups, so a change to it
 * reaches members and other customers alike.
 */
export const targetGroups: TargetGroup[] = [
  group(1, 'Medlemmer', 20, ['isSubscribed'], [4], [3]),
  group(2, 'Kunder uden medlemskab', 10, ['signedIn && !subscribed'], [1], [2, 3]),
];
