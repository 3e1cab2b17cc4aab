import { appconfig } from '@/config/appconfig';
import type { BrandRules } from '@/config/tenants/brandRules';
import { bulkTerms, isForEverybody } from '@/domain/catalog/discountTerms';
import type { ProductNode } from '@/domain/catalog/productCatalog';
import { isForSale } from '@/domain/catalog/soldOut';
import { formatPriceZero } from '@/domain/money/formatPrice';
import type { ProductDiscount } from '@/domain/records/catalog';
import type { DiscountType } from '@/domain/records/rules';
import type { CatalogTileItem } from '@/domain/tiles/tileItems';
import { i18n } from '@/services/i18n';

export interface PriceTexts {
  /** What the product costs now, or that it is sold out. */
  current: string;
  /** What it costs without the deal, where that differs and the brand shows it. */
  before?: string;
  /** The kind of deal, where the brand names it. */
  deal?: string;
}

/** By the kind of deal. */
const dealLabels: Record<DiscountType, (discount: ProductDiscount) => string> = {
  twoForOne: () => '2 for 1',
  simpleDiscountFixedAmount: () => 'deal',
  percentDiscount: () => 'deal',
  bulkDiscount({ options }) {
    const { minimum, unitPrice } = bulkTerms(options);
    // Without its numbers the rule takes nothing off.
    if (Number.isNaN(minimum * unitPrice)) return '';
    return minimum > 1 ? `${minimum} for ${minimum * unitPrice}` : 'deal';
  },
  globalDiscountWithMax: () => '',
  familyDiscount: () => '',
};

/** The words on a deal's badge, such as "2 for 20"; none for a kind that has no badge. */
export const dealLabel = (discount: ProductDiscount): string => dealLabels[discount.discountType]?.(discount) ?? '';

export const soldOutText = (): string => i18n.t('common.soldOut');

/** The price of a tile. Deals that ask for a voucher are not shown before the customer has one. */
export function priceTexts(
  { product, productPrice }: Pick<CatalogTileItem, 'product' | 'productPrice'>,
  formatPrice: BrandRules['formatPrice'],
  { hidesDeal = false, showsBefore = false, tellsDays = false } = {},
): PriceTexts {
  // Where the tile says on which days it can be had, it has a price on the others, too.
  if (!isForSale(tellsDays ? { ...product, isStopped: false } : product)) return { current: soldOutText() };
  const { discount } = product;
  const { showBasePrice = showsBefore, showLabel } = appconfig.tenantConfig.productDetails?.discountedPrice ?? {};
  const isPublic = !hidesDeal && (!discount || isForEverybody(discount));
  const before = formatPrice(productPrice.basePrice);
  const current = isPublic ? formatPrice(productPrice.discountPrice) : before;
  const deal = isPublic && showLabel && discount && dealLabel(discount);
  return { current, ...(showBasePrice && before !== current && { before }), ...(deal && { deal }) };
}

/** What the till adds to the price, such as a deposit: "+3,00 (Pant)". */
export function addedPriceText({ foreignIds }: ProductNode): string | undefined {
  const rules = foreignIds?.['onlinePosRules'] as { cart?: { name?: string; inclPrice?: number }[] } | undefined;
  const rule = rules?.cart?.find?.(({ inclPrice }) => inclPrice);
  return rule && `+${formatPriceZero(rule.inclPrice!)} (${rule.name})`;
}

/** Won in a game: the basket shows what it is worth, not a deal. */
export const isGamePrize = ({ options }: ProductNode): boolean => Boolean(options?.isPrize?.fromGame);
