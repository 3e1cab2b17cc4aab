/**
 * The sign-in that brings the id token in the return address. Such a link can be made by anybody, and would sign a
 * customer in to a stranger's account. So a token counts only for a sign-in that began on this device, and once.
 */
import { randomText } from './codes';
import { readIdToken } from './idToken';
import { pending } from './pending';

const mark = 'nonce-';

/** Begins a sign-in; the provider writes the nonce into the token. */
export function startNonce(): string {
  const nonce = mark + randomText();
  pending.set('state', nonce);
  return nonce;
}

/** The token of a return address, if it may be believed. */
export function takeReturnedToken(fullPath: string): string | undefined {
  if (!pending.get('state')?.startsWith(mark)) return undefined;
  const started = pending.take('state');
  const [token] = fullPath.slice(fullPath.indexOf('=') + 1).split('&', 1);
  const { nonce = started } = readIdToken(token);
  return nonce === started ? token : undefined;
}
