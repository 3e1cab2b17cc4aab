import { typeCheck } from '@/domain/errors/typeCheck';
import type { ConfigurationOption, ProductDiscount } from '@/domain/records/catalog';

export type ReceiptLineType = 'Section' | 'ReturnableItem' | 'Product';

/** A line of a receipt's description, or an ingredient, which has the first three fields only. */
export interface ReceiptDescriptionItem {
  text: string;
  amount: string;
  depth: number;
  changeFont?: boolean;
  pricePerSubline?: number | null;
  totalSublinePrice?: number | null;
  price?: number | null;
  unitType?: string | null;
  quantity?: number | null;
  productId?: string | null;
  ean?: string | null;
  plu?: string | null;
  absoluteRootProductId?: string | null;
  rootProductId?: string | null;
  /** The name of what the customer doesn't want. */
  leftOut?: string;
}

export interface ReceiptLineFields {
  type: ReceiptLineType;
  /** Position of the top-level order line that the line comes from. */
  orderIndex: number;
  /** The first receipt line of that order line. */
  groupStart?: boolean;
  productId?: string;
  rootProductId?: string;
  absoluteRootProductId?: string;
  name?: string;
  quantity?: number;
  /** The amount of the one ingredient. */
  amount?: string;
  description?: ReceiptDescriptionItem[] | '';
  price?: number;
  totalPrice?: number;
  configPriceModifier?: number;
  unitType?: string;
  ean?: string | null;
  plu?: string | null;
  options?: Record<string, unknown>;
  discount?: ProductDiscount;
  productConfigurations?: { name?: string; selectedOption?: ConfigurationOption | ConfigurationOption[] }[];
  addedByGame?: boolean;
  /** Another line's price pays for it. */
  includedInMainPrice?: boolean;
  /** No dish, but how a menu is to be made. */
  isOption?: boolean;
}

const fieldsOfReceiptLine = class {} as new () => ReceiptLineFields;

/** A receipt line of generation 1. */
export class ReceiptLine extends fieldsOfReceiptLine {
  static readonly TypeEnum = Object.freeze({
    Section: 'Section',
    ReturnableItem: 'ReturnableItem',
    Product: 'Product',
  } as const);

  constructor({ rootProductId, absoluteRootProductId, ...fields }: ReceiptLineFields) {
    super();
    const { type, orderIndex, price, totalPrice, configPriceModifier, productConfigurations = [] } = fields;
    typeCheck.number.orFail(orderIndex, 'orderIndex');
    typeCheck.string.orFail(type, 'type');
    typeCheck.array.orFail(productConfigurations, 'productConfigurations');
    if (type === 'Product') {
      typeCheck.number.orFail(price, 'price');
      typeCheck.number.orFail(totalPrice, 'totalPrice');
      typeCheck.number.orFail(configPriceModifier, 'configPriceModifier');
    }
    Object.assign(this, fields, { productConfigurations, addedByGame: fields.addedByGame ?? false });
    if (rootProductId) this.rootProductId = rootProductId;
    if (absoluteRootProductId) this.absoluteRootProductId = absoluteRootProductId;
  }
}
