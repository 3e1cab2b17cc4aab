/** Short ways to write the products of a menu: a dish, what can be chosen with it, what is in it. */
import type {
  ConfigurationOption,
  GroupEntry,
  ProductConfiguration,
  ProductGroupOptions,
  ProductGroupRecord,
  ProductRecord,
} from '@/domain/records/catalog';
import type { OfTenant } from './collections';

export type Dish = OfTenant<ProductRecord>;

/** The form of the ids that screens know by heart: 201 is "00000000-0000-0000-0000-000000000201". */
export const uid = (number: number): string => `00000000-0000-0000-0000-${String(number).padStart(12, '0')}`;

/** A code that the shops' tills can scan; numbers that begin with 20 belong to a chain itself. */
const eanOf = (tenantId: number, number: number): string => {
  const digits = `20${String(tenantId).padStart(3, '0')}${String(number).padStart(7, '0')}`;
  const sum = [...digits].reduce((total, digit, index) => total + Number(digit) * (index % 2 ? 3 : 1), 0);
  return `${digits}${(10 - (sum % 10)) % 10}`;
};

interface Facts extends Partial<Omit<ProductRecord, 'id' | 'name' | 'price'>> {
  /** What it costs as a choice in another product's group, where that differs. */
  inGroup?: number;
  /** The picture host draws what a file's name says. */
  picture?: string;
}

export type Cook = (number: number, name: string, price: number, facts?: Facts) => Dish;

/** Makes dishes that have the given facts in common. */
export const cook =
  (tenantId: number, common: Facts = {}): Cook =>
  (number, name, price, facts = {}) => {
    const { inGroup, picture, ...record } = { ...common, ...facts };
    return {
      id: uid(number),
      tenantId,
      articleNumber: String(number),
      name,
      isActive: true,
      canBeInRootOfProductSelection: true,
      isListedOnAdmin: true,
      verifiedForSale: true,
      price,
      priceStructure: { priceInGroup: inGroup ?? price, defaultPrice: price },
      unit: 'stk.',
      ean: eanOf(tenantId, number),
      imageLinks: picture ? [picture] : [],
      ...record,
      options: { ...common.options, ...facts.options },
    };
  };

/** Something that is only sold as a choice in other products. */
export const onlyInGroups: Facts = {
  canBeInRootOfProductSelection: false,
  isPartOfCompositeProduct: true,
  isListedOnAdmin: false,
};

interface GroupFacts extends ProductGroupOptions {
  name?: string;
  /** What is ordered if the customer changes nothing. */
  byDefault?: number;
  UIHint?: ProductGroupRecord['UIHint'];
}

/** A choice among products, given by their numbers or with details that hold in this group only. */
export const group = (
  number: number,
  appearance: 'amount' | 'checklist' | 'radiobuttons' | 'single' | 'switches',
  products: (number | GroupEntry)[],
  { name = '', byDefault, UIHint = {}, ...options }: GroupFacts = {},
): ProductGroupRecord => ({
  id: uid(number),
  name,
  appearance,
  options: { groupType: '', ...(byDefault && { defaultSelected: uid(byDefault) }), ...options },
  UIHint,
  products: products.map((entry) => (typeof entry === 'number' ? { id_ref: uid(entry) } : entry)),
});

/** What a dish is made of; customers leave out what they don't like. */
export const ingredients = (number: number, names: string[], name = 'Fyld'): ProductConfiguration => ({
  id: uid(number),
  name,
  appearance: 'checklist',
  options: {
    options: names.map((one, id) => ({ id, txtId: one.toLowerCase(), name: one })),
    defaultSelectedArray: names.map((_, position) => position),
  },
  UIHint: {},
});

type Option = Pick<ConfigurationOption, 'name' | 'description' | 'priceModifier'>;

/** A list of options of which one is taken; the first, unless the customer says otherwise. */
export const oneOf = (
  number: number,
  name: string,
  appearance: 'radiobuttons' | 'switches',
  choices: (string | Option)[],
  more: ProductConfiguration['options'] = {},
): ProductConfiguration => ({
  id: uid(number),
  name,
  appearance,
  options: {
    options: choices.map((choice, id) => ({ id, ...(typeof choice === 'string' ? { name: choice } : choice) })),
    defaultSelected: 0,
    ...more,
  },
  UIHint: {},
});

/** The sizes of a menu, as buttons. Groups that belong to one of them say so with `inSize`. */
export const sizes = (number: number, name: string, choices: Option[]): ProductConfiguration =>
  oneOf(number, name, 'switches', choices, { appearanceType: 'tile', isSizeConfiguration: true });

export const inSize = (configuration: number, optionIndex: number): ProductGroupOptions => ({
  showIfConfigurationOptionSelected: { configurationId: uid(configuration), optionIndex },
});
