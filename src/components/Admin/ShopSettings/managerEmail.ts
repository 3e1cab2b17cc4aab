import type { ManagerEmail } from '@/domain/records/shop';

/** Whether mail about this department goes to the address. */
export const covers = ({ departments }: ManagerEmail, department: number): boolean =>
  !departments || departments.includes(department);

/** The choice after a tick was set or taken away. No list stands for all departments, also those of next year. */
export function tickDepartment(
  chosen: readonly number[] | undefined,
  department: number,
  all: readonly number[],
): number[] | undefined {
  if (!chosen) return [department];
  const ticked = chosen.includes(department) ? chosen.filter((id) => id !== department) : [...chosen, department];
  return ticked.length && !all.every((id) => ticked.includes(id)) ? ticked : undefined;
}

/** An entry is no duplicate of itself, also when the list has been read anew since its edit began. */
export const isTaken = (list: readonly ManagerEmail[], email: string, edited?: ManagerEmail): boolean =>
  email !== edited?.email && list.some((other) => other.email === email);

/** The list with `entry` in the place of `replaced`, or at its end: colleagues may have changed the list meanwhile. */
export function storeEntry(
  list: readonly ManagerEmail[],
  entry: ManagerEmail,
  replaced?: ManagerEmail,
): ManagerEmail[] {
  const index = list.findIndex(({ email }) => email === replaced?.email);
  return index >= 0 ? list.with(index, entry) : [...list, entry];
}
