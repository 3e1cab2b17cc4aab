/** Services that stand beside the shop: point of sale, monitoring, the employees' benefit, customer service. */
import type { FastifyInstance } from 'fastify';
import { isValidEmail, isValidPhone } from '@/domain/validation/validateInputs';
import { staffOf, tenantOf } from '../caller';
import type { Context } from '../context';
import { createLimit } from '../limits';
import { Refusal, found } from '../refusal';

/**
 * Registers the routes on `api`. Records are read and written under the tenant that `tenantOf`
 * finds in the request, so a shop of one tenant sees nothing of another's orders, benefits or
 * feedback. `settings` is read while a request is answered, so a changed delay counts from the
 * next request on.
 */
export function serveOthers(api: FastifyInstance, { storage, settings }: Context): void {
  // The restaurant's own number for an order: known some seconds after the payment, and called out when it is ready.
  api.get<{ Querystring: { orderNumber?: string } }>('/foreignOrderNumber', (request, reply) => {
    const orders = storage.records('orders', tenantOf(request)).all();
    const order = orders.find(({ orderNumber }) => orderNumber === request.query.orderNumber);
    // An order without `pendingAt` has no number yet, nor has one whose delay isn't over: both get
    // the empty text, and so does an unknown order. The number is made from the id and stays
    // within 100 to 999: id 1234 gives 1234 % 900 = 334, and so “434”.
    const isKnown = order?.pendingAt && Date.now() >= Date.parse(order.pendingAt) + settings.pointOfSaleDelay;
    // A text of digits must arrive as text.
    return reply.type('application/json').send(JSON.stringify(isKnown ? String(100 + (order.id % 900)) : ''));
  });

  // The alarm's id is the order's number with the environment in it. Below zero, nothing went wrong.
  api.get<{ Params: { id: string } }>('/appmonitoring-alarms/:id', (request) => {
    // Keeps the first two characters and drops a capital letter, a digit if there is one, and
    // “01”: “12T20134567” becomes “1234567”. An id of another form passes unchanged and is looked
    // up as it is.
    const orderNumber = request.params.id.replace(/^(..)[A-Z]\d?01/, '$1');
    // The result is not kept: the call is there to refuse an alarm for an order that the tenant
    // doesn't have.
    found(
      storage
        .records('orders', tenantOf(request))
        .all()
        .find((order) => order.orderNumber === orderNumber),
    );
    return settings.registrationFails
      ? {
          event: {
            status: { norvaneSalesRegistrationSent: { error: 'Lost' } },
            fatal: { norvaneSalesRegistrationSent: 1 },
          },
        }
      : { event: { status: {}, fatal: { norvaneSalesRegistrationSent: -1 } } };
  });

  type FreeMeal = { Querystring: { otp?: string }; Body: { customerRelationId?: string; status?: boolean } };
  api.get<FreeMeal>('/devazuzezu/free_meal', (request) => {
    staffOf(request);
    const benefit = found(storage.records('benefits', tenantOf(request)).get(request.query.otp ?? ''));
    const { customerRelationId, freeMeal } = benefit;
    return { customerRelationId, personalDetails: { free_meal: freeMeal ? 0 : 1 } };
  });
  api.post<FreeMeal>('/devazuzezu/free_meal', (request) => {
    staffOf(request);
    const { customerRelationId, status } = request.body;
    const benefits = storage.records('benefits', tenantOf(request));
    const { id } = found(benefits.all().find((one) => one.customerRelationId === customerRelationId));
    // `status` and the stored flag are opposites. A `status` of true stores `freeMeal: false`,
    // which the GET route then reports as `free_meal: 1`.
    benefits.patch(id, { freeMeal: !status });
    return {};
  });

  type Feedback = Partial<Record<'emailAddress' | 'phoneNumber' | 'message' | 'orderNumber' | 'subject', string>>;
  // Made once, outside the handler, so that the count outlives the single request.
  const letters = createLimit(10, 60_000);
  api.post<{ Body: Feedback }>('/feedback', (request) => {
    const { emailAddress = '', phoneNumber = '', message = '', orderNumber = '', subject = '' } = request.body;
    // A part is added only where something is wrong, so an empty object means valid. The phone
    // number may be left out. The longest message that passes has 999 characters.
    const validationResult = {
      ...(!isValidEmail(emailAddress) && { emailAddress: ["'emailAddress' must be valid email."] }),
      ...(phoneNumber &&
        !isValidPhone(phoneNumber) && { phoneNumber: ["'phoneNumber' must be valid telephone number."] }),
      ...(!message.trim() && { message: ['Message is required!'] }),
      ...(message.length >= 1000 && { message: ['Message should have less than 1000 characters!'] }),
    };
    if (Object.keys(validationResult).length) {
      throw new Refusal(400, undefined, 'The feedback is not complete', { data: { validationResult } });
    }
    // Comes after the validation, so a letter that is sent back for correction doesn't use up the
    // sender's allowance.
    if (letters.isReached(request.ip)) throw new Refusal(429, 'TooManyRequests', 'Too many requests: wait a minute');
    letters.count(request.ip);
    const letter = { emailAddress, phoneNumber, message, orderNumber, subject };
    storage.records('feedback', tenantOf(request)).create(letter);
    return {};
  });
}
