import { mapToOrderLinesG1 } from '@/domain/orderLines/orderLineMapperG1';
import { registerGeneration } from '@/domain/orderLines/registry';

/** For the tenants whose order lines are of the first generation. */
export const useGeneration1 = (): void => registerGeneration(1, { mapToOrderLines: mapToOrderLinesG1 });
