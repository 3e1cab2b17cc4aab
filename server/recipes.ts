/**
 * What the products are made of. One list stands behind the editors, the menu and the kitchen's sheets: ingredients, and
 * how much of them one portion of a product takes.
 */
import type { ProductRecord } from '@/domain/records/catalog';
import type { Ingredient, ProductIngredient } from '@/domain/records/ingredient';
import type { OfTenant } from './seed/collections';
import type { Storage } from './storage';

/** `id` is the product's and the ingredient's. */
export type StoredLink = ProductIngredient & { id: string };

export const linkId = ({ productId, ingredientId }: Pick<ProductIngredient, 'productId' | 'ingredientId'>): string =>
  `${productId}/${ingredientId}`;

const made = new WeakMap<Storage, Map<number, { of: string; products: Map<string, ProductRecord> }>>();

/** Changes whenever a product, or what it is made of, has changed. */
export const menuRevision = (storage: Storage, tenantId: number): string =>
  (['products', 'ingredients', 'productsIngredients', 'departments'] as const)
    .map((name) => storage.records(name, tenantId).revision)
    .join();

/** The products by their ids, each with its ingredients. */
export function menuOf(storage: Storage, tenantId: number): ReadonlyMap<string, ProductRecord> {
  const menus = made.get(storage) ?? new Map<number, { of: string; products: Map<string, ProductRecord> }>();
  made.set(storage, menus);
  const revision = menuRevision(storage, tenantId);
  const known = menus.get(tenantId);
  if (known?.of === revision) return known.products;

  const recipes = new Map<string, ProductRecord['productIngredients']>();
  for (const { productId, ingredientId, amount } of storage.records('productsIngredients', tenantId).all()) {
    const ingredient = storage.records('ingredients', tenantId).get(ingredientId);
    if (!ingredient) continue;
    const { name, unit, foodCategoryId = -1 } = ingredient;
    const category = storage.records('departments', tenantId).get(foodCategoryId);
    const foodCategory = category ? { id: category.id, name: category.name } : null;
    recipes.set(productId, [...(recipes.get(productId) ?? []), { amount, ingredient: { name, unit, foodCategory } }]);
  }
  const products = new Map(
    storage
      .records('products', tenantId)
      .all()
      .map((product) => [product.id, { ...product, productIngredients: recipes.get(product.id) }]),
  );
  menus.set(tenantId, { of: revision, products });
  return products;
}

/** Dishes are written with what they take; stored are the ingredients and the amounts. */
export function takeRecipes(dishes: readonly OfTenant<ProductRecord>[]): {
  products: OfTenant<ProductRecord>[];
  ingredients: Ingredient[];
  productsIngredients: StoredLink[];
} {
  const ingredients = new Map<string, Ingredient>();
  const counts = new Map<number, number>();
  const productsIngredients: StoredLink[] = [];
  const products = dishes.map(({ productIngredients = [], ...product }) => {
    const { id: productId, tenantId } = product;
    for (const { amount, ingredient } of productIngredients) {
      const { name, unit, foodCategory } = ingredient;
      const key = [tenantId, name, unit].join('/');
      if (!ingredients.has(key)) {
        const id = (counts.get(tenantId) ?? 0) + 1;
        counts.set(tenantId, id);
        ingredients.set(key, { id, tenantId, name, unit, foodCategoryId: foodCategory?.id ?? -1 });
      }
      const link = { productId, ingredientId: ingredients.get(key)!.id, tenantId, amount: Number(amount) };
      productsIngredients.push({ ...link, id: linkId(link) });
    }
    return product as OfTenant<ProductRecord>;
  });
  return { products, ingredients: [...ingredients.values()], productsIngredients };
}
