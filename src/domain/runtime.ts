/** What the order domain may ask about its surroundings. The application root fills both at start-up. */
export const RuntimeFlags: {
  enviromentName?: string;
  tenantId?: number;
  productCatalogOptimizationToggle: boolean;
  reducingNumbersOfProductCatalogCalls: boolean;
} = { productCatalogOptimizationToggle: false, reducingNumbersOfProductCatalogCalls: false };

export const RuntimeContext = { isFrontend: false };
