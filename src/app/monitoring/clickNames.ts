/** Names the monitoring agent's transactions after what was clicked, so that they can be told apart. */
import { apm } from '@/domain/telemetry/apm';

interface Transaction {
  name: string;
  ended?: boolean;
  addLabels(labels: Record<string, string>): void;
}

/**
 * Counts the clicked part alone, before Danish letters are spelled out; the area in front comes on
 * top.
 */
const longestName = 30;
const danishLetters: Record<string, string> = { æ: 'ae', ø: 'oe', å: 'aa', Æ: 'Ae', Ø: 'Oe', Å: 'Aa' };

/**
 * The pattern and the table must hold the same letters: one missing from the table would come out
 * as "undefined".
 */
export const replaceDanishChars = (text: string): string =>
  text.replace(/[æøåÆØÅ]/g, (letter) => danishLetters[letter]!);

export const removeNonAsciiChars = (text: string): string => text.replace(/[^\x00-\x7F]/g, '');

export function prepareApmTransactionNames(): void {
  // Asked once, at the call, so startMonitoring hands over the agent first.
  if (!apm.isEnabled()) return;
  window.addEventListener('click', (event) => {
    const transaction = apm.getCurrentTransaction() as Transaction | undefined;
    if (transaction && !transaction.ended) nameTransaction(transaction, event, window.location.href);
  });
}

export function nameTransaction(transaction: Transaction, event: MouseEvent, address: string): void {
  const [, , , area = '', id, ...rest] = address.split('/');
  if (id) transaction.addLabels({ [`${area}Id`]: id });
  else if (rest[0]) apm.addCustomContext('additionalURIData', rest.join('_'));

  const clicked = nameOfClick(event)?.slice(0, longestName);
  // Danish letters are spelled out first, or the ASCII filter would drop them. Without a usable
  // name the transaction keeps the one it had.
  if (clicked) transaction.name = removeNonAsciiChars(replaceDanishChars(`${area}/${clicked}`));
}

/** An element may name the clicks inside it with `data-apm-span`. */
function nameOfClick(event: MouseEvent): string | undefined {
  const elements = event.composedPath().filter((node): node is HTMLElement => node instanceof HTMLElement);
  // The path runs from the clicked element outwards, so the nearest mark wins, at most ten HTML
  // elements above the innermost one.
  const named = elements.slice(0, 11).find((element) => element.hasAttribute('data-apm-span'));
  if (named) return named.getAttribute('data-apm-span')!;
  const target = event.target as HTMLElement & { name?: string };
  // A clicked SVG shape has no innerText, and the result is then undefined.
  return target.name || target.id || target.innerText?.replace(/\s/g, '');
}
