/**
 * A browser asks for a picture once, too, and its place stays empty until the page is loaded anew. On a kiosk that page
 * stands for weeks, and its buttons are pictures. So what got lost is fetched, and then shown.
 */
import { untilOnline } from '@/services/siteConnection';

const longestPause = 60_000;
/** If these fail once more, the site has no such picture. */
const answered = new WeakSet<HTMLImageElement>();

export function showLostPictures(): void {
  const follow = (event: Event): void => {
    const { target } = event;
    if (!(target instanceof HTMLImageElement) || !target.src || answered.delete(target)) return;
    // Screens put something else in the place of a missing picture. This one may only be late.
    event.stopImmediatePropagation();
    void showOnceHere(target);
  };
  addEventListener('error', follow, { capture: true });
}

async function showOnceHere(picture: HTMLImageElement): Promise<void> {
  const address = picture.getAttribute('src')!;
  const isWanted = () => picture.isConnected && picture.getAttribute('src') === address;
  for (let pause = 1000; isWanted() && !(await isAnswered(address)); pause = Math.min(2 * pause, longestPause)) {
    await untilOnline(pause);
  }
  if (!isWanted()) return;
  answered.add(picture);
  picture.src = address;
}

/** Whatever the answer is: pictures of other sites tell nothing of it. */
const isAnswered = (address: string): Promise<boolean> =>
  fetch(address, { mode: 'no-cors' })
    .then((answer) => answer.blob())
    .then(
      () => true,
      () => false,
    );
