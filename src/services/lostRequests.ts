/** What is to be done about a request that got lost on the way. The hosting page asks it too, before anything else is here. */
import { isSiteReachable, untilOnline } from './siteConnection';

/** After these, in ms, the same is asked for once more: mostly nobody notices that something was lost. */
const pauses = [200, 1000];
/** What never comes though the site answers is kept back by something else, such as a blocker. */
const triesOfReachable = 6;

/** Asks as often as it takes, within reason. Fails as the last try did: then whoever needs the answer must be told. */
export async function askAgain<Answer>(
  ask: () => Promise<Answer>,
  isLost: (failure: unknown) => boolean,
): Promise<Answer> {
  for (let tries = 1; ; tries += 1) {
    try {
      return await ask();
    } catch (failure) {
      if (!isLost(failure)) throw failure;
      const pause = pauses[tries - 1];
      // While the page itself is on its way, nobody can do anything but wait.
      const notice = document.querySelector('.page-loading');
      if (!pause && (!notice || tries >= triesOfReachable)) throw failure;
      if (!pause) {
        notice!.textContent = 'Forbindelsen er dårlig. Siden åbner af sig selv, så snart den er hentet.';
        // What was lost together with the whole site is kept back by nothing else.
        if (!(await isSiteReachable())) tries = pauses.length;
      }
      await untilOnline(pause);
    }
  }
}
