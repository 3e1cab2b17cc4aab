/** The texts that people type: each form matches the whole text, in time that grows with its length alone. */
import { phoneDigits } from '@/domain/values/phoneDigits';

const matches =
  (form: RegExp) =>
  (value: unknown): value is string =>
    typeof value === 'string' && form.test(value);

const byte = String.raw`(?:25[0-5]|2[0-4]\d|1?\d?\d)`;
const ipAddress = String.raw`(?:22[0-3]|2[01]\d|1\d\d|[1-9]\d?)(?:\.${byte}){2}\.(?:25[0-4]|2[0-4]\d|1?\d?\d)`;
const letters = String.raw`a-z\u00a1-\uffff`;
const hostName = String.raw`(?:[${letters}\d]+(?:-[${letters}\d]+)*\.)+[${letters}]{2,}`;
export const isValidUrl = matches(
  new RegExp(String.raw`^(?:https?|ftp)://(?:\S+@)?(?:${ipAddress}|${hostName}|localhost)(?::\d{2,5})?(?:[/?#]\S*)?$`),
);

const atom = String.raw`[^<>()[\]\\.,;:@"\s]+`;
const domain = String.raw`(?:\[\d{1,3}(?:\.\d{1,3}){3}\]|(?:[A-Za-z\d-]+\.)+[A-Za-z]{2,})`;
export const isValidEmail = matches(new RegExp(String.raw`^(?:${atom}(?:\.${atom})*|".+")@${domain}$`));

/** What stands around the digits doesn't matter, as long as it is no letter. */
const isPhoneText = matches(/^[\d\s.()/+-]+$/);
const phoneNumber = /^(?:(?:\+|00)(?:45|(?!45)\d)|(?!00))\d{8,}$/;
/** At least eight digits, after the country's prefix if there is one. */
export const isValidPhone = (value: unknown): value is string =>
  isPhoneText(value) && phoneNumber.test(phoneDigits(value));

export const isUuid = matches(/^[\da-f]{8}-[\da-f]{4}-[1-5][\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/i);
/** The form of a UUID, of any digits and small letters. */
export const isUuidLike = matches(/^[\da-z]{8}(?:-[\da-z]{4}){3}-[\da-z]{12}$/);
export const isTime = matches(/^(?:[01]\d|2[0-3]):[0-5]\d:[0-5]\d$/);
/** As opening hours are stored: "09:00". */
export const isClockTime = matches(/^(?:[01]\d|2[0-3]):[0-5]\d$/);
export const isDecimal = matches(/^\s*[+-]?(?:\d+\.?\d*|\.\d+)\s*$/);
export const isEmployeeDiscountNumber = matches(/^2931\d{9}$/);

/** Thirteen digits, the last of which brings the weighted sum of all to a multiple of ten. */
export const isEan = (value: unknown): boolean =>
  matches(/^\d{13}$/)(value) &&
  [...value].reduce((sum, digit, i) => sum + Number(digit) * (i % 2 ? 3 : 1), 0) % 10 === 0;

const hasNoDuplicates = (list: string): boolean => new Set(list.split(',')).size === list.split(',').length;
const datePattern = matches(
  /^(?:\*|\d{4}(?:,\d{4})*)-(?:\*|(?:0[1-9]|1[0-2])(?:,(?:0[1-9]|1[0-2]))*)-(?:\*|(?:0[1-9]|[12]\d|3[01])(?:,(?:0[1-9]|[12]\d|3[01]))*)$/,
);
/** Years, months and days, each "*" or a list without repetition: "2027-12-24,31". */
export const isDatePattern = (value: unknown): boolean => datePattern(value) && value.split('-').every(hasNoDuplicates);
/** Weekday numbers without repetition: "1,3,7". */
export const isWeekdayList = (value: unknown): boolean =>
  matches(/^[1-7](?:,[1-7])*$/)(value) && hasNoDuplicates(value);
