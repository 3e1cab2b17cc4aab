/**
 * Actions whose code loads with their first use, so that a phone shop does not carry the back office.
 * `onDemand(() => import('./file'))('name')` is the action `name` of that file.
 */
export const onDemand =
  <Actions extends object>(load: () => Promise<Actions>) =>
  <Name extends keyof Actions>(name: Name): Actions[Name] =>
    (async (...args: unknown[]) => ((await load())[name] as (...args: unknown[]) => unknown)(...args)) as Actions[Name];
