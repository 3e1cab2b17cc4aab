/*
 * Puts the whole server together: storage, settings and tokens form one context, the services for
 * orders, till, payments and memberships are built on it, and the routes get whichever of these
 * they need. Data is filled in before any route is registered. Everything under /api lives in a
 * Fastify scope of its own, where callers are recognised; the pages are registered on the app
 * itself. createServer opens no port, so tests can inject requests into its result, and listen
 * does the rest. The import of danishTime stands first because modules are evaluated in the order
 * of their imports.
 */
import './danishTime';
import type { FastifyInstance } from 'fastify';
import { serveCatalogs } from './api/catalogs';
import { serveCustomers } from './api/customers';
import { serveExports } from './api/exports';
import { serveImages, sendUpload } from './api/images';
import { serveIngredients } from './api/ingredients';
import { serveLocalization } from './api/localization';
import { serveLogs } from './api/logs';
import { serveMemberships } from './api/memberships';
import { serveOperations } from './api/operations';
import { serveOrderDesk } from './api/orderDesk';
import { serveOrders } from './api/orders';
import { serveOthers } from './api/others';
import { serveLocalizationProducts } from './api/localizationProducts';
import { servePaymentTests } from './api/paymentTests';
import { serveProductPages } from './api/productPages';
import { serveProducts } from './api/products';
import { serveRules } from './api/rules';
import { serveShopSignIn } from './api/shopSignIn';
import { serveShops } from './api/shops';
import { serveStartUp } from './api/startUp';
import { serveStatistics } from './api/statistics';
import { serveSupport } from './api/support';
import { serveSynchronisations } from './api/synchronisations';
import { recogniseCallers } from './caller';
import { compressAnswers } from './compression';
import type { Context } from './context';
import { allowOtherOrigins, newFastify } from './http';
import { createMemberships } from './memberships';
import { createOrders } from './orders/orders';
import { createPayments } from './orders/payments';
import { createTill } from './orders/till';
import { serveCardPage } from './pages/card';
import { serveDirectory } from './pages/directory';
import { serveGame } from './pages/game';
import { serveIdentityProvider } from './pages/identity';
import { serveKioskHost } from './pages/kioskHost';
import { serveLegalPages } from './pages/legal';
import { serveOpenings } from './pages/open';
import { servePaymentPage } from './pages/payment';
import { serveRetailGroup, serveRetailTokens } from './pages/retailGroup';
import { serveVideos } from './pages/video';
import { servePictures } from './pictures/route';
import { Refusal } from './refusal';
import { seed } from './seed';
import { defaultSettings } from './settings';
import type { Settings } from './settings';
import { serveSite } from './site';
import { fillStock } from './stock';
import type { Seed } from './stock';
import { openStorage } from './storage';
import { fillTill } from './tillStock';
import { createTokens } from './tokens';

/**
 * With no options at all, the server runs on the default settings and the full seed.
 */
export interface ServerOptions {
  /** Keeps the data; without one they last as long as the server. */
  file?: string;
  /** May be changed while the server runs. */
  settings?: Partial<Settings>;
  seed?: Seed;
}

export async function createServer(options: ServerOptions = {}): Promise<FastifyInstance> {
  const storage = openStorage(options.file ?? ':memory:');
  // The merged values are written into the caller's own object, which the context then shares:
  // that is how a later change reaches the routes. A copy would cut this link. The caller's values
  // win over the defaults, even one that is explicitly undefined.
  const settings = Object.assign(options.settings ?? {}, { ...defaultSettings, ...options.settings });
  const context: Context = { storage, settings, tokens: createTokens(storage) };
  const orders = createOrders(context);
  const till = createTill(context);
  const payments = createPayments(context, orders, till);
  const memberships = createMemberships(storage);
  // Kept as a function because serveOperations gets it too and can fill the stock again, with the
  // same seed.
  const refreshStock = () => fillStock(context, orders, options.seed ?? seed);
  // This must come before the routes: serveSynchronisations reads the products while it registers.
  // Without products it would store runs with no items, and later starts would skip those tenants
  // because they already have runs.
  refreshStock();
  fillTill(context, till);

  const app = newFastify();
  app.addHook('onClose', () => storage.close());
  allowOtherOrigins(app);
  // A scope takes over its parent's hooks when it is created, so a hook added to the app after the
  // register below would miss the /api routes.
  compressAnswers(app);
  // The hook and the checks of recogniseCallers stay inside this scope, so requests for the pages
  // further down do not pass through them.
  await app.register(
    async (api) => {
      recogniseCallers(api, context);
      serveStartUp(api, context);
      serveLocalization(api, context);
      serveLogs(api, context);
      serveShops(api, context);
      serveShopSignIn(api, context);
      serveRules(api, context, orders);
      serveProducts(api, context);
      serveIngredients(api, context);
      serveCatalogs(api, context);
      serveLocalizationProducts(api, context);
      serveProductPages(api, context, orders);
      serveImages(api, context);
      serveOrders(api, context, orders, payments);
      serveOrderDesk(api, context, orders);
      serveCustomers(api, context);
      serveMemberships(api, context, memberships);
      serveStatistics(api, context, orders);
      serveExports(api, context);
      serveSynchronisations(api, context);
      servePaymentTests(api, context, orders, payments, till);
      serveOperations(api, context, orders, refreshStock);
      serveSupport(api, context, till);
      serveOthers(api, context);
      serveRetailTokens(api, context);
      // Fastify prefers the more specific route whatever the order, so this only gets what no
      // other /api route takes. Such a request is refused here and does not fall through to the
      // routes outside the prefix.
      api.all('/*', () => {
        throw new Refusal(404, 'NotFound', 'No such address');
      });
    },
    { prefix: '/api' },
  );
  servePaymentPage(app, orders, payments);
  serveCardPage(app, memberships);
  serveIdentityProvider(app, context);
  serveDirectory(app, context);
  serveRetailGroup(app, context);
  serveGame(app);
  serveLegalPages(app);
  serveVideos(app);
  serveOpenings(app);
  serveKioskHost(app);
  // The pictures' route gets no storage of its own; uploads reach it through this function.
  servePictures(app, (request, reply) => sendUpload(storage, request, reply));
  serveSite(app);
  return app;
}

/** Answers requests from now on; the address says `localhost`, since the client takes any other host for production. */
export async function listen(app: FastifyInstance, port = 0): Promise<string> {
  const address = await app.listen({ host: 'localhost', port });
  return `http://localhost:${new URL(address).port}`;
}
