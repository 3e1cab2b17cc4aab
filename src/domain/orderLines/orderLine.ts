import { typeCheck } from '@/domain/errors/typeCheck';
import { toOere } from '@/domain/money/amounts';
import type { ConfigurationOption, OpenRecord, ProductDiscount, ProductIngredientLink } from '@/domain/records/catalog';
import { heatBoxDefinition } from './heatBox';
import { describeOneIngredient, listIngredients } from './ingredients';
import { countUnits } from './orderLineTree';
import { ReceiptLine, type ReceiptDescriptionItem } from './receiptLine';

export { ReceiptLine, type ReceiptDescriptionItem };

export type OrderLineType = 'Product' | 'Config' | 'Aggregation' | 'ReturnableItem';

export interface OrderLineFields {
  type: OrderLineType;
  name?: string;
  productId?: string;
  /** The product at the root of the selection that the line belongs to. */
  rootProductId?: string;
  quantity?: number;
  /** Kroner for one unit; absent where the line's parts have the prices. */
  price?: number;
  /** Paid by the price of another line: totals skip it. */
  includedInMainPrice?: boolean;
  productIngredients?: ProductIngredientLink[];
  unitType?: string;
  ean?: string | null;
  plu?: string | null;
  options?: OpenRecord;
  /** What a configuration line stands for. */
  selectedOption?: ConfigurationOption | ConfigurationOption[];
  /** A part of the dish that the customer doesn't want. */
  isLeftOut?: boolean;
  discount?: ProductDiscount;
  voucherId?: string;
  generation?: number;
  addedByGame?: boolean;
  subLines?: readonly OrderLineFields[];
  /** Only lines of later generations carry it. */
  totalPriceAccum?: number;
}

export interface ReceiptPlace {
  /** Position of the top-level order line. */
  orderIndex: number;
  groupStart?: boolean;
  absoluteRootProductId?: string;
}

export interface DescriptionPlace {
  /** Units of the line that is described. */
  quantity?: number;
  absoluteRootProductId?: string;
  depth?: number;
  changeFont?: boolean;
}

const fieldsOfOrderLine = class {} as new () => OrderLineFields;

/** An order line of generation 1, which works out its own total. Fields that nobody gave are absent. */
export class OrderLine extends fieldsOfOrderLine {
  static readonly TypeEnum = Object.freeze({
    Product: 'Product',
    Config: 'Config',
    Aggregation: 'Aggregation',
    ReturnableItem: 'ReturnableItem',
  } as const);

  static readonly heatBoxDefinition = heatBoxDefinition;

  declare generation: number;
  declare includedInMainPrice: boolean;
  declare subLines: OrderLine[];

  constructor(fields: OrderLineFields) {
    super();
    const { type, name, quantity, includedInMainPrice = false, generation = 1, subLines = [] } = fields;
    const price = type === 'Product' && !typeCheck.number(fields.price) ? 0 : fields.price;
    typeCheck.string.orFail(type, 'type');
    typeCheck.string.orFail(name, 'name');
    if (type === 'Aggregation' || type === 'Config') {
      typeCheck.undefined.orFail(price, 'price');
      typeCheck.undefined.orFail(fields.unitType, 'unitType');
    }
    if (type === 'Aggregation') typeCheck.string.orFail(fields.rootProductId, 'rootProductId');
    if (price && price > 0) typeCheck.string.orFail(fields.unitType, 'unitType', fields);

    this.type = type;
    for (const field of optionalFields) if (fields[field]) Object.assign(this, { [field]: fields[field] });
    if (name) this.name = name.replace('undefined', '');
    if (quantity !== undefined) this.quantity = quantity;
    if (price !== undefined) this.price = price;
    this.includedInMainPrice = includedInMainPrice;
    this.generation = generation;
    this.subLines =
      subLines[0] instanceof OrderLine
        ? (subLines as OrderLine[])
        : subLines.filter((line) => line.type).map((line) => new OrderLine(line));
  }

  getTotalQuantity(): number {
    return countUnits(this);
  }

  /** Kroner, added up in whole øre. The surcharges of options count once for the line, whatever its quantity. */
  getTotalPrice(): number {
    if (this.generation >= 3) return this.totalPriceAccum ?? 0;
    if (this.includedInMainPrice) return 0;
    const own = toOere(this.price) * (this.quantity ?? 0);
    return (own + toOere(this.getSubLineTotalPrice()) + toOere(this.getConfigPriceModifier())) / 100;
  }

