/** Times the heavy functions against JSON round trips of the same catalog, so that every machine has the same limits. */
import { readdirSync } from 'node:fs';
import { createServer } from 'vite';
import { createBenchData } from './catalog';
import type { CreateMeasures } from './measure';

const REPETITIONS = 15;

/** Milliseconds of the middle run, after a few that warm up. */
const time = (run: () => unknown): number => {
  const times = Array.from({ length: REPETITIONS + 5 }, () => {
    const start = performance.now();
    run();
    return performance.now() - start;
  });
  return times.slice(5).sort((one, other) => one - other)[Math.floor(REPETITIONS / 2)]!;
};

const data = createBenchData();
const text = JSON.stringify(data.catalog);
const roundTrip = () => JSON.parse(JSON.stringify(data.catalog)) as unknown;
console.log(`catalog of ${(text.length / 1e6).toFixed(1)} MB, one round trip takes ${time(roundTrip).toFixed(1)} ms`);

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
    // Beside each measure, since a busy machine slows down both.
    const yardstick = time(roundTrip);
    const ms = time(run);
    const ratio = ms / yardstick;
    if (ratio > limit) tooSlow += 1;
    console.log(
      `${ratio > limit ? 'TOO SLOW' : 'ok      '} ${name}: ${ms.toFixed(1)} ms = ${ratio.toFixed(2)} round trips (${limit} allowed)`,
    );
  }
}
await site.close();
process.exitCode = tooSlow ? 1 : 0;
