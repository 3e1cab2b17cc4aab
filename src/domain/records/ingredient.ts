export interface Ingredient {
  id: number;
  tenantId: number;
  name: string;
  unit: string;
  /** -1 = none */
  foodCategoryId?: number;
}

/** How much of an ingredient one portion of a product holds; one record per pair. */
export interface ProductIngredient {
  productId: string;
  ingredientId: number;
  tenantId: number;
  amount: number;
}
