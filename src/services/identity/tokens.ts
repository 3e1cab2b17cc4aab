/** Talks to the provider's token address: not the application's server, so none of its headers are sent. */
import type { IdpService } from '@/domain/records/serverData';
import { getQueryString } from '../utils/pages';

export interface TokenAnswer {
  id_token?: string;
  refresh_token?: string;
  error?: string;
}

export async function requestTokens({ authServer }: IdpService, form: Record<string, string>): Promise<TokenAnswer> {
  const answer = await fetch(authServer, {
    method: 'POST',
    headers: { 'Content-Type': 'application/x-www-form-urlencoded' },
    body: getQueryString(form),
    // Orders wait for it.
    signal: AbortSignal.timeout(20_000),
  });
  return JSON.parse(await answer.text()) as TokenAnswer;
}

const renewals = new Map<string, Promise<TokenAnswer>>();

/**
 * New tokens, or `error` when the provider refuses. Callers at the same time share one request: a provider that
 * changes the refresh token at each use would refuse the second.
 */
export function refreshIdpTokens(refreshToken: string, idpService: IdpService): Promise<TokenAnswer> {
  const running = renewals.get(refreshToken);
  if (running) return running;
  const renewal = renew(refreshToken, idpService).finally(() => renewals.delete(refreshToken));
  renewals.set(refreshToken, renewal);
  return renewal;
}

async function renew(refreshToken: string, idpService: IdpService): Promise<TokenAnswer> {
  const answer = await requestTokens(idpService, {
    grant_type: 'refresh_token',
    client_id: idpService.clientId,
    refresh_token: refreshToken,
  });
  if (answer.error) return answer;
  if (!answer.id_token) throw new Error('The identity provider answered a renewal without an id token.');
  // A provider may leave the refresh token as it is, and then need not repeat it.
  return { ...answer, refresh_token: answer.refresh_token || refreshToken };
}
