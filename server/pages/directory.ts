/** The directory in which shop staff have their accounts. */
import type { FastifyInstance } from 'fastify';
import type { Context } from '../context';
import { originOf, ownAddress } from '../http';
import { comeBack, createGrants } from './grants';
import { html, page } from './page';

type Form = Record<string, string | undefined>;
interface Staff {
  name: string;
  /** Numbers of the shops that they may enter; "*" is every one. */
  shops: string[] | '*';
}

/**
 * The order counts: a button posts its index in this list, and the second entry, which may enter
 * no shop, is also what a missing account falls back to.
 */
const staff: Staff[] = [
  { name: 'Karen Køkkenchef', shops: '*' },
  { name: 'Mads uden butik', shops: [] },
];

export const directoryId = 'directory';

export function serveDirectory(app: FastifyInstance, { tokens }: Context): void {
  // Held in this process's memory and shared by the two POST routes below: a code that authorize
  // issues can be redeemed only here, and a restart forgets it.
  const grants = createGrants<Staff>();
  const place = `/${directoryId}/oauth2/v2.0`;

  app.get(`${place}/authorize`, (_request, reply) => {
    const buttons = staff.map(
      ({ name }, index) => html`
        <button name="account" value="${index}">${name}</button>
      `,
    );
    // Without an action the form posts to the address it was opened at, query included. That is
    // how redirect_uri, state and code_challenge reach the POST route.
    const content = html`
      <form method="post">${buttons}</form>
      <small>En side til afprøvning: vælg, hvem du er.</small>
    `;
    return reply.type('text/html; charset=utf-8').send(page('Medarbejderlogin', content));
  });

  app.post<{ Querystring: Form; Body: Form }>(`${place}/authorize`, (request, reply) => {
    const account = staff[Number(request.body['account'])] ?? staff[1]!;
    const address = ownAddress(request.query['redirect_uri'], originOf(request));
    return reply.redirect(comeBack(address, request.query, { code: grants.issue(request.query, account) }), 303);
  });

  app.post<{ Body: Form }>(`${place}/token`, async (request, reply) => {
    // Redeeming deletes the code even if the verifier, client or address does not match, so a
    // failed try means signing in again.
    const account = grants.redeem(request.body);
    if (!account)
      return reply
        .code(400)
        .send({ error: 'invalid_grant', message: 'Log ind igen: koden er brugt eller for gammel.' });
    return {
      access_token: await tokens.issue('directory', { sub: account.name, shops: account.shops }, 600),
      token_type: 'Bearer',
    };
  });
}
