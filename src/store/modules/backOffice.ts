/** The modules that only staff need. A customer's phone never loads them: there, what they hold is undefined. */
import { useGeneration1 } from '@/domain/pricing/generation1';
import type { ModulesOfEveryStore } from '../core';
import { admin } from './admin';
import { foodCategories } from './foodCategories';
import { ingredients } from './ingredients';
import { orderControlPanel } from './orderControlPanel';
import { productsIngredients } from './productsIngredients';
import { shops } from './shops';

// Support reads the orders of all brands, whichever its own is.
useGeneration1();

export const backOfficeModules = {
  admin,
  ingredients,
  productsIngredients,
  foodCategories,
  orderControlPanel,
  shops,
} satisfies Partial<ModulesOfEveryStore>;
