import { onScopeDispose, ref } from 'vue';

export interface Ticker {
  /** Does nothing while it runs, or once the screen has closed. */
  start: () => void;
  stop: () => void;
}

/** Repeats some work as long as the screen is open. */
export function useTicker(work: () => unknown, periodMs: number): Ticker {
  let timer: ReturnType<typeof setInterval> | undefined;
  let isClosed = false;
  function stop(): void {
    clearInterval(timer);
    timer = undefined;
  }
  onScopeDispose(() => {
    isClosed = true;
    stop();
  });
  function start(): void {
    if (!isClosed) timer ??= setInterval(work, periodMs);
  }
  return { start, stop };
}

/** What reads it is worked out anew twice a minute, as long as the screen is open: shops open and close meanwhile. */
export function useHalfMinutes(): () => void {
  const passed = ref(0);
  useTicker(() => passed.value++, 30_000).start();
  return () => void passed.value;
}
