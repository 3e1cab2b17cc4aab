import type { ProductSelectionData } from '@/domain/records/selection';
import type { IdpService } from '@/domain/records/serverData';
import { appconfig } from '@/config/appconfig';
import type { Store, StoreGetters } from '@/store/core';
import { appUserService } from '../appUserService';
import { ownAddress } from '../utils/address';
import { getQueryString } from '../utils/pages';
import { logAuthEvent } from './log';
import { pending } from './pending';
import { openProviderPage } from './providerPage';
import type { Pusher } from './providerPage';

/** Signs the customer out. Whatever the provider or the server answer, nothing of the customer stays on the device. */
export async function logoutFromIdp(
  event: Pick<Event, 'preventDefault'> | null | undefined,
  idpService: IdpService,
  router: Pusher | undefined,
  store: Store,
): Promise<void> {
  event?.preventDefault();
  if (idpService.provider === 'Auth0') {
    const address = auth0Address(idpService);
    logAuthEvent('Vorlen-logging out from idp', 'LogOut', { idpLink: address });
    clearDevice(store);
    openProviderPage(address, appconfig.mobile.isMobileApp(), ownAddress(), router);
    return;
  }
  try {
    if (idpService.provider === 'QuorvelIdp') {
      logAuthEvent('Vorlen-logging out from Quorvel Idp', 'LogOut');
      await appUserService.logOutUser(store.getters.applicationUserIdpToken);
    }
  } finally {
    clearDevice(store);
  }
}

const auth0Address = ({ clientId, managementApi }: IdpService): string =>
  `https://${managementApi?.domain}/v2/logout?${getQueryString({ client_id: clientId, returnTo: ownAddress() })}`;

function clearDevice(store: Store): void {
  pending.clear();
  store.commit('REMOVE_USER_IDP_TOKEN');
  leaveBasketToAnybody(store);
  void store.dispatch('PERSON_DATA_CLEAR');
  void store.dispatch('GATHER_EVALUATION_TAG_DATA');
  void store.dispatch('REMOVE_USER_DATA');
}

/** A gift for a full card, or what the customer won: they find it again at their next sign-in. */
const isPrize = ({ productCatalog }: StoreGetters, { addedByGame, productId }: ProductSelectionData): boolean =>
  Boolean(addedByGame || productCatalog?.mapperWithDisabled.productMap[productId]?.options?.isPrize);

/** The dishes stay, but not the order that was made of them in the customer's name, nor the price that it had. */
export function leaveBasketToAnybody({ commit, getters }: Pick<Store, 'commit' | 'getters'>): void {
  commit('SET_DISCOUNT_CODE', { promoCode: '' });
  if (getters.orderEditMode) return;
  // Whoever orders next says who they are.
  commit('CHECKOUT_RESET');
  while (getters.getCurrentStepGt3 > 0) commit('CART_DECREASE_STEP_GT3');
  getters.cartProducts
    .filter((line) => isPrize(getters, line))
    .forEach(({ productSelectionId }) => commit('REMOVE_FROM_CART_BY_PRODUCT_SELECTION_ID', { productSelectionId }));
  commit(
    'SET_SOLD_OUT',
    getters.soldOut.filter((line) => !isPrize(getters, line)),
  );
  commit('SET_CART_ORDER_ID', null);
  commit('SET_CART_ORDER_TAGS', getters.cartOrderTags?.filter((tag) => tag.startsWith('(Voucher,')) ?? []);
}
