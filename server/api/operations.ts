/** What developers and operators set going: tasks, tests, the server's clock. */
import type { FastifyInstance } from 'fastify';
import { appClock } from '@/domain/time/appClock';
import { tenantIds } from '@/config/tenants/tenantIds';
import { staffOf } from '../caller';
import type { Context } from '../context';
import { writeExport } from '../orders/exports';
import type { Orders } from '../orders/orders';
import { Refusal } from '../refusal';
import { diceFor, guestOf } from '../seed/orders';
import type { Dish } from '../seed/dish';

/** The pages of the menu that each test takes its dishes from. */
const tests: Record<string, RegExp> = {
  bigTest: /./,
  testForMenus: /menu/i,
  testForBurgers: /burger/i,
  testForSalats: /salat|grønt/i,
  testForDrinks: /drik|vin/i,
  testForFries: /tilbehør|fritter/i,
  testForDeserts: /dessert|kage|sød/i,
};

/**
 * Registers the routes for tasks, test orders and the clock. The tasks are kept in one table, used
 * by the task routes and by the clock route alike. How far the clock is moved is held in ahead, in
 * memory only, so a restart brings the real time back.
 */
export function serveOperations(
  api: FastifyInstance,
  { storage, settings }: Context,
  { domain }: Orders,
  refreshStock: () => void,
): void {
  const tasks: Record<string, () => void> = {
    frequently: refreshStock,
    hourly: refreshStock,
    // The stock is refreshed first, and then the export of the day is written for each tenant, not
    // only for the one that asks.
    daily: () => {
      refreshStock();
      for (const tenantId of tenantIds) writeExport(storage, tenantId, 'ofDay');
    },
  };
  api.get('/scheduled-tasks', (request) => {
    staffOf(request);
    tasks['daily']!(); // does what the others do, and more
    return {};
  });
  api.get<{ Params: { kind: string } }>('/scheduled-tasks/:kind', (request) => {
    staffOf(request);
    const { kind } = request.params;
    // Only the table's own keys count. Without hasOwn a kind such as 'toString' would be found on
    // the prototype and called as a task.
    if (!Object.hasOwn(tasks, kind)) throw new Refusal(404, 'NotFound', 'No such task');
    tasks[kind]!();
    return {};
  });

  /** Orders each dish as a guest would, and tells what it costs or why it cannot be had. */
  function test(tenantId: number, pages: RegExp) {
    const categories = storage.records('categories', tenantId).all();
    // The elements are searched as JSON text, however deep a dish stands in them. The quotes
    // around the id below matter: without them '20' would also be found inside '201'.
    const elements = JSON.stringify(categories.filter(({ name }) => pages.test(name)).map((one) => one.elements));
    const products = storage.records('products', tenantId).all() as Dish[];
    const guest = guestOf(products);
    const dishes = products.filter(({ id, isActive }) => isActive && elements.includes(`"${id}"`));
    const request = dishes.flatMap(({ id, name }) => {
      // A dish that cannot be ordered throws here. The error is kept as its result, so the other
      // dishes are still tested.
      try {
        return { name, selection: guest(Number(id.slice(-12)), 1, diceFor(id)) };
      } catch (error) {
        return { name, error: String(error) };
      }
    });
    const response = request.map(({ name, selection, error }) => {
      if (!selection) return { name, error };
      const order = { productSelections: [selection], orderOptions: {}, orderTags: [], redeemedVouchers: null };
      // Prices are counted in cents and told in whole units: 8950 becomes 89.5.
      return { name, totalPrice: domain.price(tenantId, undefined, order).totalAmountCents / 100 };
    });
    // Both lists have the same order and length. A dish that failed has no selection in request,
    // and its error stands at the same place in response.
    return { request: request.map(({ selection }) => selection), response };
  }

  api.post<{ Body: { type?: string; typeOfTest?: string } }>('/operations', (request) => {
    const { tenantId } = staffOf(request);
    const { type, typeOfTest = '' } = request.body;
    if (type === 'synchronizeShops') {
      const shops = storage.records('shops', tenantId);
      // Touches only the time stamp of each shop of the tenant.
      for (const { id } of shops.all()) shops.patch(id, { updatedAtFromApi: new Date().toISOString() });
      return {};
    }
    if (!Object.hasOwn(tests, typeOfTest)) throw new Refusal(400, 'InvalidDataError', 'No such operation');
    return test(tenantId, tests[typeOfTest]!);
  });

  // The shops' rules follow this clock: a day ahead, and today's orders are refused.
  let ahead = 0;
  // While the clock is moved, each request sets it anew from the real time, so it keeps its
  // distance as time goes on. At 0 the clock is left alone.
  api.addHook('onRequest', async () => {
    if (ahead) appClock.setDate(Date.now() + ahead);
  });
  const serverTime = () => ({ setting: 'serverTime', value: Date.now() + ahead });
  // Goes by the first letter only, so any environment that begins with p is treated as production.
  const isProduction = () => settings.environment.startsWith('p');
  type Setting = { Params: { name: string }; Body: { value?: unknown }; Querystring: Record<string, string> };

  api.get('/settings', (request) => {
    staffOf(request);
    return [serverTime()];
  });
  api.get<Setting>('/settings/:name', (request) => {
    staffOf(request);
    if (request.params.name !== 'serverTime') throw new Refusal(404, 'NotFound', 'No such setting');
    return serverTime();
  });
  api.patch<Setting>('/settings/:name', (request) => {
    staffOf(request);
    const { value } = request.body;
    if (request.params.name !== 'serverTime') throw new Refusal(404, 'NotFound', 'No such setting');
    if (isProduction()) throw new Refusal(403, 'NotInProduction', 'The clock of production is not moved');
    // Null sets the clock back. Number.isFinite converts nothing, so a time sent as text is
    // refused as well.
    if (value !== null && !Number.isFinite(value)) throw new Refusal(400, 'InvalidDataError', 'This is no time');
    // Nobody waits for the last seconds: a clock set to now runs as it should.
    const difference = value === null ? 0 : Number(value) - Date.now();
    // A time 3 seconds from now gives 0, and one a day from now gives about 86,400,000
    // milliseconds.
    ahead = Math.abs(difference) < 5000 ? 0 : difference;
    // Needed for the way back, since the hook does not touch the clock when ahead is 0. The hook
    // has already run for this request, so a new distance is set on the clock by the next one.
    appClock.resetDate();
    // Any value that is not empty sets the tasks off. Daily goes first because it includes the
    // hourly work, so asking for both runs them once.
    if (request.query['dailyTasks']) tasks['daily']!();
    else if (request.query['hourlyTasks']) tasks['hourly']!();
    return serverTime();
  });
}
