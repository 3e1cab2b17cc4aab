import { computed, onScopeDispose, shallowRef, watch } from 'vue';
import type { ComputedRef } from 'vue';
import type { Order } from '@/domain/records/order';

/**
 * The part of a list that may be drawn by now, from the top: a few orders more with each frame, since hundreds of cards at
 * once would hold up the page.
 */
export function useGradually(orders: () => Order[], perFrame: number): ComputedRef<Order[]> {
  const drawn = shallowRef<ReadonlySet<string>>(new Set());
  let frame = 0;

  function drawMore(): void {
    const ids = orders().map(({ extId }) => extId);
    const missing = ids.filter((id) => !drawn.value.has(id));
    // What has left the list is forgotten: it comes back as slowly as the first time.
    drawn.value = new Set([...ids.filter((id) => drawn.value.has(id)), ...missing.slice(0, perFrame)]);
    cancelAnimationFrame(frame);
    if (missing.length > perFrame) frame = requestAnimationFrame(drawMore);
  }
  watch(orders, drawMore, { immediate: true });
  onScopeDispose(() => cancelAnimationFrame(frame));

  return computed(() => orders().filter(({ extId }) => drawn.value.has(extId)));
}
