/*
 * Records one monitored transaction made of nested spans around plain counting loops, timed on the
 * console as well.
 */
import type { apm } from '@/domain/telemetry/apm';

function busyLoop(): number {
  let sum = 0;
  for (let number = 0; number < 100_000; number++) sum += number;
  return sum;
}

/** A transaction with spans inside one another, to see how the monitoring shows them. */
export function runCustomApmTransaction(agent: Pick<typeof apm, 'startTransaction'>): number {
  const label = 'Custom transaction';
  console.time(label);
  const transaction = agent.startTransaction(label, 'user-interaction');
  function inSpan<T>(name: string, work: () => T): T {
    const span = transaction.startSpan(name);
    const result = work();
    // `startSpan` may give nothing; the work runs all the same.
    span?.end();
    return result;
  }

  const sum = inSpan('getProductCatalog', () => {
    // The loops inside run before the surrounding span ends, so its duration includes theirs.
    const first = busyLoop();
    inSpan('applyVouchers', busyLoop);
    inSpan('enrichProductCatalog', () => {
      busyLoop();
      inSpan('applyPriceRules', busyLoop);
    });
    return first;
  });
  transaction.end();
  console.timeEnd(label);
  return sum;
}
