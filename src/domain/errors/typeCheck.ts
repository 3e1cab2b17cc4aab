/** Type predicates; each has an `orFail` that raises an error naming the variable. */
export interface Check<T> {
  (value: unknown): value is T;
  orFail(value: unknown, name?: string, context?: unknown): asserts value is T;
}

// eslint-disable-next-line @typescript-eslint/no-explicit-any
type Class = abstract new (...args: any[]) => unknown;
type AnyFunction = (...args: never[]) => unknown;

/**
 * The constant below needs this declared type: TypeScript accepts a call to an assertion function
 * only through names with an explicit type.
 */
export interface TypeCheck {
  readonly number: Check<number>;
  readonly function: Check<AnyFunction>;
  readonly boolean: Check<boolean>;
  readonly string: Check<string>;
  /** A record or an instance of a class; a list is none. */
  readonly object: Check<object>;
  readonly date: Check<Date>;
  readonly array: Check<unknown[]> & {
    readonly of: {
      readonly object: Check<object[]>;
      readonly number: Check<number[]>;
      readonly string: Check<string[]>;
    };
  };
  /**
   * Returns void rather than asserting, so a caller's variable keeps its type after the call.
   */
  readonly undefined: { orFail(value: unknown, name?: string, context?: unknown): void };
  /** Holds for instances of exactly this class, not of its subclasses. */
  instanceOf(type: Class): { orFail(value: unknown, name?: string, context?: unknown): void };
}

function check<T>(typeName: string, test: (value: unknown) => boolean): Check<T> {
  // The predicate function itself carries `orFail`; both run the same `test`, so they can't
  // disagree about a value.
  return Object.assign((value: unknown): value is T => test(value), {
    orFail(value: unknown, name?: string, context?: unknown): asserts value is T {
      if (!test(value)) fail(typeName, value, name, context);
    },
  });
}

function fail(typeName: string, value: unknown, name = 'UNKNOWN', context?: unknown): never {
  // Falsy values are not looked into: a rejected NaN, 0 or null is reported as type 'undefined'
  // and value undefined. The optional step covers objects without a prototype, which have no
  // constructor.
  const found = value ? (Object(value) as object).constructor?.name : undefined;
  const message = `Expected variable ${name} to be of type ${typeName} but found type '${found}' and value: ${value ? describe(value) : undefined}`;
  throw new Error(context ? `${message}, context:${describe(context)}` : message);
}

/** JSON where it can be written; a record that contains itself is listed field by field. */
function describe(value: unknown): string {
  try {
    // JSON.stringify gives undefined for a function or a symbol; String turns that into text.
    return String(JSON.stringify(value));
  } catch {
    // Reached when JSON.stringify throws, as it does for a cycle. Fields go through String and not
    // through `describe`, so the listing stops after one level and can't loop.
    return `{${Object.entries(value as object)
      .map(([key, field]) => `${key}: ${String(field)}`)
      .join(', ')}}`;
  }
}

/**
 * NaN fails, while Infinity passes.
 */
const isNumber = (value: unknown): boolean => typeof value === 'number' && !Number.isNaN(value);
const isString = (value: unknown): boolean => typeof value === 'string';
/**
 * Dates and maps pass as well; functions don't.
 */
const isObject = (value: unknown): boolean => typeof value === 'object' && value !== null && !Array.isArray(value);
/**
 * An empty list passes whatever the test is.
 */
const listOf = (test: (value: unknown) => boolean) => (value: unknown) => Array.isArray(value) && value.every(test);

export const typeCheck: TypeCheck = Object.freeze({
  number: check<number>('number', isNumber),
  function: check<AnyFunction>('function', (value) => typeof value === 'function'),
  boolean: check<boolean>('bool', (value) => typeof value === 'boolean'),
  string: check<string>('string', isString),
  object: check<object>('object', isObject),
  date: check<Date>('date', (value) => value instanceof Date && !Number.isNaN(value.getTime())),
  array: Object.assign(check<unknown[]>('array', Array.isArray), {
    of: {
      object: check<object[]>('array.of.object', listOf(isObject)),
      number: check<number[]>('array.of.number', listOf(isNumber)),
      string: check<string[]>('array.of.string', listOf(isString)),
    },
  }),
  undefined: check<undefined>('undefined', (value) => value === undefined),
  // Null has to be ruled out first: Object(null) is a plain object and would match
  // `instanceOf(Object)`. Primitives are boxed, so a text matches String.
  instanceOf: (type: Class) =>
    check(type.name, (value) => value != null && (Object(value) as object).constructor === type),
});
