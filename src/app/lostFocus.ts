/**
 * A button often goes with what it has done: the next step comes, a line leaves the basket. Whoever uses the keyboard, or
 * listens to the page, then goes on where the new part begins, and not at the top of the page.
 */
export function followLostFocus(page: HTMLElement): () => void {
  let last: EventTarget | null = null;
  /** What the page was when that had the focus: a button may stay beside the new part, out of use. */
  let heading: Element | null = null;
  // Screens that know better have time to place the focus themselves.
  let waiting: ReturnType<typeof setTimeout> | undefined;
  const findHeading = () => page.querySelector<HTMLElement>('main h1');
  const remember = ({ target }: Event) => void ([last, heading] = [target, findHeading()]);
  const isLost = () => [last, heading].some((part) => part instanceof Element && !part.isConnected);

  function takeUp(): void {
    waiting = undefined;
    if (document.activeElement !== document.body || !isLost()) return;
    const dialog = [...page.querySelectorAll<HTMLElement>('[role=dialog]')].at(-1);
    const start = dialog ?? findHeading() ?? page.querySelector<HTMLElement>('main');
    if (!start) return;
    start.tabIndex = -1;
    start.focus({ preventScroll: true });
  }
  const observer = new MutationObserver(() => {
    if (isLost()) waiting ??= setTimeout(takeUp, 50);
  });
  observer.observe(page, { childList: true, subtree: true });
  page.addEventListener('focusin', remember);
  return () => {
    clearTimeout(waiting);
    observer.disconnect();
    page.removeEventListener('focusin', remember);
  };
}
