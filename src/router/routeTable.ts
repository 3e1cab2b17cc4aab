import type { RouteRecordRaw } from 'vue-router';

export type PageRow<Name extends string> = RouteRecordRaw & { name?: Name; children?: PageRow<Name>[] };

/** The rows as they are, and their names as a type: so the compiler checks every `goTo`. */
export const routeTable = <Name extends string>(rows: PageRow<Name>[]): PageRow<Name>[] => rows;
