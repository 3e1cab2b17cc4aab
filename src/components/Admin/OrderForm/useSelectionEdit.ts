import { computed } from 'vue';
import type { ComputedRef } from 'vue';
import { appconfig } from '@/config/appconfig';
import type { ProductNode } from '@/domain/catalog/productCatalog';
import type { ProductSelectionData } from '@/domain/records/selection';
import { useStore } from '@/store/core';
import type { AdminOrderForm } from '@/store/contracts/admin';
import { createUnit, isGone } from './staffSelection';

/** What every control of the product picker is given. */
export interface OrderedProduct {
  product: ProductNode;
  /** Holds the product's selection, if it has one. */
  orderForm: AdminOrderForm;
  /** The form is an entry of the bulk list. */
  allowBulkOrderAdd?: boolean;
}

export interface SelectionEdit {
  selection: ComputedRef<ProductSelectionData | undefined>;
  /** Puts a changed selection into the form; the first change of a product begins with one unit. */
  change: (edit: (selection: ProductSelectionData) => ProductSelectionData) => void;
}

export function useSelectionEdit(props: OrderedProduct): SelectionEdit {
  const { dispatch, getters } = useStore();
  const selection = computed(() =>
    props.orderForm.productSelections.find(({ productId }) => productId === props.product.id),
  );
  const expiration = () => ({
    tenantSettings: getters.tenantSettings?.productSelectionExpiration,
    tenantConfig: appconfig.tenantConfig.productSelectionExpiration,
  });
  return {
    selection,
    change(edit) {
      const { product, allowBulkOrderAdd } = props;
      const productSelection = edit(selection.value ?? createUnit(product, { expiration: expiration() }));
      const remove = isGone(product, productSelection);
      void dispatch('orderFormEditProductSelection', { productSelection, allowBulkOrderAdd, remove });
    },
  };
}
