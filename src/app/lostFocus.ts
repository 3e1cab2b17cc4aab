/**
 * A button often goes with what it has done: the next step comes, a line leaves the basket. Whoever uses the keyboard, or
 * listens to the page, then goes on where the new part begins, and not at the top of the page.
 */
export function followLostFocus(page: HTMLElement): () => void {
  let last: EventTarget | null = null;
  // Screens that know better have time to place the focus themselves.
  let waiting: ReturnType<typeof setTimeout> | undefined;
  const remember = ({ target }: Event) => void (last = target);

  function takeUp(): void {
    waiting = undefined;
    if (document.activeElement !== document.body || !(last instanceof Element) || last.isConnected) return;
    const dialog = [...page.querySelectorAll<HTMLElement>('[role=dialog]')].at(-1);
    const start = dialog ?? page.querySelector<HTMLElement>('main h1') ?? page.querySelector<HTMLElement>('main');
    if (!start) return;
    start.tabIndex = -1;
    start.focus({ preventScroll: true });
  }
  const observer = new MutationObserver(() => {
    if (last instanceof Element && !last.isConnected) waiting ??= setTimeout(takeUp, 50);
  });
  observer.observe(page, { childList: true, subtree: true });
  page.addEventListener('focusin', remember);
  return () => {
    clearTimeout(waiting);
    observer.disconnect();
    page.removeEventListener('focusin', remember);
  };
}
