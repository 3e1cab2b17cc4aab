/** Telephone numbers as each country writes them. */
import type { MaskInputOptions } from 'maska';

interface PhoneCountry {
  name: string;
  /** Dialled from abroad. */
  code: string;
  /** With # for a digit. */
  pattern: string;
  fewestDigits: number;
  mostDigits: number;
}

export const phoneCountries: Readonly<Record<string, PhoneCountry | undefined>> = {
  DK: { name: 'Danmark', code: '45', pattern: '## ## ## ##', fewestDigits: 8, mostDigits: 8 },
  RS: { name: 'Serbien', code: '381', pattern: '## ### ####', fewestDigits: 8, mostDigits: 9 },
};

/** The digits alone. A country that we don't know has no complete numbers. */
export function isCompletePhone(digits: string, country: string): boolean {
  const { fewestDigits = Infinity, mostDigits = 0 } = phoneCountries[country] ?? {};
  return digits.length >= fewestDigits && digits.length <= mostDigits;
}

/**
 * For a field that takes the country's own numbers. People also type and paste theirs as it is dialled from abroad:
 * "+45 12 34 56 78" may stand until its last digit, and then loses the country code. Without the plus, the country code
 * shows only in a number that grows too long.
 */
export function phoneMask(country: string): MaskInputOptions {
  const { code, pattern, fewestDigits, mostDigits } = phoneCountries[country]!;
  const abroad = new RegExp(`^(?:\\+|00)?${code}(\\d{${fewestDigits},${mostDigits}})$`);
  return {
    preProcess: (typed) => abroad.exec(typed.replace(/[^\d+]/g, ''))?.[1] ?? typed,
    mask: (typed) => {
      const digits = typed.replace(/\D/g, '');
      const isTooLong = digits.startsWith(code) && digits.length > mostDigits;
      const prefix = /^(\+|00)/.exec(typed)?.[0] ?? '';
      return prefix || isTooLong ? `${prefix}${'#'.repeat(code.length)} ${pattern}` : pattern;
    },
  };
}
