import { phoneDigits } from '@/domain/values/phoneDigits';

/**
 * Finds a whole telephone number however it was typed. Older orders hold theirs with blanks: anything may stand between
 * the digits.
 */
export function phonePattern(text: string): string {
  const digits = phoneDigits(text).replace(/^(\+|00)45(?=\d{8}$)/, '');
  return /^[\d\s+().-]+$/.test(text) && digits.length >= 8 ? [...digits].join('%') : text;
}
