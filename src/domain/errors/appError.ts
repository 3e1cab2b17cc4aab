/*
 * Makes the application's errors, each with a code, a trace id and details that callers add step
 * by step. The factory turns the name of a code into a function that creates the error through
 * `createNewError` and appends the message. The constructor reduces an HTTP failure to what the
 * server answered before keeping it. The methods that add something return the error itself, so
 * calls can be chained in a `throw`. Whatever `addData` gets ends up both in `data` and in the
 * message text.
 */
import { v4 } from 'uuid';

/** A failure with a code that the application knows and a short id that a customer can read out to support. */
export class AppError extends Error {
  /**
   * The first part of a UUID, 8 hex digits: "1b9d6bcd-…" becomes "ERR-1B9D6BCD". Fields are set
   * right after `super`, so the constructor can already write it into the message.
   */
  readonly traceId = `ERR-${v4().split('-', 1)[0]!.toUpperCase()}`;
  readonly errorCode: string;
  readonly data: Record<string, unknown> = {};
  readonly responseData: Record<string, unknown> = {};
  readonly innerError: unknown;
  /** Set by the global reporter, which tells of an error once. */
  declare isLogged?: boolean;
  /**
   * `declare` only tells the type: the property doesn't exist until someone sets it.
   */
  declare friendlyMessage?: string;

  constructor(code: string, innerError?: unknown) {
    super(code);
    this.errorCode = String(code);
    this.name = this.errorCode;
    this.message = `${this.errorCode} (${this.traceId})`;
    this.innerError = flattenHttpError(innerError);
  }

  /** Keeps a detail and writes it into the message, which is logged: give ids and field names, never a person's data. */
  addData(key: string | object, value?: unknown): this {
    // Each field of an object goes through this method again by its name, so the message tells
    // them one by one, in the object's order.
    if (typeof key === 'object') {
      for (const [name, field] of Object.entries(key)) this.addData(name, field);
      return this;
    }
    // A key that is given twice keeps its last value here, while the message tells both.
    this.data[key] = value;
    return this.addMessage(`, ${key}: ${serialize(value)} (${describeType(value)})`);
  }

  /** For callers outside: keeps a detail that no message tells. */
  addResponseData(key: string, value: unknown): this {
    // Kept apart from `data`, so that it stays out of the message.
    this.responseData[key] = value;
    return this;
  }

  addMessage(text?: string): this {
    // Missing or empty text changes nothing, which lets the factory pass on a message that was not
    // given.
    if (text) this.message += ` ${text}`;
    return this;
  }
}

function serialize(value: unknown): string {
  try {
    // `JSON.stringify` gives undefined for undefined and for functions; `String` makes that the
    // word "undefined".
    return String(JSON.stringify(value));
  } catch {
    // Reached when JSON can't hold the value, such as an object that contains itself. Only the
    // first level is written, and deeper objects become "[object Object]", so this can't run in
    // circles.
    const fields = Object.entries(value as object).map(([key, field]) => `${key}: ${String(field)}`);
    return `{${fields.join(',')}}`;
  }
}

function describeType(value: unknown): string {
  if (value == null) return String(value);
  // `Object` wraps plain values so that they have a constructor too: 5 gives "number / Number". An
  // object without a prototype has none and is told as 'Object'.
  return `${typeof value} / ${(Object(value) as object).constructor?.name ?? 'Object'}`;
}

/**
 * All fields are optional because anything may have been thrown; the shape is looked for, not
 * relied on.
 */
interface HttpFailure {
  config?: { auth?: { password?: string } };
  response?: { status: number; statusText: string; data?: { error?: object | string } };
  stackTrace?: unknown;
}

/** An answered HTTP failure becomes a plain record of what the server said; everything else stays as it is. */
export function flattenHttpError(failure: unknown): unknown {
  // The empty object stands in for null and undefined, which can't be taken apart. Errors made
  // without an inner error come through here as well.
  const { config, response, stackTrace } = (failure ?? {}) as HttpFailure;
  if (!config || !response?.data) return failure;
  // The config is copied before the password is masked, so the caller's own object keeps it.
  // Fields of the server's error come after the status and win where names are equal. An `error`
  // that is only text adds nothing.
  return {
    config: config.auth?.password ? { ...config, auth: { ...config.auth, password: 'xxxx' } } : config,
    status: response.status,
    statusText: response.statusText,
    ...(typeof response.data.error === 'object' && response.data.error),
    stackTrace,
  };
}

/**
 * Takes any text as code, also one that `ErrorCode` doesn't list.
 */
