import { createNewError } from '@/domain/errors/appError';
import type { CartState } from '../../contracts/cart';
import type { ActionContext } from '../../core';

/** The customer reads why the order isn't sent, and the screen that was to send it need not say more. Always fails. */
export function explain(
  { commit }: ActionContext<CartState>,
  errorCode: string,
  friendlyMessage: string,
  failure?: unknown,
): never {
  commit('ADD_GLOBAL_ERROR', { friendlyMessage });
  throw Object.assign(createNewError(errorCode, failure), { friendlyMessage });
}
