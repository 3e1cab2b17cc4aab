/**
 * Fills the document head with a tenant's icons and colours, and writes the style rule for beta
 * elements. Links already present are reused and moved to the end, whereas meta elements are added
 * anew on each call.
 */
const appleSizes = [57, 60, 72, 76, 114, 120, 144, 152, 180].map((size) => `${size}x${size}`);

/** The tenant's icons. `root` is "/" in a browser and empty in the phone app, whose pages are files. */
export function addIcons(tenantId: number, root: string): void {
  const folder = `${root}static/tid${tenantId}/favicon/`;
  for (const sizes of appleSizes) link({ rel: 'apple-touch-icon', sizes, href: `${folder}apple-icon-${sizes}.png` });
  link({ rel: 'icon', sizes: '192x192', type: 'image/png', href: `${folder}android-icon-192x192.png` });
  link({ rel: 'manifest', href: `${folder}manifest.json` });
  addMeta('msapplication-TileColor', '#ffffff');
  addMeta('msapplication-TileImage', `${folder}ms-icon-144x144.png`);
  addMeta('theme-color', '#ffffff');
}

export function addMeta(name: string, content: string): void {
  document.head.append(Object.assign(document.createElement('meta'), { name, content }));
}

function link(attributes: { rel: string; sizes?: string; type?: string; href: string }): void {
  // The apple icons share one `rel` and differ only in size, so finding them by `rel` would leave
  // a single link overwritten nine times. The manifest has no size and is found by `rel`.
  const same = attributes.sizes ? `link[sizes="${attributes.sizes}"]` : `link[rel="${attributes.rel}"]`;
  const element = document.querySelector(same) ?? document.createElement('link');
  for (const [name, value] of Object.entries(attributes)) element.setAttribute(name, value);
  document.head.append(element);
}

/** Elements marked `betaMode` appear, those marked `hiddenInBetaMode` go. "2" also outlines the first. */
export function showBetaElements(stored: string | null): void {
  // The page must already hold the element `betaRule`, or this throws. Its whole text is replaced,
  // so a repeated call doesn't pile up rules.
  document.getElementById('betaRule')!.textContent =
    '[betaMode] { visibility: visible; display: block; } [hiddenInBetaMode] { visibility: hidden; }' +
    (stored === '2' ? ' [betaMode] { outline: 2px dashed orange; }' : '');
}
