/**
 * The brands' numbers, and the templates that show their shops: where there are two, the brand's settings tell on which
 * channel. Whoever adds a brand here is told by the compiler what else it needs, up to the letters of its order numbers.
 */
const templates = {
  1: ['gtDemo'],
  2: ['defaultGlobalTemplate'],
  3: ['defaultGlobalTemplate'],
  5: ['defaultGlobalTemplate'],
  6: ['gt2'],
  100: ['gt2', 'gt3'],
} as const;

export type TenantId = keyof typeof templates;
export type GlobalTemplateName = (typeof templates)[TenantId][number];
/** The brands that a template serves. */
export type TenantIdOf<Template> = {
  [Id in TenantId]: Template extends (typeof templates)[Id][number] ? Id : never;
}[TenantId];

/** What each brand of a template has. Others may have it, too. */
export type ForBrandsOf<Template, Value> = Record<TenantIdOf<Template>, Value> & Partial<Record<TenantId, Value>>;

export const templatesOf = (tenantId: TenantId): readonly GlobalTemplateName[] => templates[tenantId];

export const tenantIds = Object.keys(templates).map(Number) as TenantId[];

/** For numbers from outside: addresses, headers, stored records. */
export const isTenantId = (id: unknown): id is TenantId => (tenantIds as unknown[]).includes(id);
