import { ref } from 'vue';
import type { Ref } from 'vue';

export interface InSight {
  /** So many rows are drawn, from the top. */
  readonly drawn: Readonly<Ref<number>>;
  /** For the event "scroll" of what scrolls. */
  drawMore: (event: Event) => void;
  /** Draws at least up to this row. */
  drawTo: (index: number) => void;
  /** Another list: from the top again. */
  reset: () => void;
}

/**
 * Of thousands of rows only what has been in sight is drawn, and a little more; the rest is room to scroll. `firstRows`
 * must fill the list; each of them costs time when it opens.
 */
export function useInSight(rowHeight: number, firstRows = 60): InSight {
  const rowsAhead = Math.round(firstRows * 0.7);
  const drawn = ref(firstRows);
  const drawTo = (index: number) => void (drawn.value = Math.max(drawn.value, index + rowsAhead));
  return {
    drawn,
    drawTo,
    drawMore(event) {
      const { scrollTop, clientHeight } = event.currentTarget as HTMLElement;
      drawTo(Math.ceil((scrollTop + clientHeight) / rowHeight));
    },
    reset: () => void (drawn.value = firstRows),
  };
}
