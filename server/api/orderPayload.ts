/** What nothing else looks at in an order that was sent: in another form, no page of the back office could show it. */
import type { OrderPayload } from '@/domain/records/order';
import { validateInputs } from '@/domain/validation/validateInputs';
import { largestQuantity } from '@/domain/selections/choices';
import { isRecord } from '@/domain/values/tree';
import { must, refuseInvalid } from './collections';

const text = must('must be a text.', (value: unknown) => typeof value === 'string');
const amounts = must(`must be a number from 0 to ${largestQuantity}.`, hasAmounts);

/** A dish, and everything that was chosen with it. */
function hasAmounts(chosen: unknown): boolean {
  if (Array.isArray(chosen)) return chosen.every(hasAmounts);
  if (!isRecord(chosen)) return true;
  const { quantity, groups, selectedProducts } = chosen;
  const isAmount = quantity == null || (typeof quantity === 'number' && quantity >= 0 && quantity <= largestQuantity);
  return isAmount && hasAmounts(groups) && hasAmounts(selectedProducts);
}

/** Refuses it with the names of the fields that are wrong. */
export function refuseUnreadable({
  customerDetails,
  pickupDate,
  pickupTime,
  productSelections,
  specialNotes,
}: Partial<OrderPayload>): void {
  refuseInvalid(
    validateInputs(
      { ...customerDetails, pickupDate, pickupTime, specialNotes, quantity: productSelections },
      {
        ...{ name: [text], email: [text], telephone: [text], employeeDiscountNumber: [text] },
        ...{ pickupDate: [text], pickupTime: [text], specialNotes: [text], quantity: [amounts] },
      },
    ),
  );
}
