import type { OrderTag } from '@/domain/records/order';

/** The value of the first tag "(KEY, VALUE)" whose key begins with the asked one; "" when there is none. */
export function getOrderTagValue(key: string, tags: readonly OrderTag[] | null = []): string {
  const tag = tags?.find((one) => one?.startsWith(key, 1));
  return tag?.slice(key.length + 3, -1) ?? '';
}
