/** The choice that a customer makes on the page of a dish, until it lies in the basket and while it is changed there. */
import { computed, ref, shallowRef, toRaw } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import type { ProductNode } from '@/domain/catalog/productCatalog';
import type { AgreedDish } from '@/domain/order/agreedTerms';
import { ProductSelection } from '@/domain/order/productSelection';
import type { ProductSelectionData } from '@/domain/records/selection';
import { extractQuantityFromProductSelection, largestQuantity } from '@/domain/selections/choices';
import { lacksOf } from '@/domain/selections/lacks';
import type { Lack } from '@/domain/selections/lacks';
import { groupForStaff, lacksForStaff } from '@/domain/selections/lacksForStaff';
import { withoutSwitchedOff } from '@/domain/selections/switchedOff';
import { deepClone } from '@/domain/values/values';
import { sendFbPixel } from '@/services/utils/tracking';
import { useStore } from '@/store/core';
import { useNewSelections } from '../../shared/tiles/useNewSelections';
import { missingIn, unanswered, withoutOpen, withQuestions } from './openQuestions';
import type { Questions } from './openQuestions';

export interface WorkingSelection {
  /** Changed in place by the controls, which then ask for `validate`. */
  selection: Ref<ProductSelectionData | undefined>;
  /** What would go into the basket. */
  chosen: ComputedRef<ProductSelectionData | undefined>;
  /** The dish as it stands in the order that staff change: what was agreed holds, whatever the menu has become. */
  agreed: ComputedRef<AgreedDish | undefined>;
  quantity: ComputedRef<number>;
  isInTheCart: ComputedRef<boolean>;
  /** Why it cannot be ordered as it is. */
  lacks: Ref<readonly Lack[]>;
  /** The basket has it as it was before it was changed here, and not as it is now. */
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

/** `editedLine` is the line of the basket that the page was opened for. */
export function useWorkingSelection(editedLine: () => string | undefined): WorkingSelection {
  const { getters, dispatch } = useStore();
  const { createEmpty } = useNewSelections();
  const selection = ref<ProductSelectionData>();
  const product = shallowRef<ProductNode>();
  const lacks = shallowRef<readonly Lack[]>([]);
  const isChanged = ref(false);
  const checks = ref(1);
  const isBelowMinimum = ref(false);
  /** They were typed. Whoever presses "fewer" until there are none takes the dish off; whoever types two wants some. */
  const isTooFew = ref(false);

  const agreed = computed(() => getters.agreedTerms?.dish(editedLine() ?? ''));
  /** What the customer was never asked stays out of an order until staff answer it. */
  const asked = shallowRef<Questions>();
  const chosen = computed(() =>
    asked.value && selection.value ? withoutOpen(selection.value, asked.value) : selection.value,
  );
  const quantity = computed(() => (selection.value ? extractQuantityFromProductSelection(selection.value) : 0));
  const isLine = ({ productSelectionId }: ProductSelectionData) =>
    productSelectionId === selection.value?.productSelectionId;
  const isInTheCart = computed(() => getters.cartProducts.some(isLine));
  const isPossible = () => !lacks.value.length && !isTooFew.value;
  const isUnkept = computed(() => isChanged.value && !isPossible() && isInTheCart.value);

  /** The line as the customer came to change it. It is back in the basket while the change can't be ordered. */
  let before: ProductSelectionData | undefined;
  /** The line as the basket has it. None once the last unit was taken off here. */
  let kept: ProductSelectionData | undefined;
  /** What the dish lacked when it was opened, by the rules of today, nobody has to make up for in an order that stands. */
  let lackedBefore: readonly (string | undefined)[] = [];

  function open(opened: ProductNode): void {
    const line = [...getters.selections, ...getters.soldOut].find((one) => one.productSelectionId === editedLine());
    product.value = opened;
    asked.value = undefined;
    lackedBefore = [];
    selection.value = line ? reopen(deepClone(toRaw(line)), opened) : createEmpty(opened);
    kept = line && deepClone(toRaw(line));
    isBelowMinimum.value = isTooFew.value = false;
    check();
    // Whoever only looks at a dish of an order that stands changes nothing.
    if (!getters.orderEditMode) keep();
    before = kept;
    isChanged.value = false;
  }

  function reopen(line: ProductSelectionData, opened: ProductNode): ProductSelectionData {
    const missing = missingIn(line, createEmpty(opened));
    if (!agreed.value) return withoutSwitchedOff(withQuestions(line, missing), opened);
    const questions = unanswered(missing);
    const reopened = withQuestions(line, deepClone(questions));
    asked.value = questions;
    lackedBefore = [undefined, ...lacksOf(opened, reopened).map(({ id }) => id)];
    return reopened;
  }

  function check(): void {
    const record = product.value;
    if (!record || !selection.value) return;
    // Each group shows what it lacks.
    for (const asked of record.groups ?? []) {
      const group = getters.orderEditMode ? groupForStaff(asked, record) : asked;
      ProductSelection.validateGroup({ group, product: record, productSelection: selection.value });
    }
    const lacksNow = (getters.orderEditMode ? lacksForStaff : lacksOf)(record, selection.value);
    lacks.value = lacksNow.filter(({ id }) => !lackedBefore.includes(id));
    checks.value += 1;
    isChanged.value = true;
  }
  function keep(): void {
    // Whoever takes all off and chooses anew changes the line still.
    const isTakenOff = before && !kept;
    if (!isInTheCart.value && !isTakenOff) return;
    if (!quantity.value && !isTooFew.value) {
      kept = undefined;
      void dispatch('REMOVE_FROM_CART_BY_PRODUCT_SELECTION_ID', selection.value!.productSelectionId);
    } else if (isPossible()) void bringChosen();
    else if (before && kept !== before) {
      kept = before;
      const asNew = isTakenOff && { forceNewInCart: true };
      void dispatch('ADD_PRODUCT_SELECTION_TO_CART', { forceNewInCart: undefined, ...before, ...asNew });
    }
  }
  function validate(): void {
    check();
    keep();
  }

  function setQuantity(text: string | number): void {
    const typed = Math.min(parseInt(String(text), 10), largestQuantity);
    const wanted = Number.isNaN(typed) ? quantity.value : typed;
    if (wanted < 0 || !selection.value || !product.value) return;
    isBelowMinimum.value = ProductSelection.ChangeQuantity(
      selection.value,
      getters.orderEditMode ? { minQuantity: 1 } : product.value,
      wanted,
    );
    isTooFew.value = isBelowMinimum.value && wanted > 0 && typeof text === 'string';
    validate();
  }

  async function store(): Promise<boolean> {
    // An order that nobody has changed reads as unchanged.
    if (agreed.value && isInTheCart.value && !isChanged.value) return false;
    const isNew = !isInTheCart.value;
    await bringChosen();
    before = kept;
    return isNew;
  }
  async function bringChosen(): Promise<void> {
    const added = (kept = deepClone(toRaw(chosen.value!)));
    // The dishes of an order keep their places: the kitchen's sheet has them, too.
    const isMoved = editedLine() && !getters.orderEditMode;
    if (isMoved) await dispatch('REMOVE_FROM_CART_BY_PRODUCT_SELECTION_ID', added.productSelectionId);
    await dispatch('ADD_PRODUCT_SELECTION_TO_CART', { ...added, forceNewInCart: true });
    const { agreedTerms, orderMgrObject } = getters;
    const price = orderMgrObject?.getTotalPrice([added], { includeDisabledProducts: true, ...agreedTerms }) ?? 0;
    sendFbPixel('AddToCart', price, [added.productId]);
  }

  return {
    ...{ selection, chosen, agreed, quantity, isInTheCart, lacks, isUnkept, checks, isBelowMinimum },
    ...{ open, validate, setQuantity, store },
  };
}
