import type { ProductIngredientLink } from '@/domain/records/catalog';
import type { ReceiptDescriptionItem } from './receiptLine';

const unknownIngredient = 'Unknown ingredient - please contact administrator for help';

type IngredientLink = {
  amount: ProductIngredientLink['amount'];
  ingredient?: ProductIngredientLink['ingredient'] | null;
};

/** At most two decimals. */
const multiply = (amount: number | string, quantity?: number): number =>
  Math.round(Number.parseFloat(String(amount)) * (quantity || 1) * 100) / 100;

/** "1.5 kg" of a product that is made of one ingredient, else "". */
export const describeOneIngredient = (links: readonly IngredientLink[] = [], quantity?: number): string => {
  const [link] = links;
  if (!link || links.length > 1) return '';
  const amount = multiply(link.amount, quantity);
  return link.ingredient ? `${amount} ${link.ingredient.unit}` : `${amount}, ${unknownIngredient}!`;
};

/** One item for each ingredient of a product that has several. */
export const listIngredients = (
  links: readonly IngredientLink[] = [],
  quantity: number | undefined,
  depth: number,
): ReceiptDescriptionItem[] =>
  links.length < 2
    ? []
    : links.map(({ amount, ingredient }) => ({
        text: ingredient?.name ?? unknownIngredient,
        amount: `${multiply(amount, quantity)} ${ingredient?.unit ?? unknownIngredient}`,
        depth,
      }));
