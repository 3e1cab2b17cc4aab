import { generation5 } from '@/domain/orderLines/g5Generation';
import { registerGeneration } from '@/domain/orderLines/registry';

/** For the tenants whose order lines are of the fifth generation. */
export const useGeneration5 = (): void => registerGeneration(5, generation5);
