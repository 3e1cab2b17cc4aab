import { httpClient } from './httpClient';
import { body } from './request';

export const terminalPriceChecksumService = Object.freeze({
  /** Seals the price that a payment terminal is asked to charge. */
  getChecksum: ({ extId }: { extId: string }): Promise<{ hash: string }> =>
    body(httpClient.get('/payments/terminal/price-checksum', { params: { extId }, expects: 'record' })),
});
