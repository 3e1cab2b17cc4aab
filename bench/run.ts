/** Times the heavy functions against JSON round trips of the same catalog, so that every machine has the same limits. */
import { readdirSync } from 'node:fs';
import { createServer } from 'vite';
import { createBenchData } from './catalog';
import type { CreateMeasures } from './measure';

const REPETITIONS = 15;

const timeOnce = (run: () => unknown): number => {
  const start = performance.now();
  run();
  return performance.now() - start;
};

/**
 * Milliseconds of the middle run of each, after a few that warm up. They take turns, since a busy machine slows down
 * both.
 */
const time = (...runs: (() => unknown)[]): number[] => {
  const turns = Array.from({ length: REPETITIONS + 5 }, () => runs.map(timeOnce)).slice(5);
  return runs.map((_, index) => {
    const times = turns.map((turn) => turn[index]!).sort((one, other) => one - other);
    return times[Math.floor(REPETITIONS / 2)]!;
  });
};

const data = createBenchData();
// The brand whose catalog it is.
Object.assign(globalThis, { TENANT_ID: data.catalog.products[0]!.tenantId });
const text = JSON.stringify(data.catalog);
const roundTrip = () => JSON.parse(JSON.stringify(data.catalog)) as unknown;
console.log(
  `catalog of ${(text.length / 1e6).toFixed(1)} MB, one round trip takes ${time(roundTrip)[0]!.toFixed(1)} ms`,
);

// The client's modules ask for settings of the build, so they are loaded the way the site loads them.
const site = await createServer({
  appType: 'custom',
  logLevel: 'error',
  optimizeDeps: { noDiscovery: true },
  server: { middlewareMode: true, ws: false, watch: null },
});
let tooSlow = 0;
for (const file of readdirSync(new URL('measures/', import.meta.url)).sort()) {
  const { default: createMeasures } = (await site.ssrLoadModule(`/bench/measures/${file}`)) as {
    default: CreateMeasures;
  };
  for (const { name, limit, run } of createMeasures(data)) {
    const [yardstick = 0, ms = 0] = time(roundTrip, run);
    const ratio = ms / yardstick;
    if (ratio > limit) tooSlow += 1;
    console.log(
      `${ratio > limit ? 'TOO SLOW' : 'ok      '} ${name}: ${ms.toFixed(1)} ms = ${ratio.toFixed(2)} round trips (${limit} allowed)`,
    );
  }
}
await site.close();
process.exitCode = tooSlow ? 1 : 0;
