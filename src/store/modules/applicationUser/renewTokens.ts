import { appconfig } from '@/config/appconfig';
import { ownAddress } from '@/services/utils/address';
import type { SignInRouter } from '../../contracts/customer';
import type { ActionContext } from '../../core';
import * as types from '../../types';

/** Renews the customer's tokens; where the provider refuses, the customer signs in anew. */
export async function renewTokens(
  { commit, getters, rootState }: ActionContext,
  { router }: { router?: SignInRouter },
): Promise<void> {
  const storedToken = () => rootState.applicationUser.persistedData.userRefreshToken;
  const refreshToken = storedToken();
  const { idpService } = getters.serverData;
  if (!refreshToken || !idpService) return;

  const { loginWithIdp, refreshIdpTokens } = await import('@/services/identity');
  const answer = await refreshIdpTokens(refreshToken, idpService);
  // Signed out meanwhile, or another caller has dealt with the same answer.
  if (storedToken() !== refreshToken) return;

  if (answer.error) {
    const email = getters.personData?.email;
    commit(types.REMOVE_USER_IDP_TOKEN);
    const address = ownAddress();
    const inApp = appconfig.mobile.isMobileApp();
    await loginWithIdp(null, idpService, inApp, address, router, { value: email }, true, `${address}/`);
    return;
  }
  commit(types.SET_USER_IDP_TOKEN, answer.id_token!);
  commit(types.SET_USER_REFRESH_TOKEN, answer.refresh_token!);
}
