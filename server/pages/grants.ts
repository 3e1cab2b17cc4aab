/** Authorization codes with proof of who asked for them (PKCE, method S256). */
import { createHash, randomBytes } from 'node:crypto';

type Form = Record<string, string | undefined>;

export function createGrants<Account>() {
  const grants = new Map<
    string,
    { challenge: string; returnTo: string; clientId: string; until: number; account: Account }
  >();
  // The shop leaves out a closing slash, and adds the flow it is in.
  const plain = (address = '') => address.replace(/\?flow=[^&]*$/, '').replace(/\/$/, '');

  return {
    /** The code with which the asking page can fetch the account's tokens, once and soon. */
    issue(request: Form, account: Account): string {
      const code = randomBytes(24).toString('base64url');
      grants.set(code, {
        account,
        challenge: request['code_challenge'] ?? '',
        clientId: request['client_id'] ?? '',
        returnTo: plain(request['redirect_uri']),
        until: Date.now() + 5 * 60_000,
      });
      return code;
    },
    redeem({ code = '', code_verifier = '', client_id, redirect_uri }: Form): Account | undefined {
      const grant = grants.get(code);
      grants.delete(code);
      const challenge = createHash('sha256').update(code_verifier).digest('base64url');
      const isSound =
        grant &&
        grant.until > Date.now() &&
        grant.challenge === challenge &&
        grant.clientId === client_id &&
        grant.returnTo === plain(redirect_uri);
      return isSound ? grant.account : undefined;
    },
  };
}

/** The way back to the page that asked, with its state unchanged. */
export function comeBack(address: string, { state }: Form, answer: Form): string {
  const back = new URL(address);
  for (const [name, value] of Object.entries({ ...answer, state })) if (value) back.searchParams.set(name, value);
  return back.href;
}
