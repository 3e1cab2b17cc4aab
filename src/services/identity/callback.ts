/** Finishes a return from the identity provider, and keeps the tokens of a signed-in customer fresh. */
import type { RouteLocationNormalized, Router } from 'vue-router';
import type { IdpService } from '@/domain/records/serverData';
import type { Store } from '@/store/core';
import { appUserService } from '../appUserService';
import { clientLoggingService } from '../clientLoggingService';
import type { HttpResponse } from '../http';
import { danishOr } from '../i18n';
import { ownAddress } from '../utils/address';
import { takeReturnedToken } from './gigya';
import { millisecondsLeft } from './idToken';
import { logAuthEvent } from './log';
import { pending } from './pending';
import { synchronisePerson } from './person';
import type { EnteredPerson } from './person';
import { requestTokens } from './tokens';

type Route = Pick<RouteLocationNormalized, 'fullPath' | 'path' | 'query'>;
type Navigator = Pick<Router, 'push' | 'replace'>;
type OnRegistered = (answer: HttpResponse<{ success?: boolean }>) => void;

const renewBefore = 15 * 60_000;

export async function handleIdpCallback(
  route: Route,
  store: Store,
  idpService: IdpService,
  personData: EnteredPerson | null | undefined,
  router: Navigator | null | undefined,
  onRegistered: OnRegistered = () => {},
  onCompleted: () => void = () => {},
): Promise<void> {
  if (route.fullPath.includes('id_token')) {
    await acceptToken(route, store, router, onRegistered);
  } else if (isRefusal(route)) {
    await acceptRefusal(route, store, router);
  } else if (!route.query['code']) {
    await checkFreshness(store, router);
  } else if (isSignedIn(store)) {
    await checkFreshness(store, router);
    gatherUserData(store);
    await router?.replace('/');
  } else {
    await acceptCode(route, store, idpService, personData, router, onRegistered);
  }
  onCompleted();
}

const gatherUserData = (store: Store): void => void store.dispatch('GATHER_USER_DATA');

const withoutQuery = ({ path, query }: Route, names: string[]) => ({
  path,
  query: Object.fromEntries(Object.entries(query).filter(([name]) => !names.includes(name))),
});

async function acceptToken(
  route: Route,
  store: Store,
  router: Navigator | null | undefined,
  onRegistered: OnRegistered,
): Promise<void> {
  const idToken = takeReturnedToken(route.fullPath);
  try {
    if (idToken && (await registerAppUser(idToken, store, onRegistered))) gatherUserData(store);
    else tellOfFailure(store);
  } catch (failure) {
    tellOfFailure(store, failure);
  } finally {
    // The token doesn't belong into the history, where others could read it.
    await router?.replace(withoutQuery(route, ['id_token']));
  }
}

/** The provider returns without a code: the customer has changed their mind, or it could not sign them in. */
const isRefusal = ({ query }: Pick<Route, 'query'>): boolean => Boolean(query['error'] && query['state']);

async function acceptRefusal(route: Route, store: Store, router: Navigator | null | undefined): Promise<void> {
  pending.clear();
  if (route.query['error'] !== 'access_denied') tellOfFailure(store, String(route.query['error']));
  await router?.replace(withoutQuery(route, ['error', 'error_description', 'state']));
}

/** Logged, and shown to whoever still waits to be signed in. */
function tellOfFailure(store: Store, failure?: unknown): void {
  if (isSignedIn(store)) return;
  const friendlyMessage = danishOr(
    'Vi kunne ikke logge dig ind. Prøv igen.',
    'We could not log you in. Please try again.',
  );
  void store.dispatch('ADD_GLOBAL_ERROR', { friendlyMessage, message: String(failure ?? 'The sign-in failed.') });
}

/** An expired token signs nobody in. One that doesn't tell its end counts. */
const isSignedIn = ({ getters }: Store): boolean =>
  Boolean(getters.applicationUserIdpToken) && (millisecondsLeft(getters.applicationUserIdpToken) ?? 1) > 0;

async function acceptCode(
  route: Route,
  store: Store,
  idpService: IdpService,
  personData: EnteredPerson | null | undefined,
  router: Navigator | null | undefined,
  onRegistered: OnRegistered,
): Promise<void> {
  // The state tells the customer's e-mail: neither it nor the code may stay in the address, whatever comes of them.
  const cleaned = withoutQuery(route, ['code', 'state']);
  const state = pending.take('state');
  if (!state || state !== route.query['state']) {
    tellOfFailure(store);
    await router?.replace(cleaned);
    return;
  }
  const expiredToken = store.getters.applicationUserIdpToken;
  try {
    const answer = await requestTokens(idpService, {
      grant_type: 'authorization_code',
      client_id: idpService.clientId,
      code_verifier: pending.get('verifier') ?? '',
      code: String(route.query['code']),
      redirect_uri: sentRedirectUri(route, idpService),
    });
    if (!answer.id_token) throw new Error(`The identity provider gave no id token: ${answer.error}`);
    pending.take('verifier');
    store.commit('SET_USER_REFRESH_TOKEN', answer.refresh_token ?? '');
    if (await registerAppUser(answer.id_token, store, onRegistered)) {
      await synchronisePerson(answer.id_token, idpService, store, personData).catch((failure: unknown) =>
        clientLoggingService.postErrorToServer(failure),
      );
      gatherUserData(store);
    } else tellOfFailure(store);
  } catch (failure) {
    console.error('error::', failure);
    tellOfFailure(store, failure);
  } finally {
    if (expiredToken && expiredToken === store.getters.applicationUserIdpToken) store.commit('REMOVE_USER_IDP_TOKEN');
  }
  await router?.push(cleaned);
}

/** OAuth wants the address of the authorize request once more. */
function sentRedirectUri({ path, query }: Route, { provider }: IdpService): string {
  const sent = pending.take('redirectUri');
  if (provider === 'Auth0' && sent) return sent;
  return ownAddress() + (path === '/' ? '' : path) + (query['flow'] ? `?flow=${String(query['flow'])}` : '');
}

/** Makes the customer known to our server. Only then the token is kept, and the customer signed in. */
async function registerAppUser(idToken: string, store: Store, onRegistered: OnRegistered): Promise<boolean> {
  const answer = await appUserService.registerUser({ idpToken: idToken });
  const success = answer.data?.success === true;
  if (success) {
    logAuthEvent('User added to app users table', 'AppUsers', { responseData: { success } });
    store.commit('SET_USER_IDP_TOKEN', idToken);
  } else {
    void clientLoggingService.postErrorToServer({
      msg: 'User is probably not added to app users table. Check it out.',
    });
  }
  onRegistered(answer);
  return success;
}

async function checkFreshness(store: Store, router: Navigator | null | undefined): Promise<void> {
  const left = millisecondsLeft(store.getters.applicationUserIdpToken);
  if (left === undefined || left >= renewBefore) return;
  try {
    await store.dispatch('SET_USER_REFRESH_TOKEN', { router: router ?? undefined });
  } catch (failure) {
    // The old tokens stay, and so does the page that the customer asked for.
    await clientLoggingService.postErrorToServer(failure);
  }
}
