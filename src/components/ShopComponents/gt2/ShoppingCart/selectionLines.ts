/** What Brixo's basket tells of one selection. */
import { appconfig } from '@/config/appconfig';
import type { ProductCatalog, ProductNode } from '@/domain/catalog/productCatalog';
import { getProductPrice } from '@/domain/catalog/productPrice';
import { isMenu } from '@/domain/tiles/tileItems';
import { formatPrice } from '@/domain/money/formatPrice';
import type { ReceiptLine } from '@/domain/orderLines/orderLine';
import { ReceiptMgr } from '@/domain/receipt/receiptMgr';
import type { ConfigurationOption, ProductDiscount } from '@/domain/records/catalog';
import type { OrderTag } from '@/domain/records/order';
import type { ProductSelectionData } from '@/domain/records/selection';
import { ProductSelection } from '@/domain/order/productSelection';
import { surcharge } from '../../shared/choices/choicePrices';
import { dealLabels } from '../../shared/tiles/priceTexts';

export type PricedReceiptLine = ReceiptLine & {
  /** What a choice costs beyond the product: "(+8,-)". */
  addonPrice: string;
};

export interface PriceConditions {
  vouchers?: string[];
  orderTags?: OrderTag[];
}

export function getReceiptLines(
  catalog: ProductCatalog,
  selection: ProductSelectionData,
  { vouchers, orderTags = [] }: PriceConditions = {},
): PricedReceiptLine[] {
  const map = ProductSelection.mapToOrderLinesGx(appconfig.tenantId);
  const lines = ReceiptMgr().mapToReceiptLines(map(catalog, [selection], false, { vouchers }, orderTags));
  return (lines as ReceiptLine[]).map((line) => ({ ...line, addonPrice: addonPriceText(catalog, selection, line) }));
}

const money = (amount: number): string => formatPrice(amount, 2);
const inBrackets = (text: string): string => text && `(${text})`;

function addonPriceText(catalog: ProductCatalog, selection: ProductSelectionData, line: ReceiptLine): string {
  const { price = 0, productId, rootProductId } = line;
  if (!(price > 0) || !productId || !rootProductId) return '';
  const menu = catalog.getProduct(rootProductId, true);
  const group = isMenu(menu) && groupOfSize(menu, sizeOf(menu, selection), productId);
  if (!group) return inBrackets(`+${money(price)}`);
  const chosen = group.products.find(({ id }) => id === productId);
  return chosen && group.options.defaultSelected ? inBrackets(surcharge(chosen, group, money)) : '';
}

/** The group from which a menu of that size takes the product. */
const groupOfSize = (menu: ProductNode, size: number | undefined, productId: string) =>
  menu.groups?.find(
    ({ options, products }) =>
      options.showIfConfigurationOptionSelected?.optionIndex === size && products.some(({ id }) => id === productId),
  );

/** The position of the chosen size. */
function sizeOf(menu: ProductNode, { configurations = [] }: ProductSelectionData): number | undefined {
  const isSize = (id: string) => menu.configurations?.find((one) => one.id === id)?.options.isSizeConfiguration;
  const value = configurations.find(({ configurationId }) => isSize(configurationId))?.selectedValue;
  return typeof value === 'number' ? value : undefined;
}

/** What one unit costs in the chosen size, without extras and discounts. */
export function getTotalProductPrice(catalog: ProductCatalog, selection: ProductSelectionData): number {
  const product = catalog.getProduct(selection.productId, true);
  const size = isMenu(product) ? sizeOf(product, selection) : undefined;
  return getProductPrice(product, catalog, size).basePrice;
}

const optionKey = ({ txtId, name }: ConfigurationOption): string => txtId ?? name;

/** What the customer doesn't want in it, in small letters. */
export function getProductConfigurations(catalog: ProductCatalog, receiptLines: readonly ReceiptLine[]): string[] {
  const line = receiptLines.find(({ type }) => type === 'Product');
  if (!line?.productId) return [];
  const { configurations = [] } = catalog.getProduct(line.productId, true);
  const filling = configurations.find(({ options }) => options.defaultSelectedArray);
  const chosen = filling && line.productConfigurations?.find(({ name }) => name === filling.name);
  if (!chosen) return [];
  const kept = new Set([chosen.selectedOption ?? []].flat().map(optionKey));
  return (filling.options.options ?? []).filter((option) => !kept.has(optionKey(option))).map(nameInSmallLetters);
}

const nameInSmallLetters = ({ name }: ConfigurationOption): string => name.toLowerCase();

/** " (stor)": the chosen size of a menu. */
export function menuSizeOf(catalog: ProductCatalog, line?: ReceiptLine): string {
  const rootId = line?.absoluteRootProductId;
  if (!rootId || !isMenu(catalog.getProduct(rootId, true))) return '';
  const [size] = [line.productConfigurations?.[0]?.selectedOption ?? []].flat();
  return size?.name ? `(${nameInSmallLetters(size)})` : '';
}

const isPublicDeal = ({ voucherPattern, options }: ProductDiscount): boolean =>
  !voucherPattern?.length && !options?.['giftDiscount'];

/** The word on a line's badge: its deal, or how the customer won it. */
export function dealTypeOf({ discount, options }: ProductNode): string {
  if (discount && isPublicDeal(discount)) return dealLabels[discount.discountType] ?? '';
  if (options?.isPrize?.fromGame) return 'præmie';
  return options?.isPrize?.fromPunchCard ? 'gratis' : '';
}
