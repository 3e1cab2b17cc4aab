/** The list that an option of a shop holds; shops whose options were once plain switches may have `true` there. */
export const listIn = <Item>(option: readonly Item[] | undefined): readonly Item[] =>
  Array.isArray(option) ? (option as readonly Item[]) : [];
