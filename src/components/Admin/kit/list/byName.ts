const { compare } = new Intl.Collator('da');

/** Sorts records as Danes do: Æ, Ø and Å come last. */
export const byName = (one: { name: string }, other: { name: string }): number => compare(one.name, other.name);
