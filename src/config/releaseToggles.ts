/** Switches for what is being rolled out, by environment and tenant. */
export interface TransientReleaseToggles {
  productCatalogOptimization(): boolean;
  reducingNumbersOfProductCatalogCalls(): boolean;
  // For callers outside.
  testTransientReleaseToggle(): boolean;
  marketingCardTransientToggle(): boolean;
}

export function createTransientReleaseToggles(environment?: string, tenantId?: number): TransientReleaseToggles {
  // Compares whole names such as "c-env", not prefixes. A missing or empty environment counts as
  // "production", which none of the toggles below lists.
  const inEnvironment = (...names: string[]): boolean => names.includes(environment || 'production');
  const forTenant = (id: number): boolean => {
    // A missing tenant, or 0, only warns; the answer is then false.
    if (!tenantId) {
      console.warn(
        'WARNING! This should never happen. You cannot depend on tenant in a context where tenantId is undefined',
      );
    }
    return tenantId === id;
  };
  return Object.freeze({
    // The environment is checked first, so a missing tenant causes no warning elsewhere.
    testTransientReleaseToggle: () => inEnvironment('c-env') && forTenant(100),
    marketingCardTransientToggle: () => inEnvironment('a-env', 'b-env', 'g-env') && forTenant(100),
    // On for each tenant in "c-env", and for tenant 100 everywhere.
    productCatalogOptimization: () => inEnvironment('c-env') || forTenant(100),
    reducingNumbersOfProductCatalogCalls: () => forTenant(100),
  });
}
