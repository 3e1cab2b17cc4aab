const sheets = import.meta.glob('./tid*.css');

/** Loads the colours and shapes of one brand, and nothing of the others. */
export const loadBrandStyles = async (tenantId: number): Promise<void> =>
  void (await sheets[`./tid${tenantId}.css`]?.());
