import type { OrderMessage } from '../records/order';

/** An order's messages. They are stored in the order in which they came, which tells apart those of one moment. */
export const newestFirst = (messages?: readonly OrderMessage[] | null): OrderMessage[] =>
  [...(messages ?? [])].reverse().sort((one, other) => Date.parse(other.createdAt) - Date.parse(one.createdAt));
