import { onMounted, onScopeDispose, readonly, ref } from 'vue';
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

/** Makes the page ready for the next customer when one has left without a word: no movement, no scrolling, anywhere. */
export function useIdleReset({
  idleMs,
  countdownSeconds = 0,
  onGone,
  waits = false,
  now = () => appClock.realNowTimestamp(),
}: IdleResetOptions): IdleReset {
  const secondsLeft = ref<number>();
  let isWatching = !waits;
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
    isWatching = true;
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

  const notice = () => isWatching && restart();
  const kinds = ['mousemove', 'scroll'];
  onMounted(() => {
    kinds.forEach((kind) => document.addEventListener(kind, notice, true));
    if (!waits) restart();
  });
  onScopeDispose(() => {
    kinds.forEach((kind) => document.removeEventListener(kind, notice, true));
    stop();
  });

  return { secondsLeft: readonly(secondsLeft), restart, stop };
}
