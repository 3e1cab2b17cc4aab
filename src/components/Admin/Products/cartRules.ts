/** What the tills call a product: the rules of the point of sale. */
import type { OpenRecord } from '@/domain/records/catalog';

export interface OnlinePosCartRule {
  /** The product's id at the till. */
  id: number | string | null;
  indent?: number | null;
  line_option?: number | null;
  name?: string;
  sortIndex?: number | string;
  inclPrice?: number | string;
}
export type ForeignIds = OpenRecord & { onlinePosRules?: { cart?: OnlinePosCartRule[] } };

export const cartRulesIn = (foreignIds: OpenRecord | null | undefined): OnlinePosCartRule[] =>
  (foreignIds as ForeignIds | null | undefined)?.onlinePosRules?.cart ?? [];
export const firstCartRule = (foreignIds: OpenRecord | null | undefined): OnlinePosCartRule | undefined =>
  cartRulesIn(foreignIds)[0];

export const withCartRules = (foreignIds: OpenRecord | null | undefined, cart: OnlinePosCartRule[]): ForeignIds => ({
  ...foreignIds,
  onlinePosRules: { ...(foreignIds as ForeignIds | null | undefined)?.onlinePosRules, cart },
});
