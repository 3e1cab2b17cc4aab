/*
 * Builds and edits order forms in place, both the quick order and the entries of the bulk list.
 * What comes in is deep-cloned first, so a form shares no objects with its caller.
 */
import { deepClone } from '@/domain/values/values';
import type {
  AdminOrderForm,
  AdminState,
  BulkOrderAdd,
  OrderFormEdit,
  ProductSelectionEdit,
} from '../../contracts/admin';

/**
 * A function, because forms are changed in place and need arrays and objects of their own.
 */
export const emptyOrderForm = (): AdminOrderForm => ({
  productSelections: [],
  shopData: {},
  pickupData: { pickupDate: null, pickupTime: null },
  customerDetails: { name: '', email: '', telephone: '' },
  mustBeHeated: false,
  specialNotes: '',
  userConsent: false,
  vouchersRedeemed: [],
});

/**
 * Product selections are missing here because `editProductSelection` handles them line by line.
 */
const editableFields = [
  'shopData',
  'pickupData',
  'customerDetails',
  'mustBeHeated',
  'specialNotes',
  'vouchersRedeemed',
] as const satisfies (keyof OrderFormEdit)[];

/** Fields that the edit does not give keep their values. */
export function editOrderData({ persistedData }: AdminState, edit: OrderFormEdit): void {
  // Only undefined counts as not given: `{ specialNotes: '' }` empties the notes and leaves the
  // rest.
  const given = editableFields.filter((field) => edit[field] !== undefined);
  // A given field is replaced whole; nothing is merged inside `pickupData`, for instance.
  Object.assign(persistedData.orderForm, Object.fromEntries(given.map((field) => [field, deepClone(edit[field])])));
}

export function editProductSelection(state: AdminState, edit: ProductSelectionEdit): void {
  const { productSelection, allowBulkOrderAdd = false, remove = false } = edit;
  const { orderForm, orderFormBulk } = state.persistedData;
  const form = allowBulkOrderAdd ? orderFormBulk[state.indexOfEditingOrderFromBulk]?.orderData : orderForm;
  if (!form) return;
  const isSame = ({ productId }: { productId: string }) => productId === productSelection.productId;
  // Lines are told apart by `productId`, so a product has one line and a further edit overwrites
  // the fields it gives.
  const line = form.productSelections.find(isSame);
  if (remove) form.productSelections = form.productSelections.filter((selection) => !isSame(selection));
  else if (line) Object.assign(line, deepClone(productSelection));
  else form.productSelections.push(deepClone(productSelection));
}

/** A new entry comes first; in edit mode the entry being edited is replaced. */
export function addBulkOrder(state: AdminState, { dataForOrder, isEditModeActive = false }: BulkOrderAdd): void {
  const { amountOfOrder: amount, data } = deepClone(dataForOrder);
  const { orderFormBulk } = state.persistedData;
  const index = state.indexOfEditingOrderFromBulk;
  // In edit mode without an entry at the index, nothing is added either.
  const edited = isEditModeActive ? orderFormBulk[index] : undefined;
  if (edited) orderFormBulk[index] = { amount, orderData: { ...deepClone(edited.orderData), ...data } };
  else if (!isEditModeActive) orderFormBulk.unshift({ amount, orderData: { ...emptyOrderForm(), ...data } });
}
