/*
 * Builds the address of the provider's sign-in page and opens it. The provider's name picks a
 * builder, which also stores what the return will be checked against: state and verifier for a
 * code, a nonce for a token. That has to be stored before the page opens, because the callback
 * starts from the address and the pending values alone. A later sign-in overwrites the pending
 * values of an earlier one.
 */
import { appconfig } from '@/config/appconfig';
import type { IdpService } from '@/domain/records/serverData';
import { isOn, type Flag } from '@/domain/values/flag';
import { getQueryString } from '../utils/pages';
import { createPkcePair, randomText, signJws } from './codes';
import { startNonce } from './gigya';
import { pending } from './pending';
import { openProviderPage } from './providerPage';
import type { Pusher } from './providerPage';

interface SignIn {
  idpService: IdpService;
  baseUrl: string;
  /** Where the provider returns to. */
  redirectUrl: string;
  /** The e-mail or telephone number that the customer typed. */
  typed: string;
  /** Else the provider's sign-up screen opens. */
  signIn: boolean;
}

/** Leaves for the sign-in or sign-up page of the tenant's identity provider. */
export async function loginWithIdp(
  event: Pick<Event, 'preventDefault'> | null | undefined,
  idpService: IdpService,
  inApp: boolean,
  baseUrl: string,
  router: Pusher | undefined,
  typedInput: { value?: string | null } | null | undefined,
  signIn: Flag<'signIn'> = false,
  redirectUrl = '',
): Promise<void> {
  event?.preventDefault();
  // A provider without a builder gives undefined, and then no page opens.
  const address = addresses[idpService.provider]?.({
    idpService,
    baseUrl,
    redirectUrl: redirectUrl || baseUrl,
    typed: typedInput?.value ?? '',
    signIn: isOn(signIn, 'signIn'),
  });
  if (address) openProviderPage(address, inApp, baseUrl, router);
}

/**
 * The value type admits undefined, so that the call has to reckon with an unknown name.
 */
const addresses: Record<string, ((given: SignIn) => string) | undefined> = {
  QuorvelIdp: quorvelAddress,
  Auth0: auth0Address,
  Gigya: gigyaAddress,
};

const withoutSlash = (address: string): string => address.replace(/\/$/, '');

/**
 * The verifier stays on this device until the exchange; only its digest travels in the address.
 */
function startCodeFlow(state: string): Record<string, string> {
  const { verifier, challenge } = createPkcePair();
  pending.set('verifier', verifier);
  pending.set('state', state);
  return { response_type: 'code', code_challenge: challenge, code_challenge_method: 'S256' };
}

/**
 * Signing comes before startCodeFlow, so a missing or unknown algorithm throws while nothing is
 * pending yet.
 */
function quorvelAddress({ idpService, baseUrl, redirectUrl, typed, signIn }: SignIn): string {
  const { authUrl, clientId, managementApi = {} } = idpService;
  // The key is known to every browser: what nobody can guess is the id.
  const state = signJws({ email: typed, jti: randomText() }, managementApi.signAlg, managementApi.signSecret);
  const hookUrl = managementApi.hookUrl ?? '';
  // The query is appended directly, so authUrl must already end in its question mark. From a path
  // /brixo/authorize the tenant alias is brixo. A relative hookUrl is put under baseUrl with
  // exactly one slash between them.
  return (
    authUrl +
    getQueryString({
      ...startCodeFlow(state),
      client_id: clientId,
      redirect_uri: withoutSlash(redirectUrl),
      prompt: 'login consent',
      scope: 'openid profile offline_access',
      start_screen: signIn ? 'login' : 'register',
      tenant_alias: new URL(authUrl, baseUrl).pathname.split('/').find(Boolean) ?? '',
      state,
      hook_uri: /^https?:\/\//i.test(hookUrl) ? hookUrl : `${withoutSlash(baseUrl)}/${hookUrl.replace(/^\//, '')}`,
      flow: 'unified',
    })
  );
}

function auth0Address({ idpService, redirectUrl, typed, signIn }: SignIn): string {
  const state = randomText();
  // The exchange has to name the very same address.
  pending.set('redirectUri', redirectUrl);
  return (
    idpService.authUrl +
    getQueryString({
      ...startCodeFlow(state),
      client_id: idpService.clientId,
      redirect_uri: redirectUrl,
      scope: 'openid profile',
      state,
      screen_hint: signIn ? 'login' : 'signup',
      login_hint: typed,
    })
  );
}

/**
 * No code flow here: the token itself comes back in the address, and takeReturnedToken compares
 * its nonce with the one that startNonce keeps.
 */
function gigyaAddress({ idpService, baseUrl, typed }: SignIn): string {
  return (
    idpService.authUrl +
    getQueryString({
      clientId: 'tamsel',
      tenantId: 6,
      channel: 'CustomerProgram',
      clientFlow: 'gigya',
      nonce: startNonce(),
      clientTraceId: appconfig.clientTraceId(),
      emailOrPhone: typed,
      redirect_uri: baseUrl,
    })
  );
}
