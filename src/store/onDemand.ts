import { untilOnline } from '@/services/siteConnection';
import { isLostOnTheWay } from '@/services/untilThere';

type Load<Part> = () => Promise<Part>;

const parts: Load<unknown>[] = [];
let isAhead = false;
const askAgainAfterMs = 10_000;

/** Of a part that nobody waits for yet: what gets lost is asked for until it is here. */
export function fetchPart(load: Load<unknown>): void {
  load().catch(async (failure: unknown) => {
    if (!isLostOnTheWay(failure)) return;
    await untilOnline(askAgainAfterMs);
    fetchPart(load);
  });
}

/**
 * A part that comes with its first use. Pages that stand open for long fetch it ahead: a deployment replaces the files that
 * weren't needed yet.
 */
export function onDemandOrAhead<Part>(load: Load<Part>): Load<Part> {
  if (isAhead) fetchPart(load);
  else parts.push(load);
  return load;
}

export function fetchAhead(): void {
  isAhead = true;
  parts.splice(0).forEach(fetchPart);
}

/**
 * Actions whose code loads with their first use, so that a phone shop does not carry the back office.
 * `onDemand(() => import('./file'))('name')` is the action `name` of that file.
 */
export function onDemand<Actions extends object>(load: Load<Actions>) {
  // Code that can't be fetched is a lost connection like any other, of which the action's screen tells.
  const actions = () =>
    load().catch((cause: unknown) => {
      throw new Error('Network Error', { cause });
    });
  const action = <Name extends keyof Actions>(name: Name): Actions[Name] =>
    (async (...args: unknown[]) =>
      ((await actions())[name] as (...args: unknown[]) => unknown)(...args)) as Actions[Name];
  onDemandOrAhead(load);
  /** Loads the code ahead of its use. */
  const prepare = (): void => fetchPart(load);
  return Object.assign(action, { prepare });
}
