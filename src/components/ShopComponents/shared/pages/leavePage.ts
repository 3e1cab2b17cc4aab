import { delay } from '@/domain/values/values';

/**
 * Completes when this page is left, since a browser may bring it back as it was, or when the other page takes too long
 * and the customer may press again.
 */
export const pageIsLeft = (): Promise<unknown> =>
  Promise.race([new Promise((leave) => window.addEventListener('pagehide', leave, { once: true })), delay(15_000)]);

/** Goes to another site's page, which takes this one's place in the history. */
export async function leavePage(address: string): Promise<void> {
  const isLeft = pageIsLeft();
  window.location.replace(address);
  await isLeft;
}
