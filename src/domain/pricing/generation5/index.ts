/*
 * Makes mapToOrderLinesG5 the mapper of generation 5 once useGeneration5 is called.
 */
import { registerGeneration } from '@/domain/pricing/registry';
import { mapToOrderLinesG5 } from './orderLineMapper';

export const useGeneration5 = (): void => registerGeneration(5, { mapToOrderLines: mapToOrderLinesG5 });
