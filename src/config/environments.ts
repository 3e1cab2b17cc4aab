/**
 * What counts as production. An environment goes by the letter that its name begins with:
 * - "p": customers order here.
 * - "q": the shop runs as customers have it; in the office and at the tills things are tried.
 * - "o": the office and the tills run as staff have them; in the shop things are tried.
 * - "x": the server doesn't name its environment.
 * All others are for tests. So each question has an answer of its own.
 */
const among =
  (...letters: string[]) =>
  (environment: string): boolean =>
    letters.includes(environment);

export const isProduction = among('p');
/** No short cuts for testers. */
export const hasRealShop = among('p', 'q');
/** Staff see what their brand has chosen for them, and the tills are theirs. */
export const hasRealOffice = among('p', 'o');
/** Failures are reported, not shown, and nothing tells how the page is made. */
export const isProductionZone = among('p', 'q', 'o');

/** Elsewhere a page's title begins with the environment, as in "d-Demo". */
export const titleIn = (environment: string, title: string): string =>
  among('p', 'x')(environment) ? title : `${environment}-${title}`;
