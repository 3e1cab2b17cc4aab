/** What a customer chose of one product: the unit of the basket and of an order. Screens change copies only. */
import type { ProductGroupOptions } from './catalog';

export interface ProductSelectionData {
  productSelectionId: string;
  productId: string;
  /** Absent when the amounts live in the choices of the groups. */
  quantity?: number;
  groups?: GroupSelection[];
  configurations?: ConfigurationSelection[];
  expiration?: { expirationTime: number; expirationReason: string };
  voucherId?: string;
  addedByGame?: boolean;
  warning?: string;
  /** Asks the basket for a line of its own. */
  forceNewInCart?: boolean;
  /** Set by `UPDATE_CART_NAME`. */
  name?: string;
}

export interface GroupSelection {
  groupId: string;
  selectedProducts: Choice[];
  options?: ProductGroupOptions;
  warning?: string;
  warningObject?: { type?: 'invalidMinQuantity' | 'invalidMaxQuantity'; warningMessage?: string };
}

/** A product id, or a nested selection where the chosen product has choices of its own or carries an amount. */
export type Choice = string | NestedSelection;

export interface NestedSelection {
  productId: string;
  quantity?: number;
  groups?: GroupSelection[];
  configurations?: ConfigurationSelection[];
}

export interface ConfigurationSelection {
  configurationId: string;
  /** An option's position, a list of positions, the typed text, or whether the one box is ticked; absent when nothing is chosen. */
  selectedValue?: number | number[] | string | boolean | null;
  warning?: string;
}
