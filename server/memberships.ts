/** One membership for each customer, from the first card to its end. Days that pass change it without a request. */
import { DateTime } from 'luxon';
import { randomUUID } from 'node:crypto';
import type { SubscriptionCustomerDetails } from '@/domain/records/person';
import type { Customer } from './caller';
import type { CardPage } from './data';
import { dayOf, homeZone } from './days';
import { Refusal, found } from './refusal';
import type { Storage } from './storage';

/** `chargedOn`: a day of the month. Shorter months are charged on their last day, and the next one on that day again. */
type Member = SubscriptionCustomerDetails & { id: string; chargedOn?: number };
type Details = NonNullable<SubscriptionCustomerDetails['subscriptionDetails']>;
type Card = NonNullable<Details['cardDetails']>;
/** What the customer brings back from the card page. */
export interface CardProof {
  /**
   * Made by `registerCard` when a card is stored on the page. `registered` compares it, since the
   * page's id alone proves nothing.
   */
  authorization?: string;
  paymentId?: string;
}

const today = (): string => dayOf(new Date());
const dayOfMonth = (day: string): number => Number(day.slice(8, 10));
/**
 * Adding a month cuts the day to the month's length, and `chargedOn` then restores it as far as
 * the month allows. From 2027-02-28 with 31, the sum is 28 March and the result 31 March. Without
 * `chargedOn` the day of `day` itself counts, and such a membership would stay on the 28th.
 */
function monthAfter(day: string, chargedOn = dayOfMonth(day)): string {
  const next = DateTime.fromISO(day, { zone: homeZone }).plus({ months: 1 });
  return next.set({ day: Math.min(chargedOn, next.daysInMonth!) }).toISODate()!;
}
/**
 * Days are ISO text, whose alphabetical order is that of the calendar. A day that is today is not
 * over yet, and a missing or empty one never is.
 */
const isOver = (day: string | undefined): boolean => !!day && day < today();

/**
 * Returns a copy, so a member that was read stays as it was until someone puts the new one.
 * `status` is derived from `statusText` here and must not be set by hand. Without `errors` the
 * member's `meta` stays; an empty object clears the errors.
 */
const change = (member: Member, details: Partial<Details>, errors?: Record<string, unknown>): Member => {
  const subscriptionDetails = { ...member.subscriptionDetails!, ...details };
  subscriptionDetails.status = subscriptionDetails.statusText === 'active' ? 1 : 0;
  return { ...member, ...(errors && { meta: { subscription: { errors } } }), subscriptionDetails };
};

/** What has become of a membership by today: months are charged, unless the card is too old, and cancelled ones end. */
function upToDate(member: Member): Member {
  const { statusText, nextChargeDate = '', cardDetails } = member.subscriptionDetails!;
  // Paused members and those in grace come back unchanged even when their date has passed.
  if (!isOver(nextChargeDate)) return member;
  if (statusText === 'pendingEnding') return change(member, { statusText: 'ended' });
  if (statusText !== 'active') return member;
  // The date is left at the unpaid month, so that `changeCard` can go on from there.
  if (cardDetails && cardDetails.expiryDate < nextChargeDate) {
    return change(member, { statusText: 'grace' }, { payment: 'The card has expired' });
  }
  // Each round charges one month, until the date is today or later or the card proves too old for
  // it. On 10 March a date of 5 February becomes 5 March, then 5 April, which is returned. Nothing
  // is stored here: `find` reckons this anew at each call, and only the methods that change a
  // membership write the result.
  return upToDate(change(member, { nextChargeDate: monthAfter(nextChargeDate, member.chargedOn) }));
}

const refuse = (errorCode: string, message: string): Refusal => new Refusal(409, errorCode, message);

