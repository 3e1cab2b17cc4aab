import { orderLineTree } from '@/domain/orderLines/orderLineTree';
import { mapToReceiptLineKioskViews } from '@/domain/receipt/receiptLineViews';
import { mapToReceiptLinesG5 } from '@/domain/receipt/receiptLinesG5';
import { vatCalculator } from '@/domain/receipt/vatCalculator';
import type { OrderSendResult } from '@/domain/records/order';
import type { PlainOrderLine } from '@/domain/records/orderLine';
import type { Shop } from '@/domain/records/shop';
import { typeCheck } from '@/domain/errors/typeCheck';
import type { Deal } from '../../../shared/receipt/dealTitle';

interface Content {
  /** As the server has it: its price is the one that is charged. */
  order: OrderSendResult;
  shop: Shop;
  priceHash: string;
  /** Stands on the receipt beside a deal of several dishes. */
  dealText: (deal: Deal) => string;
}

/** What the kiosk's host needs to take the payment and to print the receipt. */
export function terminalPaymentRequest({ order, shop, priceHash, dealText }: Content): Record<string, unknown> {
  const { orderLines = [], receiptLines = [], orderNumber, totalAmountCents, payment } = order;
  typeCheck.number.orFail(totalAmountCents, 'totalAmountCents');
  typeCheck.string.orFail(payment.paymentExternalId, 'payment.paymentExternalId');
  typeCheck.string.orFail(priceHash, 'priceHash');

  const lines = orderLineTree.renameNpsToMeta(orderLines) as PlainOrderLine[];
  const withDeal = <Line extends { type?: string } & Deal>(all: readonly Line[]) =>
    all
      .filter(({ type }) => type !== 'Meta')
      .map((line) => ({ ...line, familyDiscountTranslation: line.type === 'CombinatorLine' ? dealText(line) : '' }));
  return {
    orderLines,
    receiptLines: withDeal(receiptLines),
    receiptLineView: withDeal(mapToReceiptLineKioskViews(mapToReceiptLinesG5(lines))),
    shop,
    orderNumber,
    amount: totalAmountCents,
    paymentExternalId: payment.paymentExternalId,
    priceHash,
    ...metaFields(lines),
    vatRate: String(vatCalculator().getVatRate(shop.shopAddress.country).vatRate),
  };
}

/** The table's number and the like: the first field of each value, by its own name. */
const metaFields = (lines: readonly PlainOrderLine[]): Record<string, unknown> =>
  Object.fromEntries(
    lines
      .filter(({ type }) => type === 'Meta')
      .flatMap(({ values = [] }) => values)
      .flatMap((value) =>
        Object.entries(value)
          .filter(([name]) => name !== 'type')
          .slice(0, 1),
      ),
  );
