/** What the kitchen has to prepare for a day's orders, by food category. */
import type { LineWithIngredients, Order } from '@/domain/records/order';

type ProductIngredients = NonNullable<LineWithIngredients['productIngredients']>;

export interface ProductOverview {
  productName: string;
  productIngredients: ProductIngredients;
  sumQuantity: number;
  /** The quantity of each line, in the order of the orders. */
  breakDownQuantity: number[];
  /** The same as texts; " V" marks what is served warm. */
  breakDownQuantityWithWarmLabel: string[];
  hasHeatedProduct: boolean;
  /** Of a product with exactly one ingredient. */
  ingredientAmount: number | string;
  ingredientUnit: string;
}
export interface CategoryOverview {
  categoryName: string;
  productOverviews: Map<string, ProductOverview>;
}

const withoutCategory = -1;

/** Maps, not records: they keep the products as they were first met, whatever their ids look like. */
export function prepareOrderIngredientsForPrint(
  orders: readonly Pick<Order, 'orderLinesWithIngredients' | 'orderOptions'>[],
): Map<number, CategoryOverview> {
  const categories = new Map<number, CategoryOverview>();
  for (const { orderLinesWithIngredients = [], orderOptions } of orders) {
    for (const line of linesWithIngredients(orderLinesWithIngredients)) {
      count(line, Boolean(orderOptions?.mustBeHeated), categories);
    }
  }
  const place = (id: number): number => (id === withoutCategory ? Infinity : id);
  return new Map([...categories].sort(([one], [two]) => (place(one) < place(two) ? -1 : 1)));
}

type CountedLine = Omit<LineWithIngredients, 'quantity' | 'productIngredients'> & {
  quantity: number;
  productIngredients: ProductIngredients;
};

/** The lines to cook, each level before the ones below it. A line without a quantity has that of the line above. */
const linesWithIngredients = (lines: readonly LineWithIngredients[], inherited = 1): CountedLine[] => [
  ...lines.flatMap((line) =>
    line.productIngredients?.length
      ? [{ ...line, productIngredients: line.productIngredients, quantity: line.quantity ?? inherited }]
      : [],
  ),
  ...lines.flatMap((line) => linesWithIngredients(line.subLines ?? [], line.quantity ?? inherited)),
];

function count(line: CountedLine, heated: boolean, categories: Map<number, CategoryOverview>): void {
  const foodCategory = line.productIngredients[0]?.ingredient.foodCategory;
  const categoryId = foodCategory?.id ?? withoutCategory;
  const category = categories.get(categoryId) ?? {
    categoryName: foodCategory?.name ?? '',
    productOverviews: new Map<string, ProductOverview>(),
  };
  categories.set(categoryId, category);
  const overview = category.productOverviews.get(line.productId) ?? newOverview(line);
  category.productOverviews.set(line.productId, overview);

  overview.sumQuantity += line.quantity;
  overview.breakDownQuantity.push(line.quantity);
  overview.breakDownQuantityWithWarmLabel.push(`${line.quantity}${heated ? ' V' : ''}`);
  overview.hasHeatedProduct ||= heated;
}

function newOverview({ name = '', productIngredients }: CountedLine): ProductOverview {
  const only = productIngredients.length === 1 ? productIngredients[0] : undefined;
  return {
    productName: name,
    productIngredients,
    sumQuantity: 0,
    breakDownQuantity: [],
    breakDownQuantityWithWarmLabel: [],
    hasHeatedProduct: false,
    ingredientAmount: only?.amount ?? 0,
    ingredientUnit: only?.ingredient.unit ?? '',
  };
}
