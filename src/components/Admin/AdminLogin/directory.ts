/** The staff's directory: an outside sign-in service that this page asks directly. */
import { createPkcePair } from '@/services/identity/codes';
import { ownAddress } from '@/services/utils/address';
import { getQueryString } from '@/services/utils/pages';
import type { Store } from '@/store/core';

/** Of one deployment; without a host the site's own server stands in for the directory. */
const settings = import.meta.env as Record<string, string | undefined>;
const host = (): string => settings['VITE_DIRECTORY_ADDRESS'] || ownAddress();

const returnAddress = (): string => `${window.location.origin}/admin/adLogin`;
const verifierKey = 'codeVerifier';
const goalKey = 'signInGoal';

/** What the server tells of the application's place in the directory. */
export interface DirectoryConfig {
  clientID: string;
  tenantID: string;
}

/**
 * Where staff sign in; they come back with a code and the state. Only this tab, and a window that it opens now, can
 * redeem the code. `goal` is the page that they want, and null in a window that goes with the sign-in.
 */
export function startSignIn(store: Store, { clientID, tenantID }: DirectoryConfig, goal: string | null): string {
  store.commit('ADMIN_REFRESH_AD_LOGIN_STATE');
  const { verifier, challenge } = createPkcePair();
  sessionStorage.setItem(verifierKey, verifier);
  sessionStorage.setItem(goalKey, goal ?? '');
  const query = getQueryString({
    client_id: clientID,
    response_type: 'code',
    code_challenge: challenge,
    code_challenge_method: 'S256',
    redirect_uri: returnAddress(),
    scope: `api://${clientID}/default`,
    state: store.getters.azureADLoginState,
  });
  return `${host()}/${encodeURIComponent(tenantID)}/oauth2/v2.0/authorize?${query}`;
}

/** As given to `startSignIn`. */
export const signInGoal = (): string | null => (sessionStorage.getItem(goalKey) ?? '/admin') || null;

/** The proof that this tab began the sign-in. It serves one attempt. */
export function takeVerifier(): string | null {
  const verifier = sessionStorage.getItem(verifierKey);
  sessionStorage.removeItem(verifierKey);
  return verifier;
}

/** The directory's refusal, with its own words. */
export class DirectoryRefusal extends Error {}

/** The directory's token for the code. Asked without the platform's client, which would add headers and log. */
export async function redeemCode(
  { clientID, tenantID }: DirectoryConfig,
  code: string,
  verifier: string,
): Promise<string> {
  const answer = await fetch(`${host()}/${encodeURIComponent(tenantID)}/oauth2/v2.0/token`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/x-www-form-urlencoded;charset=utf-8;' },
    body: getQueryString({
      grant_type: 'authorization_code',
      client_id: clientID,
      redirect_uri: returnAddress(),
      code,
      code_verifier: verifier,
    }),
  });
  const body = (await answer.json().catch(() => ({}))) as { access_token?: string; message?: string };
  if (!answer.ok || !body.access_token) throw new DirectoryRefusal(body.message ?? '');
  return body.access_token;
}
