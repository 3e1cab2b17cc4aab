import { formatPrice } from '@/domain/money/formatPrice';
import { i18n } from '@/services/i18n';
import type { TextKey } from '@/services/i18n';

/** What a receipt line tells of a deal. */
export interface Deal {
  /** Its dishes, each followed by what was chosen with it. */
  description?: readonly { type: string; indent?: number }[];
  /** Kroner, without what the choices add. */
  totalPrice?: number;
}

/** Where templates have their words for it. */
type DealTexts = TextKey extends infer Key ? (Key extends `${infer Group}.2_for_99` ? Group : never) : never;

/** "Tilbud" and, on a line of its own, "2 for 99,-". */
export function dealTitle(texts: DealTexts, { description = [], totalPrice }: Deal): string {
  const quantity = description.filter(({ type, indent }) => type === 'Product' && indent === 1).length;
  const terms = i18n.t(`${texts}.2_for_99`, { quantity, price: formatPrice(totalPrice) });
  return `${i18n.t(`${texts}.offer`)}\n${terms}`;
}
