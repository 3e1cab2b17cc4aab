/** A shop's address text: the street, then post code and city. */
export const addressLines = (address = ''): string[] =>
  address
    .split(',')
    .map((line) => line.replace(/\s+/g, ' ').trim())
    .filter(Boolean);
