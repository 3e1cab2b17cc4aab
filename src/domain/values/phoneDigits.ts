/** A telephone number as it is stored and sent: its digits alone, and a "+" before them. Blanks are for the eye. */
export const phoneDigits = (typed: string): string => (/^\D*\+/.test(typed) ? '+' : '') + typed.replace(/\D/g, '');
