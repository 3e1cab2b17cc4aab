/** "+45 12.34 56-78" -> "+4512345678": what is stored, sent and compared. Blanks, dots and dashes are for the eye. */
export const phoneDigits = (typed: string): string => (/^\D*\+/.test(typed) ? '+' : '') + typed.replace(/\D/g, '');
