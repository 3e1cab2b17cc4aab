import { hasSingleGroupProduct } from '@/domain/catalog/groupTexts';
import type { ProductCatalog } from '@/domain/catalog/productCatalog';
import type { Choice, ProductSelectionData } from '@/domain/records/selection';
import {
  changeQuantity,
  ChangeQuantity,
  extractQuantityFromProductSelection,
  getFreeQuantityFulfilled,
  getGroupSum,
  getMaxQuantityFulfilled,
} from '@/domain/selections/choices';
import { createFromProduct } from '@/domain/selections/createSelection';
import {
  getGroupMaximumQuantityInfo,
  getGroupMinimumQuantityInfo,
  validate,
  validateConfig,
  validateGroup,
} from '@/domain/selections/validation';
import { OrderedSelection } from './orderedSelection';

export type { CreateSelectionOptions, ExpiryTable } from '@/domain/selections/createSelection';
export type { MapToOrderLinesOptions, OrderLineMapping } from './orderedSelection';

/** What a customer chose of a product, and all that can be asked of it. */
export class ProductSelection extends OrderedSelection {
  static readonly createFromProduct = createFromProduct;
  static readonly extractQuantityFromProductSelection = extractQuantityFromProductSelection;
  static readonly getGroupSum = getGroupSum;
  static readonly getFreeQuantityFulfilled = getFreeQuantityFulfilled;
  static readonly getMaxQuantityFulfilled = getMaxQuantityFulfilled;
  static readonly getGroupMinimumQuantityInfo = getGroupMinimumQuantityInfo;
  static readonly getGroupMaximumQuantityInfo = getGroupMaximumQuantityInfo;
  /** True when the group is valid. */
  static readonly validateGroup = validateGroup;
  /** True when the configuration is valid. */
  static readonly validateConfig = validateConfig;
  /** True when the selection is INVALID. */
  static readonly validate = validate;
  static readonly ChangeQuantity = ChangeQuantity;
  static readonly changeQuantity = changeQuantity;
}

/**
 * Copies of the selections with every list of chosen products transformed. Of a menu, the lists of its main product are
 * meant.
 */
export const mapSelectedProductsDeep = <Selection extends Pick<ProductSelectionData, 'productId' | 'groups'>>(
  catalog: ProductCatalog,
  selections: Selection[] = [],
  transform: (selectedProducts: Choice[]) => Choice[],
): Selection[] =>
  selections.map((selection) => {
    if (!selection.groups) return selection;
    const isMenu = hasSingleGroupProduct(catalog, selection.productId);
    const change = (choices: Choice[]): Choice[] =>
      isMenu
        ? choices.map((choice) =>
            typeof choice === 'string' ? choice : mapSelectedProductsDeep(catalog, [choice], transform)[0]!,
          )
        : transform(choices);
    const groups = selection.groups.map((group) => ({ ...group, selectedProducts: change(group.selectedProducts) }));
    return { ...selection, groups };
  });
