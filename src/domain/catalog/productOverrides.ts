import type {
  OpenRecord,
  PriceStructure,
  ProductOptions,
  ProductOverride,
  ProductRecord,
} from '@/domain/records/catalog';

interface OverrideContext {
  shopId?: string | null;
  activeTags?: readonly string[];
}

/** The product as one shop sells it. Of two overrides that set the same, the one with the higher priority holds. */
export const applyProductOverrides = (
  product: ProductRecord,
  { shopId, activeTags = [] }: OverrideContext,
): ProductRecord => {
  const applicable = (product.overrides ?? [])
    .filter(
      ({ shopIds, tags }) => (shopId && shopIds?.includes(shopId)) || tags?.some((tag) => activeTags.includes(tag)),
    )
    .sort((one, other) => (one.priority ?? 0) - (other.priority ?? 0));
  const overridden = applicable.reduce(
    (result, override) => ({ ...result, ...readOverride(result, override) }),
    product,
  );
  return activeTags.length ? { ...overridden, tags: [...(overridden.tags ?? []), ...activeTags] } : overridden;
};

/** The fields that an override sets. What the editor left empty replaces nothing. */
const readOverride = (product: ProductRecord, { type, valuesToOverride }: ProductOverride): Partial<ProductRecord> => {
  const values = (valuesToOverride ?? {}) as Partial<ProductRecord> & { link?: string };
  switch (type) {
    case 'nameOverride':
      return values.name ? { name: values.name } : {};
    case 'priceOverride':
      return {
        ...(values.price && { price: values.price }),
        ...overridePriceStructure(product, values.priceStructure),
      };
    case 'isActiveOverride':
      return given({ isActive: values.isActive });
    case 'foreignValuesOverride': {
      const { foreignIds, foreignNames } = values;
      const options = foreignIds ? ({ ...product.options, foreignIds } as ProductOptions) : undefined;
      return given({ foreignIds, foreignNames, options });
    }
    case 'imageOverride':
      return values.link ? { imageLinks: [values.link] } : {};
    case 'descriptionOverride':
      return given({ description: values.description });
    default:
      return {};
  }
};

/** Only numbers lie over the product's own prices: the editor sends null for a price that is not overridden. */
const overridePriceStructure = (
  product: ProductRecord,
  prices: PriceStructure | null | undefined,
): Partial<ProductRecord> => {
  const numbers = Object.entries(prices ?? {}).filter(([, price]) => typeof price === 'number');
  if (!numbers.length) return {};
  return { priceStructure: { ...product.priceStructure, ...(Object.fromEntries(numbers) as PriceStructure) } };
};

const given = (fields: OpenRecord): Partial<ProductRecord> =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value != null));
