/** What Brixo's basket tells of one selection. */
import { appconfig } from '@/config/appconfig';
import { describeFreeQuantityGroups } from '@/domain/catalog/groupTexts';
import { isForEverybody } from '@/domain/catalog/discountTerms';
import { conditionOf } from '@/domain/catalog/questions';
import type { ProductCatalog, ProductNode } from '@/domain/catalog/productCatalog';
import { getProductPrice } from '@/domain/catalog/productPrice';
import { isMenu } from '@/domain/tiles/tileItems';
import { formatPrice } from '@/domain/money/formatPrice';
import type { ReceiptDescriptionItem, ReceiptLine } from '@/domain/orderLines/orderLine';
import { ReceiptMgr } from '@/domain/receipt/receiptMgr';
import type { OrderTag } from '@/domain/records/order';
import type { ProductSelectionData } from '@/domain/records/selection';
import { ProductSelection } from '@/domain/order/productSelection';
import { i18n } from '@/services/i18n';
import { surchargeIn } from '../../shared/choices/choicePrices';
import { dealLabel } from '../../shared/tiles/priceTexts';

export type PricedReceiptLine = ReceiptLine & {
  /** What a choice costs beyond the product: "(+8,-)". */
  addonPrice: string;
  /** What the customer doesn't want in it, in small letters. */
  leftOut: string[];
  /** What else was chosen with it. */
  choices: string[];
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
  const { options } = catalog.getProduct(selection.productId, { includeDisabled: true });
  const isFromParts = Boolean(options?.noMainProduct || options?.['isFixedMenu']);
  const map = ProductSelection.mapToOrderLinesGx(appconfig.tenantId);
  const lines = ReceiptMgr().mapToReceiptLines(
    map(catalog, [selection], { heatBoxes: false }, { vouchers }, orderTags),
  );
  const sizeText = sizeTextOf(catalog, lines[0] as ReceiptLine | undefined);
  return (lines as ReceiptLine[])
    .filter(({ name, price }) => price || name !== sizeText)
    .map((line) => {
      const { description } = describeFreeQuantityGroups(catalog, selection, line, undefined, isFromParts);
      const details = (description || []).filter(({ text }) => text !== sizeText);
      return {
        ...line,
        addonPrice: addonPriceText(catalog, selection, line),
        leftOut: details.flatMap((item) => item.leftOut?.toLowerCase() ?? []),
        choices: details.filter((item, index) => !item.leftOut && !isHeading(item, details[index + 1])).map(textOf),
      };
    });
}

const textOf = ({ text }: ReceiptDescriptionItem): string => text;

/** The name of a list says nothing here: what was taken from it follows. */
const isHeading = ({ productId, depth }: ReceiptDescriptionItem, next?: ReceiptDescriptionItem): boolean =>
  !productId && (next?.depth ?? 0) > depth;

const money = (amount: number): string => formatPrice(amount, 2);
const inBrackets = (text: string): string => text && `(${text})`;

function addonPriceText(catalog: ProductCatalog, selection: ProductSelectionData, line: ReceiptLine): string {
  const { price = 0, productId, rootProductId } = line;
  if (!(price > 0) || !rootProductId) return '';
  if (!productId) return inBrackets(`+${money(price)}`);
  const menu = catalog.getProduct(rootProductId, { includeDisabled: true });
  const group = isMenu(menu) && groupOfSize(menu, sizeOf(menu, selection), productId);
  if (!group) return inBrackets(`+${money(price)}`);
  const chosen = group.products.find(({ id }) => id === productId);
  return chosen && group.options.defaultSelected ? inBrackets(surchargeIn(money)(chosen, group)) : '';
}

/** The group from which a menu of that size takes the product. */
const groupOfSize = (menu: ProductNode, size: number | undefined, productId: string) =>
  menu.groups?.find(
    (group) => conditionOf(group)?.optionIndex === size && group.products.some(({ id }) => id === productId),
  );

/** The position of the chosen size. */
function sizeOf(menu: ProductNode, { configurations = [] }: ProductSelectionData): number | undefined {
  const isSize = (id: string) => menu.configurations?.find((one) => one.id === id)?.options.isSizeConfiguration;
  const value = configurations.find(({ configurationId }) => isSize(configurationId))?.selectedValue;
  return typeof value === 'number' ? value : undefined;
}

/** What one unit costs in the chosen size, without extras and discounts. */
export function getTotalProductPrice(catalog: ProductCatalog, selection: ProductSelectionData): number {
  const product = catalog.getProduct(selection.productId, { includeDisabled: true });
  const size = isMenu(product) ? sizeOf(product, selection) : undefined;
  return getProductPrice(product, catalog, size).basePrice;
}

/** What the size of a menu is called, and the size itself. */
function menuSize(catalog: ProductCatalog, line?: ReceiptLine): [name?: string, size?: string] {
  const rootId = line?.absoluteRootProductId;
  if (!rootId || !isMenu(catalog.getProduct(rootId, { includeDisabled: true }))) return [];
  const { name, selectedOption = [] } = line.productConfigurations?.[0] ?? {};
  return [name, [selectedOption].flat()[0]?.name];
}

/** "(stor)": the chosen size of a menu. */
export function menuSizeOf(catalog: ProductCatalog, line?: ReceiptLine): string {
  const [, size] = menuSize(catalog, line);
  return size ? `(${size.toLowerCase()})` : '';
}

/** As the receipt has it, whose other lines need not repeat it. */
function sizeTextOf(catalog: ProductCatalog, line?: ReceiptLine): string | undefined {
  const [name, size] = menuSize(catalog, line);
  return size && name;
}

/** The word on a line's badge: its deal, or how the customer won it. */
export function dealTypeOf({ discount, options }: ProductNode): string {
  if (discount && isForEverybody(discount)) return dealLabel(discount);
  if (options?.isPrize?.fromGame) return i18n.t('shopComponents.gt2.shoppingCart.orderItem.prize');
  return options?.isPrize?.fromPunchCard ? i18n.t('shopComponents.gt2.shoppingCart.orderItem.free') : '';
}