export const createNewError = (code: string, innerError?: unknown): AppError => new AppError(code, innerError);

/**
 * A new code needs only its name here: `ErrorFactory` takes its functions from this list, and the
 * proxy creates each of them when it is read.
 */
export type ErrorCode =
  // General
  | 'TamselDemoError'
  | 'CategoryIsDuplicatedError'
  | 'CategoryIsUndefinedError'
  | 'CodingError'
  | 'ConfigurationGroupNotFoundError'
  | 'InvalidDataError'
  | 'InvalidProductDeleteError'
  | 'ImageUndefinedError'
  | 'MainProductMissingError'
  | 'MethodNotImplementedError'
  | 'NotAllDepartmentsConfirmedError'
  // Orders
  | 'OrderShopUndefinedError'
  | 'OrderCustomerDetailsUndefinedError'
  | 'OrderCustomerNameUndefinedError'
  | 'OrderCustomerEmailUndefinedError'
  | 'OrderCustomerTelUndefinedError'
  | 'OrderCustomerDataUndefinedError'
  | 'OrderEmployeeDiscountNumberInvalidError'
  | 'OrderPickupDateUndefinedError'
  | 'OrderPickupTimeUndefinedError'
  | 'OrderPickupDateInvalidError'
  | 'OrderPickupTimeInvalidError'
  | 'OrderAssortmentRuleBrokenError'
  | 'OrderEmptyError'
  | 'OrderInvalidProductSelection'
  | 'OrderCapacityLimitReachedError'
  | 'OrderDepartmentConfirmationsInputUndefined'
  // Products
  | 'ProductIsDuplicatedError'
  | 'ProductInvalidEan'
  | 'ProductReferenceError'
  | 'ProductBelongsToMultipleRootProducts'
  | 'ProductIsUndefinedError'
  | 'ProductCannotBeHeatedError'
  | 'ProductIsInactive'
  | 'ProductCannotBeRootProductSelection'
  // Images
  | 'UploadedImageRatioInvalid'
  | 'UploadedImageMinimumSizeInvalid'
  // Pickup rules
  | 'PickupRulesInvalidInput'
  | 'PickupRulesShopUndefined'
  | 'PickupRulesDepartmentUndefined'
  | 'PickupRulesProductUndefined'
  | 'PickupRulesDuplicateRule'
  // Capacity rules
  | 'CapacityRulesInvalidInput'
  | 'CapacityRulesShopUndefined'
  | 'CapacityRulesDepartmentUndefined'
  | 'CapacityRulesProductUndefined'
  // Price rules
  | 'PriceRulesInvalidInput'
  | 'PriceRulesShopUndefined'
  | 'PriceRulesProductUndefined'
  | 'PriceRulesDiscountAmountInvalid'
  | 'TwoForOneOddProductNumberError'
  // Others
  | 'InvoiceSnapshotMissing'
  | 'ConditionalGroupMustHaveParent'
  | 'ConditionalGroupMustHaveParentIndex'
  | 'ConditionalGroupParentMustHaveSelected'
  | 'ProductCannotBeInRelationWithItself'
  | 'ResendEmailFailedError'
  | 'ReceiptLineSchemaError'
  | 'ScheduledTaskSpillOverError'
  | 'PrepaidPaymentsDisabledForShop'
  | 'PostpaidPaymentsDisabledForShop'
  | 'PaymentProviderNotFound'
  | 'MailchimpApiError';
/**
 * Spells out for the compiler what the proxy answers at run time, which can't be inferred from its
 * target.
 */
type ErrorFactory = Readonly<
  Record<ErrorCode, (message?: string, innerError?: unknown) => AppError> & {
    Constructor: typeof AppError;
    createNewError: typeof createNewError;
  }
>;

/** One function per code: `throw errorFactory.OrderEmptyError()`. */
export const errorFactory = /* @__PURE__ */ new Proxy(
  { Constructor: AppError, createNewError },
  {
    // What the target has itself comes first, so `Constructor` and `createNewError` are not taken
    // for codes. Any other name gives a new function, even one that is no known code: only the
    // types guard against a misspelt name. The message follows the code and trace id, as in
    // "OrderEmptyError (ERR-1B9D6BCD) no lines".
    get: (own, code) =>
      Reflect.get(own, code) ??
      ((message?: string, innerError?: unknown) =>
        createNewError(code === 'OrderShopUndefinedError' ? 'ShopUndefinedError' : String(code), innerError).addMessage(
          message,
        )),
  },
) as unknown as ErrorFactory;
