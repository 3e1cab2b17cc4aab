import { onBeforeUnmount, onMounted, ref } from 'vue';
import type { Ref } from 'vue';

/** How many parts of a form may be drawn by now: some more with each frame, since all at once would hold up the page. */
export function usePartByPart(count: () => number, perFrame = 1): Readonly<Ref<number>> {
  const drawn = ref(perFrame);
  let frame = 0;
  function drawNext(): void {
    const isLast = drawn.value + perFrame >= count();
    // What a choice brings later is drawn at once.
    drawn.value = isLast ? Infinity : drawn.value + perFrame;
    if (!isLast) frame = requestAnimationFrame(drawNext);
  }
  onMounted(() => (frame = requestAnimationFrame(drawNext)));
  onBeforeUnmount(() => cancelAnimationFrame(frame));
  return drawn;
}
