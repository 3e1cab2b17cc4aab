/*
 * Derives the union of page names from the route tables' types alone, so these imports load
 * nothing at run time.
 */
import type { PageRow } from '@/router/routeTable';
import type { adminRoutes } from '@/router/routes/admin';
import type { defaultGlobalTemplateRoutes } from '@/router/routes/defaultGlobalTemplate';
import type { gt2Routes } from '@/router/routes/gt2';
import type { gt3Routes } from '@/router/routes/gt3';
import type { gtDemoRoutes } from '@/router/routes/gtDemo';

/**
 * Distributes over a union of tables; whatever is no array of rows adds no name.
 */
type NamesOf<Table> = Table extends PageRow<infer Name>[] ? Name : never;

/** The names of all pages, as the route tables give them. */
export type RouteName = NamesOf<
  typeof adminRoutes | typeof defaultGlobalTemplateRoutes | typeof gt2Routes | typeof gt3Routes | typeof gtDemoRoutes
>;
