/** Puts a file among the customer's or the staff's downloads. */
export function saveFile(data: Blob, download: string): void {
  const href = URL.createObjectURL(data);
  Object.assign(document.createElement('a'), { href, download }).click();
  // The browser may begin to read it only after the click.
  setTimeout(() => URL.revokeObjectURL(href), 60_000);
}
