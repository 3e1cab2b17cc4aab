/** What the phone shop's first page fetches after `src/main.ts`, by the ends of its sources' names. */
export const firstPage = [
  'src/app/start.ts',
  'src/router/index.ts',
  'src/router/routes/gt2.ts',
  'src/services/targetGroupService.ts',
  'src/store/tenants/pendingOrder.ts',
  '/GlobalTemplateRoot-gt2.vue',
  '/ProductCatalogWrapper-gt2.vue',
];

/**
 * Whether a source belongs to the phone shop's template alone.
 * @param {string} source
 */
export const isOfTemplate = (source) => /\/(ShopComponents\/gt2\/|routes\/gt2\.ts$|styles\/gt2\.css$)/.test(source);

/** @param {number | string} tenantId */
export const firstPageOf = (tenantId) => [
  'src/main.ts',
  ...firstPage,
  `src/store/tenants/storeModulesTid${tenantId}.ts`,
  `src/styles/tid${tenantId}.css`,
];
