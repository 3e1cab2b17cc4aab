/*
 * Turns the served catalog data into the ProductCatalog that one shop sells on one date. The rules
 * in force are reduced to one per product, then each copied product gets its overrides and its
 * discount, and last the categories are filled from the tags that the products now carry. Each
 * stage needs the result of the one before, and each is timed under its own label. Separate from
 * that path, the exported ProductMgr object also offers helpers for the full price and the full
 * name of a configured product, which work on plain objects.
 */
import { errorFactory } from '@/domain/errors/appError';
import { typeCheck } from '@/domain/errors/typeCheck';
import type { CatalogRecord, ProductCatalogData, ProductRecord } from '@/domain/records/catalog';
import type { PriceRule } from '@/domain/records/rules';
import { apmDecorator, ApmType } from '@/domain/telemetry/apm';
import { copyRecords } from '@/domain/values/values';
import { withAskedBread } from './askedGroups';
import { ProductCatalog } from './productCatalog';
import { firstRuleByProduct, rulesInForce, withDiscount } from './productDiscounts';
import { applyProductOverrides } from './productOverrides';

export { applyProductOverrides } from './productOverrides';
export { getProductPrice, type ProductPrice } from './productPrice';

export interface EnrichmentOptions {
  timeboxAltImpl?: object;
  /** Active tags: overrides for them apply, and every product carries them. */
  tags?: string[];
  /** As the brand's settings have it. */
  asksForBread?: boolean;
}

const label = 'ProductMgrCreateEnrichedProductCatalog';

/**
 * Runs the stage at once and returns its result; the wrapped function is not kept. The stage is
 * added to the common label, and the outermost call passes an empty one.
 */
const timed = <Result>(stage: string, run: () => Result): Result =>
  apmDecorator(run, { apmLabel: label + stage, apmType: ApmType.PURE_FUNCTION })();

/**
 * The catalog as a shop sells it on a day: with its names and prices, the discounts of the day and the categories that
 * collect products by tag. The given records stay as they are; without price rules the plain catalog comes back.
 */
const createEnrichedProductCatalog = (
  data: ProductCatalogData,
  priceRules: PriceRule[] | null | undefined,
  shopId: string | null,
  pickupTimeZone: string,
  userTimeZone: string,
  currentDate: string,
  { tags: activeTags = [], asksForBread }: EnrichmentOptions = {},
): ProductCatalog =>
  timed('', () => {
    // Only a missing list ends here. An empty one goes on, so overrides and tags still apply on a
    // day without rules.
    if (!priceRules) return new ProductCatalog(data);
    if (!Array.isArray(priceRules)) throw errorFactory.CodingError('Expected an array').addData({ priceRules });

    // Worked out once for the whole catalog, so that each product needs just a lookup by its id.
    const ruleOf = timed('_filteredRules', () =>
      firstRuleByProduct(rulesInForce(priceRules, { shopId, pickupTimeZone, currentDate })),
    );
    const products = timed('_productsArray', () =>
      copyRecords(data.products).map((product) => {
        // Overrides come first, so the discount is put on the product as this shop sells it. A
        // product that no rule names gets undefined as its rule.
        const sold = withDiscount(applyProductOverrides(product, { shopId, activeTags }), ruleOf.get(product.id));
        return asksForBread ? withAskedBread(sold) : sold;
      }),
    );
    // Has to follow the products: it reads the finished ones, whose tags include the active tags
    // and the deal tag of a discount.
    const categories = timed('_categories', () =>
      copyRecords(data.categories).map((category) => fillFromTags(category, products)),
    );
    return new ProductCatalog({
      categories,
      products,
      departments: data.departments,
      priceRules,
      selectedShopId: shopId,
      pickupTimeZone,
      userTimeZone,
      currentDate,
    });
  });

/**
 * One shared tag is enough for a product to be collected. A match replaces all elements of the
 * category by a single list, with the ids in catalog order; without a match the category comes
 * back unchanged.
 */
const fillFromTags = (category: CatalogRecord, products: readonly ProductRecord[]): CatalogRecord => {
  const { fillWithProductsFromTags: wanted } = category;
  if (!Array.isArray(wanted)) return category;
  const found = products.filter(({ tags }) => tags?.some((tag) => wanted.includes(tag)));
  if (!found.length) return category;
  return { ...category, elements: [{ objType: 'ProductCatalogList', props: { products: found.map(({ id }) => id) } }] };
};

interface ConfiguredProduct {
  price?: number;
  /**
   * An amount is looked for in the options of each group product; one that is missing or not above
   * 0 leaves the product out of the sum. The amount only marks a choice and does not multiply: a
   * price of 5 with amount 2 adds 5.
   */
  groups?: { options?: { useInGroupOnly?: boolean }; products: { price?: number; options?: object }[] }[];
}

/** The price of a product with the group products that are marked with an amount. */
const getFullPrice = ({ price = 0, groups = [] }: ConfiguredProduct): number =>
  groups
    .filter(({ options }) => !options?.useInGroupOnly)
    .flatMap(({ products }) => products)
    .filter(({ options }) => Number((options as { amount?: number } | undefined)?.amount) > 0)
    .reduce((sum, product) => sum + (product.price ?? 0), price);

interface NamedConfiguration {
  name: string;
  appearance: string;
  options?: { options?: { id?: string | number; name: string }[] };
  /**
   * Compared strictly with the option ids, so a selected "2" does not find the option with id 2.
   */
  selected?: unknown;
  value?: string;
}

/** "Burger - Size: Large, Note: 'no onions'" */
const getProductName = (product: { configurations?: object[] }, name: string): string => {
  typeCheck.object.orFail(product, 'product');
  const parts = ((product.configurations ?? []) as NamedConfiguration[]).flatMap((configuration) => {
    // An empty list drops the configuration from the name, which happens for other appearances and
    // when no option matches the selection.
    const { appearance, options, selected, value } = configuration;
    // A text field is named even when it is empty, and a value stored as the word "undefined" is
    // shown as empty quotes.
    if (appearance === 'textarea') return `${configuration.name}: '${value && value !== 'undefined' ? value : ''}'`;
    if (appearance !== 'radiobuttons' && appearance !== 'switches') return [];
    const option = options?.options?.find(({ id }) => id === selected);
    return option ? `${configuration.name}: ${option.name}` : [];
  });
  return parts.length ? `${name} - ${parts.join(', ')}` : name;
};

const productUnits = [
  'stk.',
  '2 stk.',
  '3 stk.',
  '4 stk.',
  'kuvert',
  '100 g.',
  'net',
  'menu',
  'pose',
  'billet',
  'skiver',
  'blade',
  'gram',
  'pynt',
  'båd',
  'kg.',
  'fustage',
];

export const ProductMgr = Object.freeze({
  createEnrichedProductCatalog,
  // Hands out a copy, so a caller that sorts or extends the list does not change it for others.
  getPossibleProductUnits: (): string[] => [...productUnits],
  // For callers outside.
  getFullPrice,
  getProductName,
});
