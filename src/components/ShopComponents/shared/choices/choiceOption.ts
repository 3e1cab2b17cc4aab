import type { ProductNode } from '@/domain/catalog/productCatalog';
import { getBackImages } from '@/services/utils/images';

/** One thing to choose, as the customer sees it. */
export interface ChoiceOption<Value extends string | number = string> {
  value: Value;
  name: string;
  /** Lines below the name: what it is, what it costs. */
  notes?: string[];
  picture?: string;
}

type Note = string | false | undefined;

/** Of the notes, the empty ones are left out. */
export const optionsOf = (
  products: readonly ProductNode[],
  notesOf: (product: ProductNode) => Note[],
  hasPictures = false,
): ChoiceOption[] =>
  products.map((product) => ({
    value: product.id,
    name: product.name,
    notes: notesOf(product).filter((note): note is string => Boolean(note)),
    picture: hasPictures ? getBackImages(product)[0] : undefined,
  }));
