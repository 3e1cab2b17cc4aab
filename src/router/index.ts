import { createRouter, createWebHashHistory, createWebHistory } from 'vue-router';
import type { Router, RouteRecordNormalized, RouteRecordRaw, RouterHistory } from 'vue-router';
import { appconfig } from '@/config/appconfig';
import type { GlobalTemplateName } from '@/config/appconfig';
import { startNavigation, withSteps } from '@/platform/navigation';
import { untilThere } from '@/services/untilThere';
import { openBackOffice } from '@/store';
import { globalGuard } from './globalGuard';
import { markScreens } from './screens';

const tables: Record<GlobalTemplateName, () => Promise<RouteRecordRaw[]>> = {
  gt2: async () => (await import('./routes/gt2')).gt2Routes,
  gt3: async () => (await import('./routes/gt3')).gt3Routes,
  gtDemo: async () => (await import('./routes/gtDemo')).gtDemoRoutes,
  defaultGlobalTemplate: async () => (await import('./routes/defaultGlobalTemplate')).defaultGlobalTemplateRoutes,
};

/** What every template has beside its own pages. The back office's addresses are known only once its table is here. */
const commonRoutes: RouteRecordRaw[] = [
  {
    path: '/:address(.*)*',
    name: 'pageNotFound',
    meta: { hidesMenu: appconfig.globalTemplateName === 'gt2' },
    component: () => import('@/app/PageNotFound.vue'),
  },
];
if (import.meta.env.DEV) {
  const component = () => import('@/components/ui/ControlsPage.vue');
  commonRoutes.push({ path: '/dev/controls', name: 'controls', component });
}

/** The page's one router, with the routes of the template that the tenant shows on this channel. */
export async function buildRouter(history: RouterHistory = ownHistory()): Promise<Router> {
  const router = createRouter({
    history: withSteps(history),
    routes: [...(await tables[appconfig.globalTemplateName]()), ...commonRoutes],
    scrollBehavior: () => ({ left: 0, top: 0 }),
  });
  waitForScreens(router.getRoutes());
  addBackOffice(router);
  router.beforeEach(globalGuard);
  router.beforeEach((to) => to.meta.guard?.(to) ?? true);
  markScreens(router);
  startNavigation(router);
  return router;
}

/** Whoever goes to another page stays where they are until its script is here. */
function waitForScreens(routes: readonly RouteRecordNormalized[]): void {
  for (const route of routes) {
    async function wait(): Promise<void> {
      const screen = route.components?.['default'];
      if (typeof screen === 'function') await untilThere(screen as () => Promise<unknown>);
    }
    route.beforeEnter = [route.beforeEnter ?? [], wait].flat();
  }
}

/** The phone app's pages are files, so there the route stands in the fragment. */
const ownHistory = (): RouterHistory => (appconfig.mobile.isMobileApp() ? createWebHashHistory() : createWebHistory());

/** Customers never need the back office's table, so the first address under /admin brings it, and its part of the store. */
function addBackOffice(router: Router): void {
  const removePlaceholder = router.addRoute({ path: '/admin/:address(.*)*', name: 'backOffice', component: {} });
  const stopWaiting = router.beforeEach(async (to) => {
    if (to.name !== 'backOffice') return true;
    const [{ adminRoutes }] = await untilThere(() => Promise.all([import('./routes/admin'), openBackOffice()]));
    stopWaiting();
    removePlaceholder();
    const before = router.getRoutes();
    adminRoutes.forEach((route) => router.addRoute(route));
    waitForScreens(router.getRoutes().filter((route) => !before.includes(route)));
    return to.fullPath;
  });
}
