/** What is to be done about a request that got lost on the way. The hosting page asks it too, before anything else is here. */
import { isSiteReachable, untilOnline } from './siteConnection';

/** After these, in ms, the same is asked for once more: mostly nobody notices that something was lost. */
const pauses = [200, 1000];
/** What never comes though the site answers is kept back by something else, such as a blocker. */
const triesOfReachable = 6;

/** Waits until something that was lost so many times may be asked for again. False: whoever needs it must be told. */
export async function mayAskAgain(lost: number): Promise<boolean> {
  const pause = pauses[lost - 1];
  if (pause) {
    await untilOnline(pause);
    return true;
  }
  // While the page itself is on its way, nobody can do anything but wait: it tries on.
  const notice = document.querySelector('.page-loading');
  if (!notice) return false;
  notice.textContent = 'Forbindelsen er dårlig. Siden åbner af sig selv, så snart den er hentet.';
  await untilOnline();
  return lost < triesOfReachable || !(await isSiteReachable());
}
