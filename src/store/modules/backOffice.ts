/** The modules that only staff need. A customer's phone never loads them: there, what they hold is undefined. */
import type { AnyModule } from '../core';
import { admin } from './admin';
import { foodCategories } from './foodCategories';
import { ingredients } from './ingredients';
import { orderControlPanel } from './orderControlPanel';
import { productsIngredients } from './productsIngredients';
import { shops } from './shops';

export const backOfficeModules: Record<string, AnyModule> = {
  admin,
  ingredients,
  productsIngredients,
  foodCategories,
  orderControlPanel,
  shops,
};
