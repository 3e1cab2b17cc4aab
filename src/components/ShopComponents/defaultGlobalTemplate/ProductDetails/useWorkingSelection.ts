/** The choice that a customer makes on the page of a dish, until it lies in the basket and while it is changed there. */
import { computed, ref, shallowRef, toRaw } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import type { ProductNode } from '@/domain/catalog/productCatalog';
import { ProductSelection } from '@/domain/order/productSelection';
import type { ProductSelectionData } from '@/domain/records/selection';
import { extractQuantityFromProductSelection } from '@/domain/selections/choices';
import { withoutSwitchedOff } from '@/domain/selections/switchedOff';
import { deepClone } from '@/domain/values/values';
import { sendFbPixel } from '@/services/utils/tracking';
import { useStore } from '@/store/core';
import { useNewSelections } from '../../shared/tiles/useNewSelections';

export interface WorkingSelection {
  /** Changed in place by the controls, which then ask for `validate`. */
  selection: Ref<ProductSelectionData | undefined>;
  quantity: ComputedRef<number>;
  isInTheCart: ComputedRef<boolean>;
  /** It cannot be ordered as it is. */
  foundError: Ref<boolean>;
  /** The basket still has it as it was before the customer's last changes. */
  isUnkept: ComputedRef<boolean>;
  /** Validations so far: the customer is told what is missing only after a change. */
  checks: Ref<number>;
  /** The last change fell below the fewest that are sold. */
  isBelowMinimum: Ref<boolean>;
  open: (product: ProductNode) => void;
  validate: () => void;
  /** As typed, or by a button; what is no number changes nothing. */
  setQuantity: (text: string | number) => void;
  /** Puts it into the basket. True when it was not there before. */
  store: () => Promise<boolean>;
}

/** A line of the basket may be older than a question that its dish asks by now. */
function completed(line: ProductSelectionData, fresh: ProductSelectionData): ProductSelectionData {
  const { groups = [], configurations = [] } = line;
  const newGroups = fresh.groups?.filter(({ groupId }) => !groups.some((one) => one.groupId === groupId));
  const newConfigurations = fresh.configurations?.filter(
    ({ configurationId }) => !configurations.some((one) => one.configurationId === configurationId),
  );
  if (newGroups?.length) line.groups = [...groups, ...newGroups];
  if (newConfigurations?.length) line.configurations = [...configurations, ...newConfigurations];
  return line;
}

/** `editedLine` is the line of the basket that the page was opened for. */
export function useWorkingSelection(editedLine: () => string | undefined): WorkingSelection {
  const { getters, dispatch } = useStore();
  const { createEmpty } = useNewSelections();
  const selection = ref<ProductSelectionData>();
  const product = shallowRef<ProductNode>();
  const foundError = ref(false);
  const isChanged = ref(false);
  const checks = ref(1);
  const isBelowMinimum = ref(false);

  const quantity = computed(() => (selection.value ? extractQuantityFromProductSelection(selection.value) : 0));
  const isLine = ({ productSelectionId }: ProductSelectionData) =>
    productSelectionId === selection.value?.productSelectionId;
  const isInTheCart = computed(() => getters.cartProducts.some(isLine));
  const isUnkept = computed(() => isChanged.value && foundError.value && isInTheCart.value);

  function open(opened: ProductNode): void {
    const line = [...getters.selections, ...getters.soldOut].find((one) => one.productSelectionId === editedLine());
    product.value = opened;
    const fresh = createEmpty(opened);
    selection.value = line ? withoutSwitchedOff(completed(deepClone(toRaw(line)), fresh), opened) : fresh;
    isBelowMinimum.value = false;
    validate();
    isChanged.value = false;
  }

  function validate(): void {
    const record = product.value;
    if (!record || !selection.value) return;
    // Each group shows what it lacks, also those after the first that is wrong.
    for (const group of record.groups ?? []) {
      ProductSelection.validateGroup({ group, product: record, productSelection: selection.value });
    }
    foundError.value = ProductSelection.validate(record, selection.value);
    checks.value += 1;
    isChanged.value = true;
    if (!isInTheCart.value) return;
    if (!quantity.value) void dispatch('REMOVE_FROM_CART_BY_PRODUCT_SELECTION_ID', selection.value.productSelectionId);
    else if (!foundError.value) void store();
  }

  function setQuantity(text: string | number): void {
    const typed = parseInt(String(text), 10);
    const wanted = Number.isNaN(typed) ? quantity.value : typed;
    if (wanted < 0 || !selection.value || !product.value) return;
    isBelowMinimum.value = ProductSelection.ChangeQuantity(selection.value, product.value, wanted);
    validate();
  }

  async function store(): Promise<boolean> {
    const chosen = deepClone(toRaw(selection.value!));
    const isNew = !isInTheCart.value;
    if (editedLine()) await dispatch('REMOVE_FROM_CART_BY_PRODUCT_SELECTION_ID', chosen.productSelectionId);
    await dispatch('ADD_PRODUCT_SELECTION_TO_CART', { ...chosen, forceNewInCart: true });
    const price = getters.orderMgrObject?.getTotalPrice([chosen], { includeDisabledProducts: true }) ?? 0;
    sendFbPixel('AddToCart', price, [chosen.productId]);
    return isNew;
  }

  return {
    ...{ selection, quantity, isInTheCart, foundError, isUnkept, checks, isBelowMinimum },
    ...{ open, validate, setQuantity, store },
  };
}
