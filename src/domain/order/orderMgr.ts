import type { ProductCatalog } from '@/domain/catalog/productCatalog';
import { outsideQuestions, type OutsideQuestions } from '@/domain/pickup/outsideQuestions';
import { ReceiptMgr, type ReceiptMgrObject } from '@/domain/receipt/receiptMgr';
import { apmDecorator, ApmType } from '@/domain/telemetry/apm';
import { createOrderMgrObject, type OrderMgrObject, type OrderMgrOptions } from './orderMgrObject';
import { validateBasicData, validateOrder, type OrderToValidate, type ValidationInput } from './orderValidation';

export type { OrderMgrObject, OrderMgrOptions };

/** What the server asks beyond the pages' questions. */
export interface CompleteOrderMgr
  extends
    OrderMgrObject,
    OutsideQuestions,
    Pick<ReceiptMgrObject, 'mapOrderLinesToOrderSummaryLines' | 'printReceipt' | 'mapToReceiptLines'> {
  validateOrderBasicDataOrFail(input: { order: OrderToValidate; isAdmin?: boolean }): void;
  /** Raises what is wrong with an order. Removes an empty employee number from the order it is given. */
  validateOrderOrFail(input: ValidationInput): void;
}

/** Answers for one catalog: is an order sound, what does it cost, where and when may it be picked up. */
export const OrderMgr = (productCatalog?: ProductCatalog | null, options: OrderMgrOptions = {}): CompleteOrderMgr => {
  const { timeboxAltImpl } = options;
  const { mapOrderLinesToOrderSummaryLines, printReceipt, mapToReceiptLines } = ReceiptMgr();
  const manager: CompleteOrderMgr = {
    validateOrderBasicDataOrFail: ({ order, isAdmin = false }) => validateBasicData(order, isAdmin, timeboxAltImpl),
    validateOrderOrFail: apmDecorator((input) => validateOrder(manager, input, timeboxAltImpl), {
      apmLabel: 'OrderMgrValidateOrderOrFail',
      apmType: ApmType.PURE_FUNCTION,
    }),
    mapOrderLinesToOrderSummaryLines,
    printReceipt,
    mapToReceiptLines,
    ...outsideQuestions(productCatalog!, timeboxAltImpl),
    ...createOrderMgrObject(productCatalog, options),
  };
  return manager;
};
