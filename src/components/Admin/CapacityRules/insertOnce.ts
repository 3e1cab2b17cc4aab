import type { HttpResponse } from '@/services/http';
import type { Page } from '@/services/ruleRecords';
import { createOnce } from '../kit/form/createOnce';
import { isSame } from '../kit/form/fields';

interface Rules<Rule> {
  findAll: () => Promise<Page<Rule>>;
  insert: (rule: Partial<Rule>) => Promise<HttpResponse<Rule>>;
}

/** Stores each new rule of a dialog once. After a try without an answer, a stored rule that says the same is that one. */
export const insertOnce = <Rule extends object>({
  findAll,
  insert,
}: Rules<Rule>): ((rule: Partial<Rule>) => Promise<Rule>) =>
  createOnce({
    find: async (tried) => (await findAll()).data.find((rule) => isSame({ ...tried, ...rule }, { ...rule, ...tried })),
    create: async (rule) => (await insert(rule)).data,
  });
