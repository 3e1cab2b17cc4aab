import type { OpeningHoursByWeekDay } from '@/domain/records/shop';
import type { HttpResponse } from './http';
import { httpClient } from './httpClient';
import { asAdmin, path } from './request';

export interface ShopHours {
  shopId: string;
  tenantId: number;
  openingHoursByWeekDay: OpeningHoursByWeekDay;
}

/** The weekly opening hours of a shop, apart from its record. */
export const shopPickerService = Object.freeze({
  findOne: (
    shopId: string,
    tenantId: number,
  ): Promise<HttpResponse<{ openingHoursByWeekDay?: OpeningHoursByWeekDay | null }>> =>
    httpClient.get(path`/fast-food/shop-picker/${shopId}`, { params: { tenantId }, headers: asAdmin() }),

  update: (hours: ShopHours): Promise<HttpResponse<unknown>> =>
    httpClient.put('/fast-food/shop-picker', hours, { headers: asAdmin() }),
});
