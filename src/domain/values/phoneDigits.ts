/** "+45 12.34 56-78" -> "+4512345678": what is stored, sent and compared. Blanks, dots and dashes are for the eye. */
export const phoneDigits = (typed: string): string => (/^\D*\+/.test(typed) ? '+' : '') + typed.replace(/\D/g, '');

/** The same without the code of Denmark: people write their number with it or without. */
export const danishDigits = (typed: string): string => phoneDigits(typed).replace(/^(\+|00)?45(?=\d{8}$)/, '');

/** "+4512345678" -> "+45 12 34 56 78" */
export const formatTelephone = (telephone?: string | null): string =>
  phoneDigits(telephone ?? '').replace(/\+?\d\d(?=\d)/g, '$& ');
