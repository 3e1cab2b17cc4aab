const preparations: (() => void)[] = [];
/** For pages that stand open for long: a deployment replaces the files that weren't needed yet. */
export const prepareAll = (): void => preparations.forEach((prepare) => prepare());

/**
 * Actions whose code loads with their first use, so that a phone shop does not carry the back office.
 * `onDemand(() => import('./file'))('name')` is the action `name` of that file.
 */
export function onDemand<Actions extends object>(load: () => Promise<Actions>) {
  // Code that can't be fetched is a lost connection like any other, of which the action's screen tells.
  const actions = () =>
    load().catch((cause: unknown) => {
      throw new Error('Network Error', { cause });
    });
  const action = <Name extends keyof Actions>(name: Name): Actions[Name] =>
    (async (...args: unknown[]) =>
      ((await actions())[name] as (...args: unknown[]) => unknown)(...args)) as Actions[Name];
  /** Loads the code ahead of its use. */
  const prepare = (): void => void load().catch(() => undefined);
  preparations.push(prepare);
  return Object.assign(action, { prepare });
}
