import type { ProductNode } from '@/domain/catalog/productCatalog';

/** The dishes that come with a heating guide, in the order of their names. */
export const heatedProducts = (products: readonly ProductNode[] = []): ProductNode[] =>
  products
    .filter(({ options }) => options?.heatingInstructions)
    .sort((one, other) => (one.name < other.name ? -1 : Number(one.name > other.name)));
