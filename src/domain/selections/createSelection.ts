import { v4 } from 'uuid';
import { belongsTo, conditionOf } from '@/domain/catalog/questions';
import { defaultChoiceOf, defaultOptionOf } from '@/domain/catalog/soldOut';
import { errorFactory } from '@/domain/errors/appError';
import type { ProductConfiguration, ProductGroupRecord, ProductRecord } from '@/domain/records/catalog';
import type { ConfigurationSelection, GroupSelection, ProductSelectionData } from '@/domain/records/selection';
import { appClock } from '@/domain/time/appClock';

/** Milliseconds that a selection of a kind of product lives. */
export type ExpiryTable = Readonly<Record<string, number | null | '' | undefined>>;

export interface CreateSelectionOptions {
  timeboxAltImpl?: object;
  /** Milliseconds since the epoch; now when it is left out. */
  createdAtTimestamp?: number;
  /** Without it, only a lifetime of the product's own counts. */
  expiration?: {
    /** Holds instead of the tenant's built-in table as soon as it gives any time. */
    tenantSettings?: ExpiryTable | null;
    tenantConfig?: ExpiryTable | null;
    createdAtTimestamp?: number;
  };
}

/** A selection of no unit yet, with the product's default choices. */
export const createFromProduct = (
  product: ProductRecord,
  options: CreateSelectionOptions = {},
): ProductSelectionData => {
  const expiration = findExpiration(product, options);
  return {
    productSelectionId: v4(),
    productId: product.id,
    ...(expiration && { expiration }),
    ...(!product.options?.useProductsInGroup && { quantity: 0 }),
    ...(product.groups && { groups: initialGroups(product).map(selectDefault) }),
    ...(product.configurations && {
      configurations: product.configurations.map((one) => selectDefaultValue(product, one)),
    }),
  };
};

/** A group as the customer meets it first. */
export const selectDefault = (group: ProductGroupRecord): GroupSelection => {
  const usual = defaultChoiceOf(group);
  return { groupId: group.id, selectedProducts: usual ? [usual] : [], options: group.options };
};

const selectDefaultValue = (product: ProductRecord, configuration: ProductConfiguration): ConfigurationSelection => {
  const { defaultSelectedArray } = configuration.options ?? {};
  const selectedValue = defaultOptionOf(product, configuration) ?? (defaultSelectedArray && [...defaultSelectedArray]);
  return { configurationId: configuration.id, ...(selectedValue != null && { selectedValue }) };
};

/** Those that a new selection has. Fails for a product that is half made: no selection of it can be created. */
export const initialGroups = (product: ProductRecord): ProductGroupRecord[] =>
  (product.groups ?? []).filter((group) => isShown(group, product));

const isShown = (group: ProductGroupRecord, product: ProductRecord): boolean => {
  const condition = conditionOf(group);
  if (!condition) return true;
  const parent = product.configurations?.find(({ id }) => id === condition.configurationId);
  if (!parent) throw errorFactory.ConditionalGroupMustHaveParent();
  if (parent.options?.defaultSelected == null) throw errorFactory.ConditionalGroupParentMustHaveSelected();
  if (condition.optionIndex == null) throw errorFactory.ConditionalGroupMustHaveParentIndex();
  return belongsTo(group, parent.id, defaultOptionOf(product, parent));
};

/** Counts in real time: an order expires on the server, whatever time the application is tried at. */
const findExpiration = (
  { options = {} }: ProductRecord,
  { createdAtTimestamp, expiration }: CreateSelectionOptions,
): ProductSelectionData['expiration'] => {
  if (options.expiration) {
    return {
      expirationTime: (createdAtTimestamp ?? appClock.realNowTimestamp()) + options.expiration,
      expirationReason: 'productDefinedExpiration',
    };
  }
  const { tenantSettings, tenantConfig } = expiration ?? {};
  const isSet = Object.values(tenantSettings ?? {}).some((ms) => ms != null && ms !== '');
  const lifetime = (isSet ? tenantSettings : tenantConfig)?.[options.type ?? ''];
  if (!lifetime) return undefined;
  return {
    expirationTime: (expiration?.createdAtTimestamp ?? appClock.realNowTimestamp()) + lifetime,
    expirationReason: `tenantDefinedExpiration-${options.type}`,
  };
};
