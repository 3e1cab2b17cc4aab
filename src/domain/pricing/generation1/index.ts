import { registerGeneration } from '@/domain/pricing/registry';
import { mapToOrderLinesG1 } from './orderLineMapper';

export const useGeneration1 = (): void => registerGeneration(1, { mapToOrderLines: mapToOrderLinesG1 });
