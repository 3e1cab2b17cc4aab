/** The payment provider: a page to pay at, and the script that puts the same into the shop's own page. */
import type { FastifyInstance, FastifyReply } from 'fastify';
import type { Payment } from '../data';
import { patienceSeconds } from '../orders/holds';
import type { Orders } from '../orders/orders';
import type { Payments } from '../orders/payments';
import { found } from '../refusal';
import { html, kroner, page } from './page';

type OfPayment = { Params: { id: string }; Body: { answer?: string } };

/**
 * The page and the checkout routes work on the same payments, found by the id in the address; an
 * unknown id ends in the 404 of `found`.
 */
export function servePaymentPage(app: FastifyInstance, orders: Orders, payments: Payments): void {
  // The customer may have left it, at a kiosk for the next one to find.
  const send = (reply: FastifyReply, payment: Payment, notice?: string) =>
    reply
      .type('text/html; charset=utf-8')
      .header('refresh', `${patienceSeconds}; url=${payment.urlCancel}`)
      .send(show(payment, notice));
  const show = (payment: Payment, notice = '') => {
    // The order may be gone; its number is then left empty, and the amount still comes from the
    // payment.
    const order = orders.find(payment.tenantId, payment.orderExtId);
    // A paid payment counts as open here too. Only a replaced one loses its pay and decline
    // buttons, and its fixed text takes the place of any notice.
    const isOpen = payment.state !== 'replaced';
    return page(
      'Betaling',
      html`
        <dl>
          <dt>Ordre</dt>
          <dd>${order?.orderNumber}</dd>
          <dt class="total">At betale</dt>
          <dd class="total">${kroner(payment.amountCents)}</dd>
        </dl>
        <p role="status">
          ${isOpen ? notice : 'Ordren er ændret, eller tiden er gået. Gå tilbage til kurven for at betale.'}
        </p>
        <form method="post">
          ${
            isOpen
              ? html`
                  <button name="answer" value="pay">Betal</button>
                `
              : ''
          }
          <button class="plain" name="answer" value="cancel">Afbryd</button>
          ${
            isOpen
              ? html`
                  <button class="plain" name="answer" value="decline">Prøv et afvist kort</button>
                `
              : ''
          }
        </form>
        <small>Her betales ikke med rigtige penge.</small>
      `,
    );
  };
  /** The customer's way back, with what the provider adds to it. */
  const accepted = ({ urlAccept, transaction = '', orderExtId }: Payment): string => {
    // `urlAccept` must be absolute, or the constructor throws. A query that it already has is
    // kept, and `set` replaces a field of the same name instead of adding a second.
    const back = new URL(urlAccept);
    back.searchParams.set('txnid', transaction);
    back.searchParams.set('orderid', orderExtId);
    return back.href;
  };

  app.get<OfPayment>('/stand-in/payment/:id', (request, reply) => {
    const payment = found(payments.find(request.params.id));
    payments.hold(payment);
    return send(reply, payment);
  });
  app.post<OfPayment>('/stand-in/payment/:id', (request, reply) => {
    const payment = found(payments.find(request.params.id));
    // The form posts urlencoded fields, which Fastify reads only if a parser for them is
    // registered.
    const { answer } = request.body;
    // Cancelling comes before any look at the state, since it is the one button that a replaced
    // payment still shows. Status 303 makes the browser fetch the next page with GET, so a reload
    // there does not post the answer again.
    if (answer === 'cancel') {
      payments.release(payment);
      return reply.redirect(payment.urlCancel, 303);
    }
    // Whoever has paid and then presses decline in an old tab is sent on as paid, and is not told
    // that no money was drawn.
    const isPaying = answer === 'pay' || payment.state === 'paid';
    // The address is built from what `pay` returns, as the transaction is read from there. A
    // replaced payment falls through to the page, whatever was answered.
    if (isPaying && payment.state !== 'replaced') return reply.redirect(accepted(payments.pay(payment)), 303);
    // Any answer other than "pay" and "cancel", or none, counts as a declined card. A replaced
    // payment skips this step, and `show` puts its own text in place of the notice below.
    if (payment.state === 'open') payments.decline(payment);
    payments.hold(payment);
    return send(reply, payment, 'Kortet blev afvist. Der er ikke trukket penge.');
  });

  // The amount leaves here as finished text, which the script puts on its button unchanged. Unlike
  // the page, this does not call `hold`.
  app.get<OfPayment>('/stand-in/checkout/:id', (request) => {
    const { amountCents, state } = found(payments.find(request.params.id));
    return { amount: kroner(amountCents), state };
  });
  // The script takes every 2xx answer as a completed payment, so `pay` has to throw if it does not
  // go through; a `friendlyMessage` in the error's body is then shown under the button. The object
  // returned here is what the listeners of "payment-completed" receive.
  app.post<OfPayment>('/stand-in/checkout/:id', (request) => {
    const { id, transaction } = payments.pay(found(payments.find(request.params.id)));
    return { paymentId: id, authorization: transaction };
  });
  app.delete<OfPayment>('/stand-in/checkout/:id', (request) => {
    payments.release(found(payments.find(request.params.id)));
    return {};
  });
  app.get('/stand-in/checkout.js', (_request, reply) =>
    reply.type('text/javascript; charset=utf-8').header('cache-control', 'no-cache').send(checkoutScript),
  );
}

/** Draws amount and button into the shop's page, and tells it when the payment is done. */
const checkoutScript = `(() => {
  const server = new URL('checkout/', document.currentScript.src);
  class Checkout {
    constructor({ paymentId, containerId, theme = {} }) {
      this.address = new URL(encodeURIComponent(paymentId), server);
      this.listeners = {};
      this.box = document.createElement('div');
      this.box.style.cssText = 'display:grid;gap:16px;max-width:420px;margin:0 auto;padding:24px;text-align:center';
      document.getElementById(containerId).replaceChildren(this.box);
      this.color = theme.buttonBackgroundColor || theme.primaryColor || '#175cd3';
      this.draw();
    }
    on(event, listener) {
      (this.listeners[event] ||= []).push(listener);
    }
    async draw() {
      const { amount } = await (await fetch(this.address)).json();
      const sum = document.createElement('strong');
      sum.textContent = 'At betale: ' + amount;
      const status = document.createElement('p');
      status.setAttribute('role', 'status');
      const button = document.createElement('button');
      button.textContent = 'Betal ' + amount;
      button.style.cssText =
        'min-height:48px;border:0;border-radius:24px;color:#fff;font:600 16px system-ui;cursor:pointer;background:' + this.color;
      button.onclick = () => this.pay(button, status);
      this.box.replaceChildren(sum, button, status);
    }
    async pay(button, status) {
      button.disabled = true;
      const answer = await fetch(this.address, { method: 'POST' }).catch(() => undefined);
      if (answer?.ok) {
        const payment = await answer.json();
        return (this.listeners['payment-completed'] || []).forEach((listener) => listener(payment));
      }
      button.disabled = false;
      const { friendlyMessage } = (await answer?.json().catch(() => undefined)) ?? {};
      status.textContent = friendlyMessage ?? 'Betalingen lykkedes ikke. Prøv igen.';
    }
  }
  window.Dibs = { Checkout };
})();
`;
