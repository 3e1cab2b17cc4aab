/*
 * Drives the idle reset with fake time on a small mounted page, counting how often `onGone` is
 * called. The page is idle for 60 seconds before any countdown starts.
 */
import { enableAutoUnmount, mount } from '@vue/test-utils';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { defineComponent, h } from 'vue';
import { useIdleReset } from './useIdleReset';
import type { IdleReset, IdleResetOptions } from './useIdleReset';

enableAutoUnmount(afterEach);
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/**
 * Attached to the document, so that events bubbling up from the button can also reach listeners
 * outside the page.
 */
function open(options: Partial<IdleResetOptions> = {}) {
  const onGone = vi.fn();
  let reset!: IdleReset;
  const page = mount(
    defineComponent(() => {
      reset = useIdleReset({ idleMs: 60_000, onGone, ...options });
      return () => h('main', h('button'));
    }),
    { attachTo: document.body },
  );
  return { onGone, reset, page, move: () => page.get('button').trigger('mousemove') };
}

it('counts down when nobody moves, and ends once', () => {
  const { onGone, reset } = open({ countdownSeconds: 10 });
  vi.advanceTimersByTime(59_999);
  expect(reset.secondsLeft.value).toBeUndefined();
  // Now at 63,000 ms: 3 of the 10 countdown seconds are gone, so 7 remain.
  vi.advanceTimersByTime(3001);
  expect(Math.ceil(reset.secondsLeft.value!)).toBe(7);
  vi.advanceTimersByTime(600_000);
  expect([onGone.mock.calls.length, reset.secondsLeft.value]).toEqual([1, undefined]);
});

it('begins anew with every movement, also during the countdown and after the end', async () => {
  const { onGone, reset, move, page } = open({ countdownSeconds: 10 });
  // Five seconds into the countdown, which the movement must cancel.
  vi.advanceTimersByTime(65_000);
  await move();
  expect(reset.secondsLeft.value).toBeUndefined();
  await page.get('button').trigger('click');
  vi.advanceTimersByTime(70_000);
  expect(onGone).toHaveBeenCalledTimes(1);
  await move();
  vi.advanceTimersByTime(70_000);
  expect(onGone).toHaveBeenCalledTimes(2);
  // Starts another round, so that unmounting has a running timer to cancel.
  await move();
  page.unmount();
  vi.advanceTimersByTime(70_000);
  expect(onGone).toHaveBeenCalledTimes(2);
});

it('may wait for the first dish', async () => {
  // With `waits`, movement alone starts nothing; the first `restart` does. Without a countdown the
  // end comes right at 60 seconds.
  const { onGone, reset, move } = open({ waits: true });
  await move();
  vi.advanceTimersByTime(60_000);
  expect(onGone).not.toHaveBeenCalled();
  reset.restart();
  vi.advanceTimersByTime(60_000);
  expect(onGone).toHaveBeenCalledOnce();
});
