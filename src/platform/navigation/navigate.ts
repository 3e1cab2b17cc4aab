import { shallowRef } from 'vue';
import type { RouteLocationNormalizedLoaded, Router, RouterHistory } from 'vue-router';
import type { RouteName } from './routeNames';

/** An address of this site, which begins with "/" and may carry a query, or a page's name: a wrong one doesn't compile. */
type Destination<To extends string> = string extends To ? To : RouteName | `/${string}`;
export type RouteParams = Record<string, string | number | undefined>;
/** Values for the next screen that stand in no address. They live in memory, so a reload loses them. */
export type RouteExtras = Record<string, unknown>;

let router: Router | undefined;
let announced: { name: unknown; extras: RouteExtras } | undefined;
const extras = shallowRef<RouteExtras>({});

/** The router hands itself over as soon as it is built: components and store import this module, never the router. */
export function startNavigation(built: Router): void {
  router = built;
  built.afterEach((to, _from, failure) => {
    if (failure) return;
    shownAt = historyPosition();
    extras.value = announced && announced.name === to.name ? announced.extras : {};
    announced = undefined;
  });
}

/** Path parameters that are left out are taken from the current address where the target has them too. */
export const goTo = <To extends string>(
  to: Destination<To>,
  params?: RouteParams,
  extras?: RouteExtras,
): Promise<void> => navigate('push', to, params, extras);

/** As `goTo`, but the current page leaves the history. */
export const replaceWith = <To extends string>(
  to: Destination<To>,
  params?: RouteParams,
  extras?: RouteExtras,
): Promise<void> => navigate('replace', to, params, extras);

export const goBack = (): void => startedRouter().back();

/** Whether `goBack` leads to this address. */
export const isBehind = (address: string): boolean => startedRouter().options.history.state['back'] === address;

/** Where the shown page stands in the browser's history. */
let shownAt = 0;
const historyPosition = (): number => (history.state as { position?: number } | null)?.position ?? 0;

let followSteps: (() => void) | undefined;
/** Hears when the browser comes to another entry of the page that is shown. */
export const onStep = (follow: () => void): void => void (followSteps = follow);

/**
 * The router would open the page anew, at its top. Others listen beside it, such as the back office's controls: they hear
 * nothing of steps, and each is followed once.
 */
export function withSteps(pages: RouterHistory): RouterHistory {
  const listen = pages.listen.bind(pages);
  let first: unknown;
  pages.listen = (callback) => {
    first ??= callback;
    return listen((to, from, info) => {
      // Pressed again while the page asks whether it may be left, "back" is two steps away from it, and not one.
      if (!followSteps || to !== from || info.delta)
        callback(to, from, { ...info, delta: historyPosition() - shownAt });
      else if (callback === first) followSteps();
    });
  };
  return pages;
}

/** What `goTo` gave beside the address for the current page. */
export const routeExtras = <T extends RouteExtras = RouteExtras>(): Partial<T> => extras.value as Partial<T>;

export const currentRoute = (): RouteLocationNormalizedLoaded => startedRouter().currentRoute.value;

/**
 * The name that screens, guards and styles know. Where two routes share one, the router knows the second by an inner
 * name: it would drop the first.
 */
export const nameOf = (route: Pick<RouteLocationNormalizedLoaded, 'name' | 'meta'>): RouteName | '' =>
  (route.meta.name ?? route.name ?? '') as RouteName | '';

/** Whether one of these pages is open; "" stands for those without a name. */
export const isOn = (...names: (RouteName | '')[]): boolean => names.includes(nameOf(currentRoute()));

/** Whether the brand's shop has this page: what leads nowhere is better not offered. */
export const hasPage = (name: RouteName): boolean =>
  startedRouter()
    .getRoutes()
    .some((route) => route.name === name);

async function navigate(how: 'push' | 'replace', to: string, params: RouteParams = {}, given: RouteExtras = {}) {
  const target = to.startsWith('/') ? to : { name: to, params: textsOf(params) };
  announced = { name: startedRouter().resolve(target).name, extras: given };
  await startedRouter()[how](target);
}

const textsOf = (params: RouteParams): Record<string, string> =>
  Object.fromEntries(
    Object.entries(params).flatMap(([key, value]) => (value === undefined ? [] : [[key, String(value)]])),
  );

function startedRouter(): Router {
  if (!router) throw new Error('The router is not built yet.');
  return router;
}
