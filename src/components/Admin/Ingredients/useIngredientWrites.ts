import { appconfig } from '@/config/appconfig';
import type { Ingredient, ProductIngredient } from '@/domain/records/ingredient';
import { ingredientService } from '@/services/ingredientService';
import { isGone, unlessGone } from '@/services/isGone';
import { productsIngredientsService } from '@/services/productsIngredientsService';
import { useStore } from '@/store/core';
import { createOnce } from '../kit/form/createOnce';
import type { IngredientList } from './useIngredients';

export type IngredientFacts = Pick<Ingredient, 'name' | 'unit'>;
export const factsOf = ({ name, unit }: IngredientFacts): IngredientFacts => ({ name, unit });
export type NewIngredient = IngredientFacts & Pick<Ingredient, 'foodCategoryId'>;
/** What a product takes of an ingredient. */
export type Portion = Pick<ProductIngredient, 'productId' | 'amount'>;
/** What it has in place of what was wanted; no amount where the product is deleted by now. */
export type OtherPortion = Pick<Portion, 'productId'> & Partial<Portion>;

export interface IngredientWrites {
  /** For the form of one new ingredient: it may be sent as often as it takes. Resolves to the ingredient's id. */
  beginNew: () => (ingredient: NewIngredient) => Promise<number>;
  /** As it is stored now. */
  read: (id: number) => Promise<IngredientFacts>;
  /** It holds for all products. */
  update: (id: number, facts: IngredientFacts) => Promise<void>;
  /**
   * Puts the ingredient into the products that lack it. Resolves to those that had it already with another amount:
   * somebody else has chosen that, and it stays.
   */
  addToProducts: (ingredientId: number, portions: readonly Portion[]) => Promise<OtherPortion[]>;
  /** Fails while the ingredient is still there; it may have gone out of its products all the same. */
  remove: (ingredient: Ingredient) => Promise<void>;
}

export function useIngredientWrites(ingredients: IngredientList): IngredientWrites {
  const { dispatch } = useStore();
  const { tenantId } = appconfig;

  const read = async (id: number) => factsOf((await ingredientService.getIngredient(id, tenantId)).data);

  return {
    read,
    beginNew() {
      let known: Set<number> | undefined;
      return createOnce<NewIngredient, number>({
        async find({ name, unit }) {
          const all = known ? await ingredientService.findAll() : [];
          const made = all.find((one) => one.name === name && one.unit === unit && !known!.has(one.id));
          if (made) void dispatch('refreshIngredients', { ingredientId: made.id });
          return made?.id;
        },
        async create(ingredient) {
          if (ingredients.isKnown) known ??= new Set(ingredients.records.map(({ id }) => id));
          return (await dispatch('createIngredient', { ...ingredient, tenantId })).ingredientId;
        },
        update: (id, ingredient) => dispatch('updateIngredient', { ...ingredient, id, tenantId }),
      });
    },

    update: (id, facts) => dispatch('updateIngredient', { id, tenantId, ...facts }),

    async addToProducts(ingredientId, portions) {
      if (!portions.length) return [];
      // An earlier try may have arrived, in part or without its answer.
      const { productsIngredients } =
        await productsIngredientsService.getProductsIngredientsByIngredientId(ingredientId);
      const stored = new Map<string, number | undefined>(
        productsIngredients.data.map((link) => [link.productId, Number(link.amount)]),
      );
      const missing = portions.filter(({ productId }) => !stored.has(productId));
      const outcomes = await Promise.allSettled(
        missing.map(({ productId, amount }) =>
          dispatch('createNewProductIngredient', { productId, ingredientId, tenantId, amount }),
        ),
      );
      for (const [index, outcome] of outcomes.entries()) {
        if (outcome.status === 'fulfilled') continue;
        if (!isGone(outcome.reason)) throw outcome.reason;
        // Fails, too, where it is the ingredient that is gone.
        await read(ingredientId);
        stored.set(missing[index]!.productId, undefined);
      }
      return portions.flatMap(({ productId, amount }) => {
        const had = stored.has(productId) ? stored.get(productId) : amount;
        return had === amount ? [] : [{ productId, amount: had }];
      });
    },

    async remove(ingredient) {
      const { id } = ingredient;
      try {
        await dispatch('deleteIngredient', ingredient);
      } catch (failure) {
        const isLeft = await ingredientService.getIngredient(id, tenantId).catch(unlessGone);
        if (!isLeft) return void (await dispatch('refreshIngredients', { ingredientId: -1 }));
        await dispatch('refreshProductsIngredients', { ingredientId: id, type: 'BY_INGREDIENT_ID' });
        throw failure;
      }
    },
  };
}
