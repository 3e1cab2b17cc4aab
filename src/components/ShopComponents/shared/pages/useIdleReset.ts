import { onMounted, onScopeDispose, readonly, ref, watch } from 'vue';
import type { Ref } from 'vue';
import { appClock } from '@/domain/time/appClock';

export interface IdleReset {
  /** With its fraction, while the countdown runs: as long as it has a value, ask whether anybody is there. */
  secondsLeft: Readonly<Ref<number | undefined>>;
  /** Somebody is there: ends the countdown, and the idle time begins anew. */
  restart: () => void;
  /** Nothing will happen until the next movement, or `restart`. */
  stop: () => void;
}

export interface IdleResetOptions {
  /** Only movements of the pointer and scrolling inside it count. The question whether anybody is there belongs inside. */
  element: Readonly<Ref<HTMLElement | null>>;
  idleMs: number | (() => number);
  /** None unless given. */
  countdownSeconds?: number | (() => number);
  /** Once for each time that the customer is gone. */
  onGone: () => unknown;
  /** Movements count only once `restart` has been called. Otherwise they do from the start. */
  waits?: boolean;
  /** The device's own clock unless given: the application's may stand still for a test. */
  now?: () => number;
}

const stepMs = 100;
const valueOf = (given: number | (() => number)): number => (typeof given === 'function' ? given() : given);

/** Makes the page ready for the next customer when one has left without a word. */
export function useIdleReset({
  element,
  idleMs,
  countdownSeconds = 0,
  onGone,
  waits = false,
  now = () => appClock.realNowTimestamp(),
}: IdleResetOptions): IdleReset {
  const secondsLeft = ref<number>();
  const isWatching = ref(!waits);
  let idle: ReturnType<typeof setTimeout> | undefined;
  let idleSince = 0;
  let countdown: ReturnType<typeof setInterval> | undefined;

  function stop(): void {
    clearTimeout(idle);
    clearInterval(countdown);
    secondsLeft.value = undefined;
  }
  function restart(): void {
    stop();
    isWatching.value = true;
    idleSince = Date.now();
    wait();
  }
  /** What the customer does now may have been given more time since. */
  function wait(): void {
    const left = idleSince + valueOf(idleMs) - Date.now();
    if (left > 0) idle = setTimeout(wait, left);
    else countDown();
  }
  function countDown(): void {
    const end = now() + valueOf(countdownSeconds) * 1000;
    const step = () => {
      const left = end - now();
      if (left > 0) return void (secondsLeft.value = left / 1000);
      stop();
      onGone();
    };
    countdown = setInterval(step, stepMs);
    step();
  }

  function notice(event: Event): void {
    restart();
    // On a screen that is touched, nothing inside has any use for the pointer's way.
    if (event.type === 'mousemove') event.stopPropagation();
  }
  watch(
    () => isWatching.value && element.value,
    (watched, _before, onCleanup) => {
      if (!watched) return;
      const kinds = ['mousemove', 'scroll'];
      kinds.forEach((kind) => watched.addEventListener(kind, notice, true));
      onCleanup(() => kinds.forEach((kind) => watched.removeEventListener(kind, notice, true)));
    },
    { immediate: true, flush: 'sync' },
  );
  onMounted(() => waits || restart());
  onScopeDispose(stop);

  return { secondsLeft: readonly(secondsLeft), restart, stop };
}
