/** Loads the colours and shapes of one brand, and nothing of the others. */
export async function loadBrandStyles(tenantId: number): Promise<void> {
  if (tenantId === 6) await import('./tid6.css');
  if (tenantId === 100) await import('./tid100.css');
}
