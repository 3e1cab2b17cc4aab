/** The rule editors' resources differ in their path and fields alone. */
import { appconfig } from '@/config/appconfig';
import type { HttpResponse } from './http';
import { httpClient } from './httpClient';
import { asAdmin, body, everything, path } from './request';

type Answer<T = unknown> = Promise<HttpResponse<T>>;
export interface Page<T> {
  data: T[];
}

const ownTenant = () => ({ tenantId: appconfig.tenantId });

/** All rules on one page. A query can narrow the list, but never reach another tenant's. */
export const findAllRules = <Rule>(
  root: string,
  query: Record<string, unknown> = {},
  headers: Record<string, string | null> = {},
): Promise<Page<Rule>> =>
  body(httpClient.get(root, { params: { ...everything, ...query, ...ownTenant() }, headers, expects: 'page' }));

/**
 * `fields` are what a new rule is made of. `perTenant`: the server also wants the tenant where one rule is read or
 * deleted. A changed rule stays with the tenant of its own record.
 */
export const ruleRecords = <Rule extends object>(
  root: string,
  fields: readonly (keyof Rule)[],
  { perTenant = false } = {},
) => {
  const options = () => ({ headers: asAdmin(), ...(perTenant && { params: ownTenant() }) });
  return {
    insert: (rule: Partial<Rule>): Answer<Rule> =>
      httpClient.post(
        root,
        { ...ownTenant(), ...Object.fromEntries(fields.map((field) => [field, rule[field]])) },
        { headers: asAdmin() },
      ),
    get: (id: string | number): Answer<Rule> => httpClient.get(root + path`/${id}`, options()),
    update: (id: string | number, rule: Partial<Rule> & { tenantId: number }): Answer<Rule> =>
      httpClient.put(root + path`/${id}?tenantId=${rule.tenantId}`, rule, { headers: asAdmin() }),
    delete: (id: string | number): Answer => httpClient.delete(root + path`/${id}`, options()),
  };
};
