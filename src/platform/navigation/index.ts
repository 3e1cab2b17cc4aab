export type { RouteName } from './routeNames';
export { isAdminRoute, isHideMenuRoute, isPrivateAdminRoute, productionForbiddenRoutes } from './routeKinds';
export { getScreenId, ScreenId } from './screenIds';
export {
  currentRoute,
  goBack,
  goTo,
  hasPage,
  isBehind,
  nameOf,
  replaceWith,
  routeExtras,
  startNavigation,
} from './navigate';
export type { Destination, RouteExtras, RouteParams } from './navigate';
