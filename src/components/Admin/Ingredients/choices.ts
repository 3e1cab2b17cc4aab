import { ProductMgr } from '@/domain/catalog/productMgr';
import type { Choice } from '../kit/pick/choices';

/** What an ingredient can be measured in, and what it is measured in now. */
export const unitChoices = (units: readonly string[], current?: string | null): Choice<string>[] =>
  [...new Set([...units, 'portion', 'ml.', ...(current ? [current] : [])])].map((unit) => ({ id: unit, name: unit }));

export const productUnits = (current?: string | null): Choice<string>[] =>
  unitChoices(ProductMgr.getPossibleProductUnits(), current);

/** Names that several records share are told apart by a detail: "Skysauce (dl)". */
export function distinctChoices<Record extends { id: string | number; name: string }>(
  records: readonly Record[],
  detailOf: (record: Record) => unknown,
): Choice<Record['id']>[] {
  const counts = new Map<string, number>();
  for (const { name } of records) counts.set(name, (counts.get(name) ?? 0) + 1);
  return records.map((record) => ({
    id: record.id,
    name: counts.get(record.name)! > 1 ? `${record.name} (${String(detailOf(record))})` : record.name,
  }));
}
