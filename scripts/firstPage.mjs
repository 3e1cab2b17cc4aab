/** What the phone shop's first page fetches after `src/main.ts`, by the ends of its sources' names. */
export const firstPage = [
  'src/app/start.ts',
  'src/router/index.ts',
  'src/router/routes/gt2.ts',
  'src/services/targetGroupService.ts',
  '/GlobalTemplateRoot-gt2.vue',
  '/ProductCatalogWrapper-gt2.vue',
];

/** @param {number} tenantId */
export const firstPageOf = (tenantId) => [
  'src/main.ts',
  ...firstPage,
  `src/store/tenants/storeModulesTid${tenantId}.ts`,
  `src/styles/tid${tenantId}.css`,
];
