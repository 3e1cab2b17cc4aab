/** The demonstration has no restaurants: what is told of them elsewhere is told of this brand's. */
export const shownBrand = { tenantId: 100, tenantName: 'Vorlen' } as const;