export function createMemberships(storage: Storage) {
  // Pages of all tenants lie together under 0, so `registered` has to compare the tenant itself.
  const pages = storage.records('cardPages', 0);

  /** Ended ones are none. */
  function find(tenantId: number, { email }: Customer): Member | undefined {
    const member = storage.records('memberships', tenantId).get(email);
    const current = member?.subscriptionDetails && upToDate(member);
    return current?.subscriptionDetails?.statusText === 'ended' ? undefined : current;
  }
  const planOf = (tenantId: number, planId: unknown) =>
    found(storage.records('plans', tenantId).get(String(planId ?? '')));

  /** The card that was registered on a page of this customer's. */
  function registered(tenantId: number, customer: Customer, { authorization, paymentId = '' }: CardProof): CardPage {
    const page = pages.get(paymentId);
    // A page without a card has no authorization. Asking for one first keeps a missing value on
    // both sides from counting as equal.
    const isProof = page?.authorization && page.authorization === authorization;
    if (!isProof || page.tenantId !== tenantId || page.email !== customer.email) {
      throw new Refusal(402, 'CardNotRegistered', 'No card was registered');
    }
    return page;
  }

  return {
    find,

    openCardPage: (page: Pick<CardPage, 'tenantId' | 'email' | 'urlAccept' | 'urlCancel'>): CardPage =>
      pages.put<CardPage>({ id: randomUUID(), ...page }),
    findCardPage: (id: string): CardPage => found(pages.get(id)),
    // The first card stays: a second registration on the same page returns what is there, with the
    // authorization that was already given out.
    registerCard: (page: CardPage, card: Card): CardPage =>
      page.authorization ? page : pages.put({ ...page, card, authorization: randomUUID() }),

    /** A page that is loaded again activates again: the same card changes nothing. */
    activate(tenantId: number, customer: Customer, planId: unknown, proof: CardProof): void {
      const page = registered(tenantId, customer, proof);
      // Comes before the test for a running membership, or loading the page again would be refused
      // with AlreadyMember.
      if (page.isUsed) return;
      const plan = planOf(tenantId, planId);
      const current = find(tenantId, customer)?.subscriptionDetails?.statusText;
      // Someone whose membership is about to end may join again at once. Paused members and those
      // in grace are refused like active ones.
      if (current && current !== 'pendingEnding') throw refuse('AlreadyMember', 'The customer is a member');

      const members = storage.records('memberships', tenantId);
      const person = storage.records('persons', tenantId).get(customer.id);
      // Both writes belong together: a page marked as used without its membership would make the
      // next `activate` return early, and the customer's card would have brought nothing.
      storage.together(() => {
        pages.put({ ...page, isUsed: true });
        // Replaces an earlier record under the same email, with today as the new day of charging.
        // Joining on 31 January stores 31 as `chargedOn` and 28 February as the next date. The old
        // `reference` is read before it is overwritten.
        members.put<Member>({
          id: customer.email,
          email: customer.email,
          chargedOn: dayOfMonth(today()),
          fullName: [person?.firstName, person?.lastName].filter(Boolean).join(' '),
          ...(person?.phone && { phone: person.phone }),
          meta: { subscription: { errors: {} } },
          subscriptionDetails: {
            status: 1,
            statusText: 'active',
            subscriptionPlanName: plan.fullName,
            subscriptionPrice: plan.price,
            nextChargeDate: monthAfter(today()),
            ...(page.card && { cardDetails: page.card }),
            // Who joins again has had the free meal, or still has it.
            reference: members.get(customer.email)?.subscriptionDetails?.reference ?? { freeMeal: true },
          },
        });
      });
    },

    /** What was owed is charged on the new card. */
    changeCard(tenantId: number, customer: Customer, proof: CardProof): void {
      const { card } = registered(tenantId, customer, proof);
      const member = found(find(tenantId, customer));
      const isOwing = member.subscriptionDetails?.statusText === 'grace';
      // Back to active first, since `upToDate` charges active members only. It then catches up on
      // the missed months; a new card that is itself too old for them leads straight back to
      // grace. In other states only the card changes.
      const details = { ...(card && { cardDetails: card }), ...(isOwing && { statusText: 'active' }) };
      storage.records('memberships', tenantId).put(upToDate(change(member, details, {})));
    },

    changeState(tenantId: number, customer: Customer, type: unknown): void {
      const member = found(find(tenantId, customer));
      // Whatever is not 'pause' counts as resuming.
      const [from, to] = type === 'pause' ? ['active', 'paused'] : ['paused', 'active'];
      const { statusText, nextChargeDate } = member.subscriptionDetails!;
      // Asking for the state that already holds is no mistake and writes nothing.
      if (statusText === to) return;
      if (statusText !== from) throw refuse('MembershipNotRunning', `A membership that is ${statusText} stays so`);
      // Nothing is charged for the months of the pause.
      const isPaidFor = to === 'paused' || !isOver(nextChargeDate);
      // Resumed before its date, a membership keeps that date, as the month was paid for. Resumed
      // after it, the next charge is a month from today: a pause past 5 April that ends on 20 June
      // gives 20 July, and 20 becomes the day of charging below.
      const details = { statusText: to!, ...(!isPaidFor && { nextChargeDate: monthAfter(today()) }) };
      const chargedOn = isPaidFor ? member.chargedOn : dayOfMonth(today());
      storage
        .records('memberships', tenantId)
        .put<Member>({ ...change(member, details), ...(chargedOn && { chargedOn }) });
    },

    /** The month that was paid for stays the customer's. */
    cancel(tenantId: number, customer: Customer): Member {
      const member = found(find(tenantId, customer));
      const { nextChargeDate } = member.subscriptionDetails!;
      // From here on the date is the last day, not a charge. A paused or unpaid membership whose
      // date has passed ends with today instead.
      const end = isOver(nextChargeDate) ? today() : nextChargeDate;
      const ending = change(member, { statusText: 'pendingEnding', ...(end && { nextChargeDate: end }) });
      return storage.records('memberships', tenantId).put(ending);
    },

    switchPlan(tenantId: number, customer: Customer, planId: unknown): void {
      const member = found(find(tenantId, customer));
      const { fullName, price } = planOf(tenantId, planId);
      if (member.subscriptionDetails?.statusText !== 'active') {
        throw refuse('MembershipNotRunning', 'Only a running membership changes its plan');
      }
      // The date stays, so the new price applies from the next charge.
      const details = { subscriptionPlanName: fullName, subscriptionPrice: price };
      storage.records('memberships', tenantId).put(change(member, details));
    },
  };
}
export type Memberships = ReturnType<typeof createMemberships>;
