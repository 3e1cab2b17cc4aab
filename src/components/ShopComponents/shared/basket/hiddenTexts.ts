const hiddenTexts = ['Tilføj drikkevare'];

/** Headings of groups that say nothing in a basket; any piece of one counts, also an empty text. */
export const isForbidden = (text: string): boolean => hiddenTexts.some((hidden) => hidden.includes(text));
