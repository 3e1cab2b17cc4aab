/** How many portions of each product the orders of a day need. */
import type { ProductCatalog } from '@/domain/catalog/productCatalog';
import { agreedWarmth } from '@/domain/order/agreedTerms';
import type { Order } from '@/domain/records/order';
import type { ProductSelectionData } from '@/domain/records/selection';

export interface PortionOverview {
  productName: string;
  sumQuantity: number;
  /** One entry for each order; " V" marks what is served warm. */
  breakDownQuantityWithWarmLabel: string[];
  hasHeatedProduct: boolean;
}

/** By product id, in the order in which the products were first met. */
export function portionsOf(
  orders: readonly Order[],
  catalog: Pick<ProductCatalog, 'getProduct'> | undefined,
): Map<string, PortionOverview> {
  const overviews = new Map<string, PortionOverview>();
  const isOffered = ({ productId }: ProductSelectionData) => {
    const product = findProduct(catalog, productId);
    return product && !!product.heatable;
  };
  for (const order of orders) {
    const isWarm = agreedWarmth(order);
    for (const selection of order.productSelections) {
      const { productId } = selection;
      const product = findProduct(catalog, productId);
      const overview = overviews.get(productId) ?? {
        productName: product?.name ?? nameInReceipt(order, productId),
        sumQuantity: 0,
        breakDownQuantityWithWarmLabel: [],
        hasHeatedProduct: false,
      };
      overviews.set(productId, overview);
      const portions = selection.quantity || chosenInGroups(selection);
      const isHeated = !!order.orderOptions?.mustBeHeated && isWarm(selection, isOffered);
      overview.sumQuantity += portions;
      overview.breakDownQuantityWithWarmLabel.push(isHeated ? `${portions} V` : `${portions}`);
      overview.hasHeatedProduct ||= isHeated;
    }
  }
  return overviews;
}

/** "(2 V, 1)"; nothing where the sum says it all. */
export const distributionOf = ({
  breakDownQuantityWithWarmLabel: portions,
  hasHeatedProduct,
}: Pick<PortionOverview, 'breakDownQuantityWithWarmLabel' | 'hasHeatedProduct'>): string =>
  hasHeatedProduct || portions.length > 1 ? `(${portions.join(', ')})` : '';

/** A product may have left the catalog since it was ordered; it has to be cooked all the same. */
function findProduct(catalog: Pick<ProductCatalog, 'getProduct'> | undefined, productId: string) {
  try {
    return catalog?.getProduct(productId, { includeDisabled: true });
  } catch {
    return undefined;
  }
}

const nameInReceipt = ({ receiptLines = [] }: Order, productId: string): string =>
  receiptLines.find((line) => line.productId === productId)?.name ?? '';

const chosenInGroups = ({ groups = [] }: ProductSelectionData): number =>
  groups
    .flatMap(({ selectedProducts }) => selectedProducts)
    .reduce((sum, choice) => sum + ((typeof choice === 'object' && choice.quantity) || 0), 0);
