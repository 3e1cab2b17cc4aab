import { registerGeneration } from '@/domain/pricing/registry';
import { mapToOrderLinesG4 } from './orderLineMapper';

/** For callers outside: no brand of ours has this generation of order lines. */
export const useGeneration4 = (): void => registerGeneration(4, { mapToOrderLines: mapToOrderLinesG4 });
