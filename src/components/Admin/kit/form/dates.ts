/** Dates or patterns such as "*-12-24", as staff type them for rules. */
import { isDatePattern } from '@/domain/validation/forms';
import { orNull } from './fields';

/** A month or a day may be typed as a single digit. */
const padded = (text: string): string => text.replace(/\b\d\b/g, '0$&');

export const areDates = (texts: unknown): boolean =>
  (texts as string[]).every((text) => !text || isDatePattern(padded(text)));

/** As rules store them: each once, and null for none. */
export const toDates = (texts: readonly string[]): string[] | null =>
  orNull([...new Set(texts.filter(Boolean).map(padded))]);
