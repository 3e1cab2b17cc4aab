import type { PlainOrderLine } from '@/domain/records/orderLine';

/** The voucher that makes a line of the basket cheaper. */
export const voucherNameOf = ({ subLines }: PlainOrderLine): string | undefined =>
  subLines
    .filter(({ name }) => name === 'VOUCHER')
    .map(({ values }) => values?.[0]?.['voucherName'])
    .find((name): name is string => typeof name === 'string' && name !== '');
