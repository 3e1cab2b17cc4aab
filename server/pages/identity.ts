/** The customers' identity provider. Whoever knows an address may sign in with it: there is nothing to protect here. */
import { decodeJwt } from 'jose';
import type { FastifyInstance } from 'fastify';
import { randomBytes, randomUUID } from 'node:crypto';
import type { Context } from '../context';
import { originOf, ownAddress } from '../http';
import { comeBack, createGrants } from './grants';
import { html, page } from './page';

type Form = Record<string, string | undefined>;
/**
 * The address is trimmed and in lower case from the sign-in on; the lookups below compare and
 * store it in that form.
 */
interface Account {
  tenantId: number;
  email: string;
}

/**
 * Signing in takes two steps: the authorize form turns an address into a code, and the token route
 * turns that code, or later a refresh token, into new tokens. Both ways end in tokensFor, so they
 * answer alike.
 */
export function serveIdentityProvider(app: FastifyInstance, { storage, tokens, settings }: Context): void {
  const grants = createGrants<Account>();

  /** The same person keeps the same subject. */
  function subjectOf({ tenantId, email }: Account): string {
    // Stored addresses may have capitals, so they are lowered before they are compared with the
    // account's. A person found here comes before the accounts.
    const person = storage
      .records('persons', tenantId)
      .all()
      .find((one) => one.email?.toLowerCase() === email);
    const accounts = storage.records('accounts', tenantId);
    // An address without a person gets a random subject at its first sign-in. It is stored under
    // the address, so the next sign-in finds it instead of drawing another.
    return person?.id ?? (accounts.get(email) ?? accounts.put({ id: email, subject: randomUUID() })).subject;
  }

  async function tokensFor(account: Account) {
    const { tenantId, email } = account;
    const subject = subjectOf(account);
    // Keeps the address with the refresh token, since a renewal request brings only the token and
    // the client id, and tokensFor needs an account.
    const renewal = storage.records('renewals', tenantId).put({ id: randomBytes(24).toString('hex'), email, subject });
    return {
      id_token: await tokens.issue('customers', { sub: subject, email, tenantId }, settings.customerTokenLife),
      refresh_token: renewal.id,
      token_type: 'Bearer',
      expires_in: settings.customerTokenLife,
    };
  }

  app.get<{ Querystring: Form }>('/stand-in/identity/authorize', (request, reply) => {
    // Changes only the wording: both screens post the same form, and the POST route does not tell
    // a new customer from a known one.
    const isNew = request.query['start_screen'] === 'register';
    const content = html`
      <form method="post">
        <label for="email">E-mail</label>
        <input
          id="email"
          name="email"
          type="email"
          autocomplete="email"
          required
          value="${typedEmail(request.query)}"
        />
        <button>${isNew ? 'Opret konto' : 'Log ind'}</button>
        <button class="plain" name="answer" value="cancel" formnovalidate>Afbryd</button>
      </form>
      <small>En side til afprøvning: den spørger ikke om adgangskode.</small>
    `;
    return reply.type('text/html; charset=utf-8').send(page(isNew ? 'Opret konto' : 'Log ind', content));
  });

  app.post<{ Querystring: Form; Body: Form }>('/stand-in/identity/authorize', (request, reply) => {
    const { query, body } = request;
    const address = ownAddress(query['redirect_uri'], originOf(request));
    const email = (body['email'] ?? '').trim().toLowerCase();
    // The cancel button skips the browser's validation, so the address may be blank here. Either
    // way the shop gets access_denied along with its own state.
    if (body['answer'] === 'cancel' || !email)
      return reply.redirect(comeBack(address, query, { error: 'access_denied' }), 303);
    const tenantId = tenantOfClient(query['client_id']);
    return reply.redirect(comeBack(address, query, { code: grants.issue(query, { tenantId, email }) }), 303);
  });

  // A grant that fails does not answer at once: it falls through to the 400 at the end, as an
  // unknown grant_type does.
  app.post<{ Body: Form }>('/stand-in/identity/token', async (request, reply) => {
    const { grant_type, client_id, refresh_token = '' } = request.body;
    if (grant_type === 'authorization_code') {
      const account = grants.redeem(request.body);
      if (account) return tokensFor(account);
    }
    if (grant_type === 'refresh_token') {
      // Renewals are kept by tenant, so a refresh token is found only together with the client id
      // of the brand it was issued for.
      const tenantId = tenantOfClient(client_id);
      // Good for one renewal: the answer holds the next.
      const renewal = storage.records('renewals', tenantId).remove(refresh_token);
      if (renewal) return tokensFor({ tenantId, email: renewal.email });
    }
    return reply.code(400).send({ error: 'invalid_grant' });
  });
}

export const clientIdOf = (tenantId: number): string => `shop-${tenantId}`;
/**
 * The reverse of clientIdOf: "shop-6" gives 6. A missing id, or one with anything before or after
 * that form, gives 0.
 */
const tenantOfClient = (clientId = ''): number => Number(/^shop-(\d+)$/.exec(clientId)?.[1] ?? 0);

/** What the customer has typed already in the shop; it travels in the state. */
function typedEmail({ login_hint, state = '' }: Form): string {
  // decodeJwt throws on a state that is not a JWT; the field then starts out empty instead of the
  // page failing.
  try {
    return login_hint ?? String(decodeJwt(state)['email'] ?? '');
  } catch {
    return '';
  }
}
