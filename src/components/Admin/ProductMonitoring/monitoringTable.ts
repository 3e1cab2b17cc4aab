import type { ProductMonitoringResult } from '@/services/productMonitoringService';
import type { CampaignColumn, Goals } from './campaign';

export interface WatchedProduct {
  id: string;
  name: string;
}
/** A shop, or a sum over several; beside its name it holds a cell for each column of each product. */
export interface MonitoringRow {
  shopNumber: string;
  boldProp: boolean;
  [cell: string]: string | number | boolean;
}

/** Two products may share a name, but no cell. */
export const cellKey = (productId: string, column: number): string => `${productId}/${column}`;

const percent = new Intl.NumberFormat('da-DK', { maximumFractionDigits: 2 });
const toHundredths = (share: number): number => Math.round(share * 100 + 1e-9) / 100;

/**
 * The whole brand first, then its shops by number. With regions the shops stand below the sums of theirs, and a shop of no
 * region is neither shown nor counted.
 */
export function monitoringRows({
  answer,
  products,
  columns,
  regions,
  goals,
}: {
  answer: ProductMonitoringResult;
  products: readonly WatchedProduct[];
  columns: readonly CampaignColumn[];
  regions?: readonly (readonly string[])[] | undefined;
  goals?: Goals | undefined;
}): MonitoringRow[] {
  const countsOf = (shop: string, productId: string) => {
    const counts = answer[shop]?.[productId];
    return Array.isArray(counts) ? counts : undefined;
  };
  const countIn = (shop: string, productId: string, interval: number): number =>
    countsOf(shop, productId)?.find(({ intervalIndex }) => intervalIndex === interval)?.totalQuantity ?? 0;

  const row = (
    head: Pick<MonitoringRow, 'shopNumber' | 'boldProp'>,
    cell: (productId: string, column: CampaignColumn) => unknown,
  ) =>
    ({
      ...head,
      ...Object.fromEntries(
        products.flatMap(({ id }) => columns.map((column, index) => [cellKey(id, index), cell(id, column)])),
      ),
    }) as MonitoringRow;

  const shopRow = (shop: string): MonitoringRow =>
    row(
      { shopNumber: `${shop}-${String(answer[shop]?.['shopName'])}`, boldProp: false },
      (productId, { interval, isShare }) => {
        const count = countIn(shop, productId, interval);
        if (!isShare) return count;
        const goal = goals?.[shop]?.[productId];
        return goal ? percent.format((count / goal) * 100) : '';
      },
    );

  const sumRow = (name: string, shops: readonly string[]): MonitoringRow =>
    row({ shopNumber: name, boldProp: true }, (productId, { interval, isShare }) => {
      const counts = shops.map((shop) => countIn(shop, productId, interval));
      if (!isShare) return counts.reduce((sum, count) => sum + count, 0);
      const goal = goals?.['TOTAL']?.[productId];
      // Each shop's part is rounded for itself, as head office has always counted.
      return goal ? percent.format(counts.reduce((sum, count) => toHundredths(sum + (count / goal) * 100), 0)) : '';
    });

  const isKnown = (shop: string): boolean => shop in answer;
  if (!regions) {
    const shops = Object.keys(answer).sort((one, other) => Number(one) - Number(other));
    return [sumRow('TOTAL', shops), ...shops.map(shopRow)];
  }
  return [
    sumRow('TOTAL', regions.flat().filter(isKnown)),
    ...regions.flatMap((region, index) => {
      const shops = region.filter(isKnown);
      return [sumRow(`Region ${index + 1}`, shops), ...shops.map(shopRow)];
    }),
  ];
}
