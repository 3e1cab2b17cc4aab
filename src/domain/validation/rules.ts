/*
 * Turns plain yes-or-no tests into validators that answer true or a message, and keeps them in a
 * table by rule name. `validateInputs` looks a rule up there, hands it value, field name and
 * options, and collects the answers that are strings. It skips undefined, null and empty text for
 * every named rule but `required`, so the other tests needn't allow for a field left out. The
 * validators share no state and can run in any order.
 */
import {
  isDatePattern,
  isDecimal,
  isEan,
  isEmployeeDiscountNumber,
  isTime,
  isUuid,
  isUuidLike,
  isValidEmail,
  isValidPhone,
  isValidUrl,
  isWeekdayList,
} from './forms';
import { isRecord } from '@/domain/values/tree';

export interface RuleOptions {
  /** Takes the place of the rule's own message. */
  errorText?: string;
  /**
   * Among the rules here only `min` reads it, and without it that rule is broken for every value.
   */
  minValue?: number;
}
/** Answers true, or the message of a broken rule. */
export type Validator = (value: unknown, field: string, options: RuleOptions) => unknown;

type Test = (value: unknown, options: RuleOptions) => boolean;

/**
 * The message is put together only when the test fails. A `minValue` of 3 and a value of 2 in
 * field x give "'x' must be equal or greater to 3."
 */
const rule =
  (test: Test, message: string | ((value: unknown, options: RuleOptions) => string)): Validator =>
  (value, field, options) =>
    test(value, options) ||
    (options.errorText ?? `'${field}' ${typeof message === 'string' ? message : message(value, options)}`);

/**
 * An empty list passes; anything but an array fails.
 */
const everyOne = (test: (value: unknown) => boolean) => (value: unknown) => Array.isArray(value) && value.every(test);

function isEmpty(value: unknown): boolean {
  if (typeof value === 'string') return value.trim() === '';
  // Zero is a value like any other; NaN and the infinities are not.
  if (typeof value === 'number') return !Number.isFinite(value);
  // Arrays count by their indexes, so [0] is filled and [] is empty. An object without enumerable
  // fields of its own, such as a Date, is empty too.
  if (typeof value === 'object' && value) return Object.keys(value).length === 0;
  // What gets here is null, undefined or a filled kind such as false, which `required` accepts.
  return value == null;
}

/**
 * `Number` alone would take blanks for 0 and "1e400" for Infinity; `isDecimal` refuses both, as it
 * knows no exponents.
 */
const isNumber = (value: unknown): boolean => Number.isFinite(value) || isDecimal(value);
/**
 * Nothing is converted: the text "12" is a number to `number` but no integer here.
 */
const isInteger = (value: unknown): boolean => Number.isInteger(value);

/**
 * The message's leading blank follows the one that `rule` adds, and a test expects the two
 * together.
 */
const dateFilter = rule(
  isDatePattern,
  (value) => ` ${String(value)} must be in yyyy-mm-dd format with no duplicate values`,
);

/** By the names that a field asks for them. Callers outside name more of them than ours. */
export const rules: Readonly<Record<string, Validator>> = {
  required: rule((value) => !isEmpty(value), 'is missing.'),
  atLeastOneRequired(value, _field, { errorText }) {
    const names = isRecord(value) ? Object.keys(value) : [];
    // A wrong shape is the mistake of whoever wrote the rule, so it throws instead of becoming a
    // message.
    if (names.length < 2) throw new Error('Value must be object with multiple keys');
    if (!Object.values(value as object).every(isEmpty)) return true;
    return errorText ?? `At least one of the following fields must be filled: ${names.join(', ')}`;
  },
  number: rule(isNumber, 'must be number.'),
  nonNegativeNumber: rule((value) => isNumber(value) && Number(value) >= 0, 'must be non-negative number.'),
  positiveNumber: rule((value) => isNumber(value) && Number(value) > 0, 'must be positive number.'),
  integer: rule(isInteger, 'must be integer.'),
  nonNegativeInteger: rule((value) => isInteger(value) && Number(value) >= 0, 'must be non-negative integer.'),
  positiveInteger: rule((value) => isInteger(value) && Number(value) > 0, 'must be positive integer.'),
  min: rule(
    (value, { minValue }) => minValue !== undefined && Number(value) >= minValue,
    (_value, { minValue }) => `must be equal or greater to ${minValue}.`,
  ),
  integers: rule(everyOne(isInteger), 'must be array of integers.'),
  string: rule((value) => typeof value === 'string', 'must be a text.'),
  object: rule(isRecord, 'must be a object.'),
  boolean: rule((value) => typeof value === 'boolean', 'must be a boolean.'),
  array: rule(Array.isArray, 'must be a array.'),
  url: rule(isValidUrl, 'must be valid url.'),
  email: rule(isValidEmail, 'must be valid email.'),
  uuid: rule(isUuid, 'must be valid UUID.'),
  phone: rule(isValidPhone, 'must be valid telephone number.'),
  employeeDiscountNumber: rule(isEmployeeDiscountNumber, 'must be valid employee discount number.'),
  ean: rule(isEan, 'must be valid ean.'),
  dateFilter,
  dateFilters(value, field, options) {
    if (!Array.isArray(value)) return options.errorText ?? `'${field}' must be array`;
    // Only the first broken entry's message is given; an empty list finds none and passes.
    return value.map((one) => dateFilter(one, field, options)).find((answer) => answer !== true) ?? true;
  },
  weekFilter: rule(isWeekdayList, "must be one or more values between 1 and 7 and can't have duplicates."),
  dateAndWeekFilterEmpty: rule(
    (value) => isRecord(value) && Boolean((value['weekDay'] ?? '') !== '' || (value['date'] ?? '') !== ''),
    'there must be at least one of weekday/date filters populated',
  ),
  hours: rule(isTime, 'time must be in hh:mm:ss format.'),
  startBeforeEnd: rule((value) => {
    const { from, to } = isRecord(value) ? value : {};
    // Two-digit parts make the order of the texts that of the times: "09:59:59" < "10:00:00".
    // Equal times pass, and so does a missing or malformed one, whose form is for `hours` to
    // judge.
    return !isTime(from) || !isTime(to) || from <= to;
  }, 'pickupFrom must be before pickupTo.'),
  uuids: rule(everyOne(isUuid), 'all UUIDS must be valid.'),
  uuidsCustom: rule(everyOne(isUuidLike), 'all UUIDS must be valid.'),
  uuidCustom: rule(isUuidLike, 'must be valid UUID.'),
};
