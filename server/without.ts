/** A copy of the record that lacks some of its fields. */
export function without<T extends object, Field extends keyof T>(record: T, ...fields: Field[]): Omit<T, Field> {
  const rest = { ...record };
  for (const field of fields) delete rest[field];
  return rest;
}

/** A copy of the record that has none but these fields. */
export const only = <T extends object, Field extends keyof T>(record: T, fields: readonly Field[]): Pick<T, Field> =>
  Object.fromEntries(fields.filter((field) => field in record).map((field) => [field, record[field]])) as Pick<
    T,
    Field
  >;
