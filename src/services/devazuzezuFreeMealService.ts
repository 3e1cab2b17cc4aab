/*
 * Looks up a free meal by `otp` and sets its state, both at one address and with admin headers.
 * The lookup comes first, since it yields the `customerRelationId` that setting the state needs.
 */
import type { HttpResponse } from './http';
import { httpClient } from './httpClient';
import { asAdmin } from './request';

export interface FreeMeal {
  /**
   * May be absent, though `setFreeMeal` requires it, so callers check before passing it on.
   */
  customerRelationId?: string;
  /** 0 = available */
  personalDetails?: { free_meal?: number };
}

const root = '/devazuzezu/free_meal/';

export const devazuzezuFreeMealService = Object.freeze({
  getFreeMeal: (otp: string): Promise<HttpResponse<FreeMeal | undefined>> =>
    httpClient.get(root, { params: { otp }, headers: asAdmin() }),
  /** The server keeps the opposite: whether the meal is used up. */
  setFreeMeal: (customerRelationId: string, available: boolean): Promise<HttpResponse<unknown>> =>
    httpClient.post(root, { customerRelationId, status: !available }, { headers: asAdmin() }),
});
