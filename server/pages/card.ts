/** The payment provider's page for a card that is charged later, every month. */
import type { FastifyInstance } from 'fastify';
import { dayOf } from '../days';
import type { Memberships } from '../memberships';
import { html, page } from './page';

type OfPage = { Params: { id: string }; Body: { answer?: string } };

/**
 * Gives the last day of the calendar year that lies so many years ahead by the server's clock:
 * during 2030, 3 gives 2033-12-31.
 */
const inYears = (years: number): string => `${new Date().getFullYear() + years}-12-31`;
/**
 * Keyed by the value of the button that was pressed. Each entry is a function, so that its expiry
 * date is counted from the moment of the request and not from the start of the server.
 */
const cards: Record<string, () => { cardNumber: string; expiryDate: string }> = {
  register: () => ({ cardNumber: '4571********2027', expiryDate: inYears(3) }),
  expiring: () => ({
    cardNumber: '4571********0110',
    expiryDate: dayOf(new Date(Date.now() + 10 * 24 * 60 * 60_000)),
  }),
};

const content = html`
  <p>Kortet bliver trukket hver måned, indtil medlemskabet holder pause eller slutter.</p>
  <form method="post">
    <button name="answer" value="register">Registrér kort</button>
    <button class="plain" name="answer" value="cancel">Afbryd</button>
    <button class="plain" name="answer" value="expiring">Prøv et kort, der snart udløber</button>
  </form>
  <small>Her betales ikke med rigtige penge.</small>
`;

export function serveCardPage(app: FastifyInstance, memberships: Memberships): void {
  app.get<OfPage>('/stand-in/card/:id', (request, reply) => {
    memberships.findCardPage(request.params.id);
    return reply.type('text/html; charset=utf-8').send(page('Dit betalingskort', content));
  });
  app.post<OfPage>('/stand-in/card/:id', (request, reply) => {
    const asked = memberships.findCardPage(request.params.id);
    // The cancel button has no entry among the cards, so it ends like a missing answer: the
    // customer goes to urlCancel and registerCard is not called.
    const card = cards[request.body.answer ?? '']?.();
    if (!card) return reply.redirect(asked.urlCancel, 303);
    const { id, authorization = '', urlAccept } = memberships.registerCard(asked, card);
    // Parsing the address first keeps whatever query urlAccept already has, and escapes the two
    // values that are added.
    const back = new URL(urlAccept);
    back.searchParams.set('authorization', authorization);
    back.searchParams.set('paymentid', id);
    return reply.redirect(back.href, 303);
  });
}
