/** The value of a query parameter in an address; empty without one. */
export function getUrlParameterFromUrl(address: string, name: string): string {
  const literal = name.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');
  const value = new RegExp(`[?&]${literal}=([^&#]*)`).exec(address)?.[1] ?? '';
  return decoded(value.replaceAll('+', ' '));
}

/** A broken escape is kept as it stands: a bad link must not stop the page. */
function decoded(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

/** Partners escape some values twice, the second time by the old rule of `escape`. */
export const unescapeOnceMore = (text: string): string =>
  text.replace(/%u([\da-f]{4})|%([\da-f]{2})/gi, (_whole, unit?: string, byte?: string) =>
    String.fromCharCode(parseInt(unit ?? byte!, 16)),
  );
