import { appconfig } from '@/config/appconfig';
import { ownAddress } from '@/services/utils/address';
import type { SignInRouter } from '../../contracts/customer';
import type { ActionContext } from '../../core';

/** Renews the customer's tokens; where the provider refuses, the customer signs in anew. */
export async function renewTokens(context: ActionContext, { router }: { router?: SignInRouter }): Promise<void> {
  const { commit, getters, rootState } = context;
  const storedToken = () => rootState.applicationUser.persistedData.userRefreshToken;
  const refreshToken = storedToken();
  const { idpService } = getters.serverData;
  if (!refreshToken || !idpService) return;

  const { leaveBasketToAnybody, loginWithIdp, refreshIdpTokens } = await import('@/services/identity');
  const answer = await refreshIdpTokens(refreshToken, idpService);
  // Another tab may have used the same token just before: its news are on their way.
  if (answer.error) await new Promise((resolve) => setTimeout(resolve, 500));
  // Signed out meanwhile, or another caller has dealt with the same answer.
  if (storedToken() !== refreshToken) return;

  if (answer.error) {
    const email = getters.personData?.email;
    commit('REMOVE_USER_IDP_TOKEN');
    // Who doesn't sign in again goes on as a guest, at a guest's price.
    leaveBasketToAnybody(context);
    const address = ownAddress();
    const inApp = appconfig.mobile.isMobileApp();
    await loginWithIdp(null, idpService, inApp, address, router, { value: email }, { signIn: true }, `${address}/`);
    return;
  }
  commit('SET_USER_IDP_TOKEN', answer.id_token!);
  commit('SET_USER_REFRESH_TOKEN', answer.refresh_token!);
}
