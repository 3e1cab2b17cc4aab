import { mapToOrderLinesG5 } from './orderLineMapperG5';

/** What the fifth generation hands over: `registerGeneration(5, generation5)`. */
export const generation5 = { mapToOrderLines: mapToOrderLinesG5 };
