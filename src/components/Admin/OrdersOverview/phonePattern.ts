import { danishDigits } from '@/domain/values/phoneDigits';

/**
 * Finds a telephone number however it was typed. Older orders hold theirs with blanks: anything may stand between the
 * digits of a whole one, and for a part like "87 64" where its blank is.
 */
export function phonePattern(text: string): string {
  if (!/^[\d\s+().-]+$/.test(text)) return text;
  const digits = danishDigits(text);
  return digits.length >= 8 ? [...digits].join('%') : text.trim().replace(/[\s.-]+/g, '%');
}
