/*
 * Checks how the products of two orders are gathered by the food category of their ingredients,
 * with the same menu in both orders and a loose product beside it in each.
 */
import { expect, it } from 'vitest';
import type { LineWithIngredients, Order } from '@/domain/records/order';
import { prepareOrderIngredientsForPrint } from './ingredients';

/**
 * Without an id the ingredient has no food category.
 */
const ingredient = (id?: number) => ({
  amount: 120,
  ingredient: { name: 'Ris', unit: 'g', foodCategory: id ? { id, name: `nr. ${id}` } : null },
});
const order = (lines: LineWithIngredients[], { mustBeHeated } = { mustBeHeated: false }) =>
  ({ orderLinesWithIngredients: lines, orderOptions: { mustBeHeated } }) as Order;

it('counts the day’s products by food category, those of menus included', () => {
  const menu = {
    productId: 'menu',
    quantity: 2,
    subLines: [{ productId: '30', name: 'Ris', productIngredients: [ingredient(12)] }],
  };
  const dip = { productId: '410', name: 'Dip', quantity: 1, productIngredients: [ingredient(), ingredient(12)] };
  const salad = { productId: '9', name: 'Salat', quantity: 3, productIngredients: [ingredient(2)] };
  const overview = prepareOrderIngredientsForPrint([order([dip, menu]), order([menu, salad], { mustBeHeated: true })]);

  // -1 gathers what has no category, and comes last although it is the smallest key.
  expect([...overview.keys()]).toEqual([2, 12, -1]);
  expect(overview.get(12)!.categoryName).toBe('nr. 12');
  // Each order has the menu twice, which makes 2 + 2 = 4; "V" marks the share of the order that
  // must be heated.
  expect(overview.get(12)!.productOverviews.get('30')).toMatchObject({
    productName: 'Ris',
    sumQuantity: 4,
    breakDownQuantity: [2, 2],
    breakDownQuantityWithWarmLabel: ['2', '2 V'],
    hasHeatedProduct: true,
    ingredientAmount: 120,
    ingredientUnit: 'g',
  });
  // Without a category neither amount nor unit is passed on, although the ingredient has 120 g.
  expect(overview.get(-1)!.productOverviews.get('410')).toMatchObject({ ingredientAmount: 0, ingredientUnit: '' });
});
