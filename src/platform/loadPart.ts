/**
 * What the build puts around each import on demand: it first sees to it that the part's script is here, with all that this
 * imports, and its styles. The browser itself would ask for each of them only once.
 */
export async function loadPart<Part>(load: () => Promise<Part>, files: readonly string[] = []): Promise<Part> {
  const addresses = files.map((file) => `/${file}`);
  // The phone app has its files.
  if (window.fetchFile) await Promise.all(addresses.map((address) => window.fetchFile!(address)));
  await Promise.all(addresses.filter((address) => address.endsWith('.css')).map(addStyle));
  return load();
}

const styles = new Map<string, Promise<unknown>>();

/** Completes when the page wears it: a screen must not show bare first. */
function addStyle(href: string): Promise<unknown> {
  if (!styles.has(href)) {
    const link = Object.assign(document.createElement('link'), { rel: 'stylesheet', href });
    styles.set(
      href,
      new Promise((resolve) => {
        link.onload = resolve;
        // A page that looks poor is better than none.
        link.onerror = resolve;
      }),
    );
    document.head.append(link);
  }
  return styles.get(href)!;
}
