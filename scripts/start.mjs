/** Installs and builds what is missing or out of date, then serves site, API and pictures on one port. */
import { prepare } from './prepare.mjs';
import buildSite from './site.mjs';

prepare();
buildSite();

const { register } = await import('tsx/esm/api');
register();
await import('../server/main.ts');
