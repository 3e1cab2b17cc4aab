import { createOnce } from '../kit/form/createOnce';
import { isSame } from '../kit/form/fields';

interface Rules<Rule, Written> {
  findAll: () => Promise<{ data: Rule[] }>;
  insert: (rule: Written) => Promise<{ data: Rule }>;
}

/** Makes new rules. Nobody wants two equal ones: what a try without an answer has left is taken for the new one. */
export const insertOnce = <Rule extends object, Written extends object>({ findAll, insert }: Rules<Rule, Written>) =>
  createOnce<Written, Rule>({
    find: async (tried) => (await findAll()).data.find((rule) => isSame({ ...tried, ...rule }, { ...rule, ...tried })),
    create: async (rule) => (await insert(rule)).data,
  });
