import { registerGeneration } from '@/domain/pricing/registry';
import { mapToOrderLinesG4 } from './orderLineMapper';

export const useGeneration4 = (): void => registerGeneration(4, { mapToOrderLines: mapToOrderLinesG4 });
