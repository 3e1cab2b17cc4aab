import type { RouteLocationNormalizedLoaded } from 'vue-router';

declare module 'vue-router' {
  /** What is true of a page, in its row of the route table. Pages within a page have it, too, unless they differ. */
  interface RouteMeta {
    /** The name that screens know, where another route has it too. */
    name?: string;
    /** The id under which the style sheets know a kind of screen, whatever its template. */
    screenId?: string;
    /** The template shows neither its menu nor its toolbar. */
    hidesMenu?: boolean;
    /** For tests and developers only. Some show a customer's one-time codes. */
    closedInProduction?: boolean;
    /** In the back office: for those who have not signed in, and for nobody else. */
    isSignIn?: boolean;
  }
}

type Page = Pick<RouteLocationNormalizedLoaded, 'matched' | 'meta'>;

/** The back office is what lies under /admin. */
export const isAdminRoute = ({ matched }: Page): boolean => /^\/admin(\/|$)/.test(matched[0]?.path ?? '');
/** Those that need a signed-in admin: whatever the back office has, but its sign-in pages. */
export const isPrivateAdminRoute = (page: Page): boolean => isAdminRoute(page) && !page.meta.isSignIn;

export const isHideMenuRoute = ({ meta }: Page): boolean => meta.hidesMenu ?? false;
/** The empty text for a page without an id, as all of the back office are. */
export const getScreenId = ({ meta }: Page): string => meta.screenId ?? '';
