/** Records that staff edit: the resources differ in their path and fields, and in where the server wants the tenant. */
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
 * `fields` are what a new rule is made of; without them, all that is given. `perTenant`: the server also wants the tenant
 * where one rule is read or deleted. A changed rule stays with the tenant of its own record.
 */
export const ruleRecords = <Rule extends object>(
  root: string,
  fields?: readonly (keyof Rule)[],
  { perTenant = false } = {},
) => {
  const options = () => ({ headers: asAdmin(), ...(perTenant && { params: ownTenant() }) });
  const written = (rule: Partial<Rule>) =>
    fields ? Object.fromEntries(fields.map((field) => [field, rule[field]])) : rule;
  return {
    insert: (rule: Partial<Rule>): Answer<Rule> =>
      httpClient.post(root, { ...ownTenant(), ...written(rule) }, { headers: asAdmin() }),
    get: (id: string | number): Answer<Rule> => httpClient.get(root + path`/${id}`, options()),
    update: (id: string | number, rule: Partial<Rule> & { tenantId: number }): Answer<Rule> =>
      httpClient.put(root + path`/${id}?tenantId=${rule.tenantId}`, rule, { headers: asAdmin() }),
    delete: (id: string | number): Answer => httpClient.delete(root + path`/${id}`, options()),
  };
};

/** Records of marketing are written as a whole, and a change names the tenant in its body. */
export const marketingRecords = <Row extends object>(root: string) => {
  const records = ruleRecords<Row>(root, undefined, { perTenant: true });
  return {
    getAll: (params: Record<string, unknown> = {}): Promise<Row[]> =>
      body(httpClient.get(root, { params: { ...ownTenant(), ...params }, headers: asAdmin() })),
    get: (id: string | number): Promise<Row> => body(records.get(id)),
    insert: records.insert,
    update: (id: string | number, record: Partial<Row>): Promise<Row> =>
      body(httpClient.put(root + path`/${id}`, { ...ownTenant(), ...record }, { headers: asAdmin() })),
    delete: (id: string | number): Promise<unknown> => body(records.delete(id)),
  };
};
