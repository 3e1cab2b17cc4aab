import type { Dish } from '../dish';
import { at } from '../shapes';
import { board } from '../tableware';
import { buns } from './bakery';
import { redWine } from './drinks';
import { roastPork, steak } from './plates';
import { salad } from './sides';

/** Two kinds of meat, salad and bread, as it is laid out at a party. */
export const buffet: Dish = {
  width: 268,
  height: 160,
  draw: (look) =>
    board(134, 112, '#e3d3b8') +
    at(-56, -70, roastPork.draw(look), 0, 0.56) +
    at(62, -72, salad.draw(look), 0, 0.56) +
    at(-58, -14, steak.draw(look), 0, 0.54) +
    at(62, -14, buns.draw(look), 0, 0.5),
  beside: [redWine],
};
