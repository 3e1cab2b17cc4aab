import { markRaw } from 'vue';
import type { ProductSelectionData } from '@/domain/records/selection';
import { clientLoggingService } from '@/services/clientLoggingService';
import type { GlobalError, MainState } from '../../contracts/main';
import type { ActionContext } from '../../core';
import { ADD_GLOBAL_ERROR } from '../../types';

/** Only failures that have a text for users go on display. */
export function showError(state: MainState, error: GlobalError): void {
  if (error.code === 401) state.redirectToLogin = true;
  const text = error.errorCode ? error.text : error.friendlyMessage;
  if (!text) return;
  state.globalError = markRaw(error);
  state.globalErrorMessage = text;
  state.customGlobalErrorMessage =
    error.errorTextUserFriendly || (error.customMessage ? `${error.customMessage} ${text}` : null);
}

/** Logged first, then shown: by then the server may have told why. */
export async function reportError({ commit, getters }: ActionContext, error: GlobalError): Promise<void> {
  // They leave the basket while this is being told.
  const ordered = getters.cartProducts;
  // Meanwhile the global reporter may give it words of its own, which are for the log.
  const { friendlyMessage } = error;
  const text = error.errorCode ? textOf(error) : undefined;
  await clientLoggingService.postErrorToServer(error).catch(() => undefined);
  const customMessage = error.errorCode === 'ProductIsInactive' && (await inactiveProducts(ordered));
  commit(ADD_GLOBAL_ERROR, {
    ...error,
    friendlyMessage,
    ...(text && { text: await text }),
    ...(customMessage && { customMessage }),
  });
}

/** The texts come with the first refusal. */
const textOf = async (error: GlobalError): Promise<string | undefined> =>
  import('../../errorTexts').then(
    ({ errorText }) => errorText(error),
    () => undefined,
  );

/** Nothing when the server can't tell: the refusal itself is shown all the same. */
async function inactiveProducts(selections: ProductSelectionData[]): Promise<string> {
  try {
    const { productCatalogService } = await import('@/services/productCatalogService');
    const catalog = await productCatalogService.getProductCatalog();
    const products = selections.map(({ productId }) => catalog.getProduct(productId, true));
    return products
      .filter(({ isActive }) => !isActive)
      .map(({ name }) => name)
      .join();
  } catch {
    return '';
  }
}
