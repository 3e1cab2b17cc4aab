/** Whether the site would show its page if it were loaded now. */
export const isSiteReachable = (): Promise<boolean> =>
  fetch('/', { method: 'HEAD', cache: 'no-store', signal: AbortSignal.timeout(10_000) }).then(
    ({ ok }) => ok,
    () => false,
  );

/** A pause, or less where the device notices its connection again. */
export const untilOnline = (pause = 3000): Promise<unknown> =>
  new Promise((end) => {
    setTimeout(end, pause);
    addEventListener('online', end, { once: true });
  });

/** Without a connection the browser would show a page of its own in place of ours, and nobody may be there to leave it. */
export async function untilReachable(): Promise<void> {
  while (!(await isSiteReachable())) await untilOnline();
}
