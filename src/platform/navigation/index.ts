export type { RouteName } from './routeNames';
export { getScreenId, isAdminRoute, isHideMenuRoute, isPrivateAdminRoute } from './routeKinds';
export {
  currentRoute,
  goBack,
  goTo,
  hasPage,
  isBehind,
  isOn,
  nameOf,
  replaceWith,
  routeExtras,
  startNavigation,
  withSteps,
} from './navigate';
export type { RouteExtras, RouteParams } from './navigate';
