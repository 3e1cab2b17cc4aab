/** What staff type as a number, read in one way on every page. */
import { setValueAt, valueAt } from './fields';

/** What a number field holds: a text that is no number stays as it was typed, and is never sent. */
export type Typed = number | string | null;

/** "1.000" and "1 000" are a thousand; "12,5" is 12. */
export const readWhole = (text: string): Typed =>
  read(text, (digits) => /^\d{1,3}(?:[.,]\d{3})+(?!\d)|^\d*/.exec(digits)![0].replace(/\D/g, ''));

/** Comma or point, whichever comes last: "12,5", "12.5", "1.234,50". */
export const readDecimal = (text: string): Typed =>
  read(text, (digits) => {
    // The same sign twice parts thousands.
    if (/^\d{1,3}([.,])\d{3}(?:\1\d{3})+$/.test(digits)) return digits.replace(/\D/g, '');
    const [whole = '', ...rest] = digits.replace(/[.,]+$/, '').split(/[.,](?=\d*$)/);
    return [whole.replace(/\D/g, ''), ...rest].join('.');
  });

/** No price has three decimals: there a point before three digits parts thousands. */
export const readPrice = (text: string): Typed => readDecimal(text.replace(/\b([1-9]\d{0,2})\.(?=\d{3}(?!\d))/g, '$1'));

/** Kept as a text, with its zeros. */
export const readDigits = (text: string): Typed => text.trim() || null;

function read(text: string, digitsOf: (digits: string) => string): Typed {
  if (!text.trim()) return null;
  const joined = text.replace(/(\d)\s(?=\d{3}(?!\d))/g, '$1');
  const [, sign = '', digits] = /^\s*([+\-−]?)\s*([.,]?\d[\d.,]*)/.exec(joined) ?? [];
  return digits === undefined ? text : (/[-−]/.test(sign) ? -1 : 1) * Number(digitsOf(digits));
}

/** As Danes write it, without dots between the thousands; a price that isn't whole with its second decimal. */
export const showNumber = (value: unknown, kind?: NumberKind): string => {
  const text = String(value ?? '');
  if (typeof value !== 'number') return text;
  return (kind === 'price' ? text.replace(/(\.\d)$/, '$10') : text).replace('.', ',');
};

export const numberReaders = { whole: readWhole, decimal: readDecimal, price: readPrice, digits: readDigits };
export type NumberKind = keyof typeof numberReaders;

export const isNumberKind = (kind: string): kind is NumberKind => Object.hasOwn(numberReaders, kind);

/** Whether a field may be sent: all but a text that doesn't begin with a number. */
export const isReadable = (kind: NumberKind, value: unknown): boolean =>
  kind === 'digits' ? value == null || /^\s*\d/.test(String(value)) : typeof value !== 'string' || !value.trim();

type NumberFields = readonly { kind: string; path: string }[];

/** Some numbers are stored as texts, with the point of a program. */
export function readStoredNumbers(record: object, fields: NumberFields): void {
  for (const { kind, path } of fields) {
    const value = valueAt(record, path);
    if (kind === 'digits' || !isNumberKind(kind) || typeof value !== 'string') continue;
    const number = value.trim() === '' ? null : Number(value);
    if (!Number.isNaN(number)) setValueAt(record, path, number);
  }
}

/** A text in place of a number may stand in a field that has been hidden since: what was stored there stays. */
export function dropUnreadable(record: object, fields: NumberFields, stored: object): void {
  for (const { kind, path } of fields) {
    if (isNumberKind(kind) && !isReadable(kind, valueAt(record, path))) setValueAt(record, path, valueAt(stored, path));
  }
}
