import { createOnce } from '../kit/form/createOnce';
import { isSame } from '../kit/form/fields';

type Stored = { id: number; tenantId: number };
interface Rules<Rule, Written> {
  findAll: () => Promise<{ data: Rule[] }>;
  insert: (rule: Written) => Promise<{ data: Rule }>;
  update: (id: number, rule: Written & { tenantId: number }) => Promise<unknown>;
}

/** Makes one new rule. Nobody wants two equal ones: what a try without an answer has left is taken for the new one. */
export const insertOnce = <Rule extends Stored, Written extends object>({
  findAll,
  insert,
  update,
}: Rules<Rule, Written>) =>
  createOnce<Written, Rule>({
    find: async (tried) => (await findAll()).data.find((rule) => isSame({ ...tried, ...rule }, { ...rule, ...tried })),
    create: async (rule) => (await insert(rule)).data,
    update: ({ id, tenantId }, rule) => update(id, { ...rule, tenantId }),
  });
