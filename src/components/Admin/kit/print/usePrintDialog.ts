import { onBeforeUnmount } from 'vue';

/**
 * Opens the browser's print dialog once all is ready. What could not be loaded is not printed, and the dialog never opens
 * over the page to which somebody went on meanwhile.
 */
export function usePrintDialog(): (ready: Promise<unknown>) => void {
  let isLeft = false;
  onBeforeUnmount(() => (isLeft = true));
  return (ready) =>
    void ready.then(
      () => isLeft || window.print(),
      () => undefined,
    );
}
