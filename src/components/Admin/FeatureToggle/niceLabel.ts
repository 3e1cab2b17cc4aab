/** A name of the code in words. Some blanks come double; browsers show one. */
export function makeNiceLabel(name: string): string {
  const words = name
    .replace(/[A-Z]+/g, ' $&')
    .replace(/[A-Z](?=[a-z])/g, ' $&')
    .replace(/_/g, ' ');
  return words.charAt(0).toUpperCase() + words.slice(1).toLowerCase();
}
