/** What brands do differently while a customer waits for the food. */
export interface OrderStatusRules {
  /** The restaurant calls out the number of its till, which comes some seconds after the payment; else the order's own. */
  readonly hasTillNumber: boolean;
  /** An order for "as soon as possible" is promised no time. */
  readonly showsAsap: boolean;
  /** An order that nobody closes leaves the screen by itself, a day after it was first shown. */
  readonly endsByAge: boolean;
  /** The customer is told when the back end has not registered the sale. */
  readonly checksRegistration: boolean;
}

const vorlen: OrderStatusRules = { hasTillNumber: true, showsAsap: true, endsByAge: true, checksRegistration: false };
const brixo: OrderStatusRules = { hasTillNumber: false, showsAsap: false, endsByAge: false, checksRegistration: true };

/** Every brand but tenant 100 follows the rules of tenant 6. */
export const orderStatusRulesOf = (tenantId: number): OrderStatusRules => (tenantId === 100 ? vorlen : brixo);
