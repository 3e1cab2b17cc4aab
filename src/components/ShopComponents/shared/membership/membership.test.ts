/*
 * Checks the age limit and the view of a membership against a fixed clock. Both work with calendar
 * days in local time, so the cases sit right at the edge of a day: one birthday is today and the
 * next tomorrow, and one card is just inside the warning period and another just outside.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { membershipView } from './membershipView';
import { isOldEnough } from './subscriptionHelpers';

// One second past midnight on 1 March 2027, local time. Only Date is faked; timers go on as usual.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date(2027, 2, 1, 0, 0, 1) }));
afterEach(() => void vi.useRealTimers());

// Born on 1 March 2009 is 18 since one second ago, born a day later is not yet. 29 February 2027
// rolls over to 1 March, which has begun. A date without its day gives NaN, and no comparison with
// that is true.
it.each([
  ['2009-03-01T00:00:00.000Z', true],
  ['2009-03-02', false],
  // There is no such day in 2027.
  ['2009-02-29', true],
  ['2009-03', false],
  [undefined, false],
])('who was born on %s may join: %s', (dateOfBirth, may) => {
  expect(isOldEnough({ email: 'anna@example.com', dateOfBirth })).toBe(may);
});
it('asks nobody for a birth date of whom nothing is known', () => expect(isOldEnough(undefined)).toBe(true));

const toggles = { subscriptionPaymentUpdate: true, subscriptionUpgradeDowngrade: true };
/**
 * Details replace the defaults one level deep: whoever passes cardDetails has to pass all of them.
 */
const view = (details: object, meta = {}, on: Partial<typeof toggles> = toggles) =>
  membershipView(
    {
      meta,
      subscriptionDetails: {
        status: 1,
        statusText: 'active',
        subscriptionPlanName: 'VorlenPLUS Basic',
        cardDetails: { cardNumber: '4571********1234', expiryDate: '2027-03-16' },
        ...details,
      },
    },
    on,
  );

// Fifteen days before 16 March is midnight of 1 March, a second ago, so the expiry date is shown.
it('offers a running membership everything', () => {
  expect(view({})).toMatchObject({
    state: 'running',
    cardNumber: '4571 XXXX XXXX 1234',
    cardExpires: '2027-03-16',
    upgradesTo: 'VorlenPLUS Premium',
    downgradesTo: undefined,
    hasPaymentProblem: false,
  });
  // Only pendingEnding and paused have states of their own; "cancelled" counts as running and may
  // still switch plans.
  expect(view({ statusText: 'cancelled', subscriptionPlanName: 'VorlenPLUS Premium' })).toMatchObject({
    state: 'running',
    upgradesTo: undefined,
    downgradesTo: 'VorlenPLUS Basic',
  });
});

// A switch needs the toggle, a running membership and a plan that is in the table; each row lacks
// one of these. The paused one is still warned about its card, while the ending one can't change
// it.
it.each([
  ['a paused one', { statusText: 'paused' }, toggles, { state: 'paused', cardExpires: '2027-03-16' }],
  ['an ending one', { statusText: 'pendingEnding' }, toggles, { state: 'ending', canChangeCard: false }],
  ['an unknown plan', { subscriptionPlanName: 'VorlenPLUS Employee' }, toggles, { state: 'running' }],
  ['a brand that changes nothing', {}, {}, { canChangeCard: false, cardExpires: undefined }],
])('offers %s no other plan', (_name, details, on, expected) => {
  expect(view(details, {}, on)).toMatchObject({ upgradesTo: undefined, downgradesTo: undefined, ...expected });
});

// For 17 March the warning starts on 2 March, which is tomorrow, so there is none yet. One entry
// among the errors is enough for a payment problem, whatever it says.
it('warns of a card from 15 days before its end on, and of a failed payment', () => {
  const cardDetails = { cardNumber: '4571********1234', expiryDate: '2027-03-17' };
  expect(view({ cardDetails }, { subscription: { errors: { payment: 'declined' } } })).toMatchObject({
    cardExpires: undefined,
    hasPaymentProblem: true,
  });
});
