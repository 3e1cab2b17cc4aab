import { appconfig } from '@/config/appconfig';
import type { ProductNode } from '@/domain/catalog/productCatalog';
import type { ProductSelectionData } from '@/domain/records/selection';
import { ChangeQuantity } from '@/domain/selections/choices';
import { createFromProduct } from '@/domain/selections/createSelection';
import { createCompositeSelectedProducts } from '@/domain/selections/menuSelection';
import { useStore } from '@/store/core';

export interface NewSelections {
  /** No unit yet: its page asks how many. */
  createEmpty: (product: ProductNode) => ProductSelectionData;
  /** One unit, or the fewest that the product is sold in, with the product's own choices. */
  createUnit: (product: ProductNode) => ProductSelectionData;
  /** One menu with its main product, of which nothing is chosen yet. */
  createMenu: (product: ProductNode) => ProductSelectionData;
}

/** Selections for the basket. They expire as the tenant's settings say. */
export function useNewSelections(): NewSelections {
  const { getters } = useStore();
  const options = () => ({
    expiration: {
      tenantSettings: getters.tenantSettings?.productSelectionExpiration,
      tenantConfig: appconfig.tenantConfig.productSelectionExpiration,
    },
  });
  return {
    createEmpty: (product) => createFromProduct(product, options()),
    createUnit(product) {
      const selection = createFromProduct(product, options());
      ChangeQuantity(selection, product, 1);
      return selection;
    },
    createMenu: (product) => createCompositeSelectedProducts(product, getters.productCatalog!, options()),
  };
}
