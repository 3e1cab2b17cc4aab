/** What the platform keeps of its customers: person, punches, and goods that wait for the next order. */
import type { FastifyInstance, FastifyRequest } from 'fastify';
import type { PersonData } from '@/domain/records/person';
import type { ProductSelectionData } from '@/domain/records/selection';
import { customerOf, tenantOf } from '../caller';
import type { Context } from '../context';
import type { Collections } from '../data';
import { createLimit } from '../limits';
import { addPrizes } from '../orders/keptPrizes';
import { Refusal, found } from '../refusal';

type OfPerson = { Body: PersonData };

export function serveCustomers(api: FastifyInstance, { storage }: Context): void {
  // One count per address, shared by the person look-up and by reading and writing the newsletter:
  // requests to one use up the allowance of the others.
  const lookUps = createLimit(60, 60_000);
  /** Addresses tell who is a customer here: nobody may try many. */
  const seldom = (request: FastifyRequest): void => {
    // The check comes before the count, so a request that is refused does not add to it.
    if (lookUps.isReached(request.ip)) throw new Refusal(429, 'TooManyRequests', 'Too many requests: wait a minute');
    lookUps.count(request.ip);
  };

  api.post('/app-users', (request) => ({ success: !!customerOf(request) }));
  api.get('/app-users/logOut', (request) => {
    const { id } = customerOf(request);
    const renewals = storage.records('renewals', tenantOf(request));
    // Each renewal of this customer goes, not just one for the device that asks.
    for (const renewal of renewals.all()) if (renewal.subject === id) renewals.remove(renewal.id);
    return {};
  });

  const persons = (request: FastifyRequest) => storage.records('persons', tenantOf(request));
  // Reading and saving answer in the same nested shape, which clients unwrap in one way.
  const personAnswer = (data: unknown) => ({ person: { success: true, data: { data } } });

  api.get<{ Querystring: { email?: string } }>('/person', (request) => {
    seldom(request);
    const email = decoded(request.query.email).toLowerCase();
    const is = (one: { email?: string }) => one.email?.toLowerCase() === email;
    const devazuZezuEmailExists = storage.records('benefits', tenantOf(request)).all().some(is);
    return {
      person: {
        success: true,
        data: {
          data: { personExists: persons(request).all().some(is) },
          devazuZezuData: { devazuZezuEmailExists },
        },
      },
    };
  });

  // Who it is about is what the token says; the address holds the same, or the token itself.
  api.get('/person/:id', (request) => personAnswer(persons(request).get(customerOf(request).id) ?? {}));
  const save = (request: FastifyRequest<OfPerson>) => {
    const { id, email } = customerOf(request);
    const old = persons(request).get(id);
    // Order decides here. The old record is the base, the permitted fields of the body go over it,
    // and `id`, `tenantId` and `email` come last so that a body can not set them. A stored email
    // stays even when the token brings another; the token's is used just when there is none.
    const person = { ...old, ...personOnly(request.body), id, tenantId: tenantOf(request), email: old?.email ?? email };
    return personAnswer(persons(request).put(person));
  };
  api.post<OfPerson>('/person', save);
  // `:idToken` is not read: `save` takes the customer from `customerOf`, as for a new person.
  api.put<OfPerson>('/person/:idToken', save);

  /** The account with all that was kept for it. What the shops need of old orders stays with them. */
  api.delete('/auth0-management/remove', (request) => {
    const { id, email } = customerOf(request);
    const tenantId = tenantOf(request);
    const records = <Name extends keyof Collections>(name: Name) => storage.records(name, tenantId);
    // The removals run as one group. The callback returns what removing the person gave, and that
    // becomes `wasPerson`, so this removal has to stay the one that is returned.
    const wasPerson = storage.together(() => {
      const renewals = records('renewals');
      for (const renewal of renewals.all()) if (renewal.subject === id) renewals.remove(renewal.id);
      // Gifts and punches have ids of their own and name their customer in a field, so they are
      // searched. The records further down are removed by key.
      for (const kept of [records('gifts'), records('punches')]) {
        for (const one of kept.all()) if (one.customer === id) kept.remove(one.id);
      }
      // Mind the keys: `tempOrders` and `persons` go by customer id, `memberships` and `accounts`
      // by email.
      records('tempOrders').remove(id);
      records('memberships').remove(email);
      records('accounts').remove(email);
      return records('persons').remove(id);
    });
    // These codes are part of the body. An account without a person record gives 404 here, while
    // the request itself still succeeds.
    const data = { appUsersModelDeletionRes: 1, personServiceDeletionRes: wasPerson ? 204 : 404 };
    return { auth0Management: { data: { data } } };
  });

  api.get('/user-punch-cards', (request) => {
    const { id } = customerOf(request);
    const punches = storage.records('punches', tenantOf(request)).all();
    // There is one entry per punch, not per card: three punches on one rule give the same
    // `punchCardRuleId` three times, and the number of entries is the number of punches.
    return punches.filter(({ customer }) => customer === id).map(({ punchCardRuleId }) => ({ punchCardRuleId }));
  });
  api.patch<{ Params: { ruleId: string } }>('/user-punch-cards/:ruleId', (request) => {
    const { id: customer } = customerOf(request);
    const tenantId = tenantOf(request);
    const rule = found(storage.records('punchCardRules', tenantId).get(request.params.ruleId));
    const punches = storage.records('punches', tenantId);
    // A rule that names no number counts as 0, which is refused below; otherwise a card without
    // punches would earn a gift.
    const needed = rule.numberOfPunchesRequiredForGift ?? 0;
    const own = punches.all().filter((one) => one.customer === customer && one.punchCardRuleId === rule.id);
    if (!rule.isActive || !needed || own.length < needed) {
      throw new Refusal(409, 'PunchCardIncomplete', 'There are not enough punches for a gift');
    }
    storage.together(() => {
      // Only the punches that the gift costs are used up. With 10 needed and 12 owned, 10 are
      // removed and 2 count towards the next gift.
      for (const { id } of own.slice(0, needed)) punches.remove(id);
      const productIds = (rule.gifts ?? []).map(({ giftId }) => giftId);
      // The punches go and the gift comes in the same group, so neither step should be moved out
      // of it. A rule without `gifts` gives a gift with an empty product list.
      storage.records('gifts', tenantId).create({ customer, productIds });
    });
    return {};
  });

  interface TempOrder {
    productSelections: unknown;
    /** One, or a list. */
    auxiliaryProductSelection?: ProductSelectionData | ProductSelectionData[] | null;
    tempOrderOptions: unknown;
  }
  // The customer's id is the key, so each customer has at most one waiting order, and a new one
  // takes the place of the old.
  const tempOrders = (request: FastifyRequest) => storage.records('tempOrders', tenantOf(request));
  api.get('/temp-orders', (request) => tempOrders(request).get(customerOf(request).id) ?? {});
  api.post<{ Body: TempOrder }>('/temp-orders', (request) => {
    // The body is read before the customer is known, because the demonstration returns without
    // asking for one.
    const { productSelections, auxiliaryProductSelection, tempOrderOptions } = request.body;
    // The demonstration has no accounts: a prize stays in the basket, and nowhere else.
    if (tenantOf(request) === 1) return {};
    const { id } = customerOf(request);
    const kept = tempOrders(request).get(id)?.auxiliaryProductSelection;
    // Selections and options are replaced by the new ones, but prizes are added to those already
    // kept. `flat` turns null into an empty list, and one prize or a list of them into a list.
    const prizes = addPrizes(kept, [auxiliaryProductSelection ?? []].flat());
    return tempOrders(request).put({
      id,
      productSelections,
      auxiliaryProductSelection: prizes,
      tempOrderOptions,
    });
  });

  type Member = { params: { email: string; status?: string; mergeFields?: { FNAME?: string; PHONE?: string } } };
  const members = (request: FastifyRequest) => storage.records('newsletterMembers', tenantOf(request));
  api.get<{ Querystring: { email?: string } }>('/mailchimp-newsletter', (request, reply) => {
    seldom(request);
    const member = members(request).get(decoded(request.query.email).toLowerCase());
    // An address that is not on the list gets 204 with no body, not an error.
    return member ? { status: member.status, mergeFields: member.mergeFields } : reply.code(204).send();
  });
  const subscribe = (request: FastifyRequest<{ Body: Member }>) => {
    seldom(request);
    const { email, status = 'subscribed', mergeFields = {} } = request.body.params;
    // This asks for an "@" with something on both sides and no white space. A missing email is
    // tested as the text "undefined", which has no "@", and is refused too.
    if (!/^\S+@\S+$/.test(email)) throw new Refusal(400, 'MailchimpApiError', 'This is no address');
    const { FNAME, PHONE } = mergeFields;
    // The address in lower case is the id, so subscribing again overwrites the earlier entry. Of
    // `mergeFields` just these two are stored.
    members(request).put({ id: email.toLowerCase(), status, mergeFields: { FNAME, PHONE } });
    return {};
  };
  api.post<{ Body: Member }>('/mailchimp-newsletter', subscribe);
  api.put<{ Body: Member }>('/mailchimp-newsletter', subscribe);
}

/** Some addresses arrive encoded once more. */
function decoded(text = ''): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

/**
 * The fields that customers may write themselves. Another field of a body is dropped without an
 * error, so a new one has to be added here to be saved.
 */
const fields = ['firstName', 'middleName', 'lastName', 'phone', 'countryCode', 'dateOfBirth', 'consents'] as const;
/**
 * A field that is undefined is left out, so that spreading the result keeps the stored value. Null
 * passes and overwrites it.
 */
const personOnly = (data: PersonData): Partial<PersonData> =>
  Object.fromEntries(fields.filter((field) => data[field] !== undefined).map((field) => [field, data[field]]));
