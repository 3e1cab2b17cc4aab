import type { mapToOrderLinesG1 } from '@/domain/pricing/generation1/orderLineMapper';
import type { totalsOfG1 } from '@/domain/pricing/generation1/totals';
import type { mapToOrderLinesG4 } from '@/domain/pricing/generation4/orderLineMapper';
import type { mapToOrderLinesG5 } from '@/domain/pricing/generation5/orderLineMapper';

/** How each generation makes its order lines, and what the first's cost: later ones carry their totals. */
export interface GenerationTable {
  1: { mapToOrderLines: typeof mapToOrderLinesG1; totalsOf: typeof totalsOfG1 };
  4: { mapToOrderLines: typeof mapToOrderLinesG4 };
  5: { mapToOrderLines: typeof mapToOrderLinesG5 };
}

const registered: Partial<GenerationTable> = {};

/**
 * Hands over the code of a generation, before the first order line is mapped. Each tenant's start-up registers the one
 * it needs, so that a phone loads no other; the server registers those of all tenants.
 */
export const registerGeneration = <Generation extends keyof GenerationTable>(
  generation: Generation,
  parts: GenerationTable[Generation],
): void => {
  registered[generation] = parts;
};

export const registeredGeneration = <Generation extends keyof GenerationTable>(
  generation: Generation,
): GenerationTable[Generation] => {
  const parts = registered[generation];
  if (!parts) throw new Error(`Order lines of generation ${generation} are not registered.`);
  return parts;
};
