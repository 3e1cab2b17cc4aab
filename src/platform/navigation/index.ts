export { routeNames, routeNames as ROUTE_NAMES } from './routeNames';
export type { RouteName } from './routeNames';
export {
  adminPrivateRoutes,
  adminPublicRoutes,
  isAdminRoute,
  isHideMenuRoute,
  productionForbiddenRoutes,
} from './routeKinds';
export { getScreenId, ScreenId } from './screenIds';
export { currentRoute, goBack, goTo, hasPage, nameOf, replaceWith, routeExtras, startNavigation } from './navigate';
export type { Destination, RouteExtras, RouteParams } from './navigate';
