/** A copy of the record that lacks some of its fields. */
export function without<T extends object, Field extends keyof T>(record: T, ...fields: Field[]): Omit<T, Field> {
  const rest = { ...record };
  for (const field of fields) delete rest[field];
  return rest;
}
