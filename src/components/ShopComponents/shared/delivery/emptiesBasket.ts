import { DeliveryMethod } from '@/domain/delivery/deliveryMethod';

type Method = (typeof DeliveryMethod)[keyof typeof DeliveryMethod];

/** Other food is sold to those who eat in than to those who take it with them. No earlier choice never empties. */
export const shouldEmptyCartOnDeliveryChoiceChange = (
  chosen: Method | undefined,
  earlier: Method | undefined,
): boolean =>
  chosen !== undefined &&
  earlier !== undefined &&
  (chosen === DeliveryMethod.EAT_IN) !== (earlier === DeliveryMethod.EAT_IN);
