import { appconfig } from '@/config/appconfig';
import type { Store } from '../core';
import { persistence } from '../persistence';

/**
 * Paying leads to another site and back. Who doesn't want their data remembered must still find them for a second try:
 * they live as long as the tab.
 */
export function keepContactOfVisit(store: Store): void {
  try {
    persistence({ key: `contactOfVisit${appconfig.tenantId}`, paths: ['userData.tempData'], storage: sessionStorage })(
      store,
    );
  } catch {
    // The browser keeps nothing, and the customer fills the form in again.
  }
}
