import type { App, ComponentPublicInstance } from 'vue';
import type { Store } from '@/store/core';
import { isBasketAtFault, removeLostProducts } from './basketRepair';
import { asError, reportFailure } from './failures';
import { isLost, replaceLostPart } from './lostPages';

/** What fails while a screen is drawn or used: mended where that can be done, else reported. */
export function handleViewErrors(app: App, store: Store): void {
  app.config.errorHandler = async (reason, component, description) => {
    const error = asError(reason);
    noteOrigin(error, component, description);
    if (isBasketAtFault(error) && (await removeLostProducts(store))) return;
    if (isLost(error)) void replaceLostPart();
    void reportFailure(error);
  };
}

function noteOrigin(error: object, component: ComponentPublicInstance | null, description: string): void {
  try {
    const { name, __name } = component?.$options ?? {};
    Object.assign(error, { componentName: name ?? __name, description });
  } catch {
    // It takes no more fields, and is reported without them.
  }
}
