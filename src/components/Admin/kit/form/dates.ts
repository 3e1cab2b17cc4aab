import { isDatePattern } from '@/domain/validation/forms';

/** Dates or patterns such as "*-12-24", as staff type them for rules; a month or a day may be a single digit. */
export const areDates = (texts: unknown): boolean =>
  (texts as string[]).every((text) => !text || isDatePattern(text.replace(/\b\d\b/g, '0$&')));
