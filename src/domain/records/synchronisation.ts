export type ReviewStatus = 'pending' | 'approved' | 'dismissed';

/** What the tills' product master said on one day, for staff to review. */
export interface Synchronisation {
  id: number;
  tenantId: number;
  type: 'product';
  status: ReviewStatus;
  /** ISO */
  createdAt: string;
  meta: { onlinePosShopId: number };
  parsedData: { items: SynchronisationItem[] };
}

export interface SynchronisationItem {
  productId: string;
  /** The till's id of the product. */
  ID: number | string;
  name: string;
  status: ReviewStatus;
  /** The old price. */
  price_1: number;
  priceDiff: number;
  /** The new price, as the server gives it. */
  price: number;
}

export type ReviewedItem = Pick<SynchronisationItem, 'ID' | 'status' | 'productId'>;