  /** What the chosen options cost. */
  getConfigPriceModifier(): number {
    const options = this.subLines
      .filter(({ type, includedInMainPrice }) => type === 'Config' && !includedInMainPrice)
      .flatMap(({ selectedOption }) => selectedOption ?? []);
    return options.reduce((sum, option) => sum + toOere(option.priceModifier?.value), 0) / 100;
  }

  getSubLineTotalPrice(): number {
    return this.subLines.reduce((sum, line) => sum + toOere(line.getTotalPrice()), 0) / 100;
  }

  getReceiptLine({ orderIndex, groupStart = true, absoluteRootProductId }: ReceiptPlace): ReceiptLine {
    const { name, options, discount, addedByGame, productId, rootProductId } = this;
    const shared = {
      orderIndex,
      groupStart,
      name,
      options,
      discount,
      addedByGame,
      productConfigurations: this.subLines
        .filter(({ type }) => type === 'Config')
        .map((line) => ({ name: line.name, selectedOption: line.selectedOption })),
    };
    if (this.type === 'Aggregation') {
      return new ReceiptLine({ ...shared, type: 'Section', productId, absoluteRootProductId });
    }
    const { quantity, price, ean, plu, unitType, productIngredients } = this;
    const sold = { ...shared, quantity, price, ean, plu, unitType, totalPrice: this.getTotalPrice() };
    if (this.type === 'ReturnableItem') return new ReceiptLine({ ...sold, type: 'ReturnableItem' });
    const description = [
      ...listIngredients(productIngredients, quantity, 0),
      ...this.subLines.flatMap((line) => line.getDescription({ quantity, absoluteRootProductId })),
    ];
    return new ReceiptLine({
      ...sold,
      type: 'Product',
      productId,
      rootProductId,
      absoluteRootProductId,
      configPriceModifier: this.getConfigPriceModifier(),
      amount: describeOneIngredient(productIngredients, quantity),
      description: description.length ? description : '',
    });
  }

  /** A check list from which the dish comes as the menu has it. */
  saysNothing(): boolean {
    return this.type === 'Config' && Array.isArray(this.selectedOption) && !this.subLines.length;
  }

  /** The line and all below it, as indented texts. A line without a name only lends its place to what is below it. */
  getDescription(place: DescriptionPlace): ReceiptDescriptionItem[] {
    const { quantity, absoluteRootProductId, depth = 0, changeFont = false } = place;
    const below = (deeper: Pick<DescriptionPlace, 'depth' | 'changeFont'>) =>
      this.subLines.flatMap((line) => line.getDescription({ quantity, absoluteRootProductId, ...deeper }));
    const ingredients = listIngredients(this.productIngredients, quantity, depth + 1);
    if (!this.name) return [...ingredients, ...below({ depth, changeFont: true })];
    if (this.saysNothing()) return [];
    if (this.isLeftOut) return [{ text: leftOutText(this.name), amount: '', depth, leftOut: this.name }];

    const price = (!this.includedInMainPrice && this.price) || null;
    const item: ReceiptDescriptionItem = {
      text: typeCheck.number(this.quantity) ? `${this.quantity} x ${this.name}` : this.name,
      amount: describeOneIngredient(this.productIngredients, quantity),
      depth,
      changeFont,
      pricePerSubline: price,
      totalSublinePrice: price && toOere(price * (quantity || 1)) / 100,
      price,
      unitType: price ? (this.unitType ?? null) : null,
      quantity: this.quantity ?? null,
      productId: this.productId ?? null,
      ean: this.ean ?? null,
      plu: this.plu ?? null,
      absoluteRootProductId: absoluteRootProductId ?? null,
      rootProductId: this.rootProductId ?? null,
    };
    return [item, ...ingredients, ...below({ depth: depth + 1 })];
  }
}

/** As receipts say it, of every generation. */
export const leftOutText = (name: string): string => `- ${name} (fravalgt)`;

/** Kept only when they hold something. */
const optionalFields = [
  'productId',
  'rootProductId',
  'productIngredients',
  'unitType',
  'ean',
  'plu',
  'options',
  'selectedOption',
  'isLeftOut',
  'discount',
  'voucherId',
  'addedByGame',
  'totalPriceAccum',
] as const satisfies readonly (keyof OrderLineFields)[];
