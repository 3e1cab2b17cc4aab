/*
 * Registers the mapper and totals of generation 1, on call, not on import.
 */
import { registerGeneration } from '@/domain/pricing/registry';
import { mapToOrderLinesG1 } from './orderLineMapper';
import { totalsOfG1 } from './totals';

export const useGeneration1 = (): void =>
  registerGeneration(1, { mapToOrderLines: mapToOrderLinesG1, totalsOf: totalsOfG1 });
