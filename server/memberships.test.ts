/*
 * Leads memberships through their states with a clock that is set by hand, over one storage in
 * memory that the tests share. Each test begins on 5 January 2027 without a membership for the
 * customer. `register` goes the customer's way through the card page and returns the proof that
 * `activate` and `changeCard` ask for; `standing` reads state, plan and next date back through
 * `find`, which is where passed days take effect.
 */
import { afterAll, beforeEach, expect, it, vi } from 'vitest';
import { createMemberships } from './memberships';
import { openStorage } from './storage';

const storage = openStorage(':memory:');
const memberships = createMemberships(storage);
const anna = { id: 'a1', email: 'anna@example.com' };
storage.records('plans', 100).put({ id: 1, tenantId: 100, fullName: 'VorlenPLUS Basic', price: 49 });
storage.records('plans', 100).put({ id: 2, tenantId: 100, fullName: 'VorlenPLUS Premium', price: 129 });

const register = (expiryDate = '2030-12-31', email = anna.email) => {
  const page = memberships.openCardPage({ tenantId: 100, email, urlAccept: '', urlCancel: '' });
  const { id: paymentId, authorization } = memberships.registerCard(page, {
    cardNumber: '4571********2027',
    expiryDate,
  });
  return { paymentId, ...(authorization && { authorization }) };
};
const standing = () => {
  const details = memberships.find(100, anna)?.subscriptionDetails;
  return details && [details.statusText, details.subscriptionPlanName, details.nextChargeDate];
};
/**
 * 11:00 UTC is midday or 13:00 in Denmark, so the Danish day is the day that was given.
 */
const on = (day: string) => void vi.setSystemTime(`${day}T11:00:00Z`);

beforeEach(() => {
  storage.records('memberships', 100).remove(anna.email);
  vi.useFakeTimers({ toFake: ['Date'] });
  on('2027-01-05');
});
afterAll(() => {
  vi.useRealTimers();
  storage.close();
});

it('leads one membership from its card to its end', () => {
  const card = register();
  memberships.activate(100, anna, 1, card);
  expect(standing()).toEqual(['active', 'VorlenPLUS Basic', '2027-02-05']);
  on('2027-03-10');
  // 5 February and 5 March have both passed, so two months were charged between the two looks.
  expect(standing()).toEqual(['active', 'VorlenPLUS Basic', '2027-04-05']);
  memberships.switchPlan(100, anna, 2);
  memberships.changeState(100, anna, 'pause');
  on('2027-06-20');
  expect(standing()).toEqual(['paused', 'VorlenPLUS Premium', '2027-04-05']);
  memberships.changeState(100, anna, 'resume');
  // 5 April passed during the pause, so the count begins again on the day of resuming, 20 June.
  expect(standing()).toEqual(['active', 'VorlenPLUS Premium', '2027-07-20']);
  memberships.cancel(100, anna);
  expect(standing()).toEqual(['pendingEnding', 'VorlenPLUS Premium', '2027-07-20']);
  // On 20 July itself the membership still runs: a date is over only on the day after.
  on('2027-07-21');
  expect(standing()).toBeUndefined();

  // The page that thanks for the first membership is loaded again: that card begins no second one.
  memberships.activate(100, anna, 1, card);
  expect(standing()).toBeUndefined();
  memberships.activate(100, anna, 1, register());
  expect(standing()).toEqual(['active', 'VorlenPLUS Basic', '2027-08-21']);
});

it('charges who joined on the 31st on the last day of a short month, and on the 31st again after it', () => {
  on('2027-01-31');
  memberships.activate(100, anna, 1, register());
  const charges = ['2027-01-31', '2027-03-01', '2027-04-01'].map((day) => {
    on(day);
    return standing()?.[2];
  });
  // The 31st is remembered: February is cut to 28, March gets 31 again, April is cut to 30.
  expect(charges).toEqual(['2027-02-28', '2027-03-31', '2027-04-30']);
});

it('stops charging a card that has expired, until there is another', () => {
  memberships.activate(100, anna, 1, register('2027-03-01'));
  on('2027-04-10');
  // The charge of 5 February came before the card's last day, 1 March. That of 5 March did not,
  // and its date stays as what is owed.
  expect(standing()).toEqual(['grace', 'VorlenPLUS Basic', '2027-03-05']);
  expect(memberships.find(100, anna)?.meta?.subscription?.errors).not.toEqual({});
  memberships.changeCard(100, anna, register());
  // The new card pays for 5 March and 5 April at once.
  expect(standing()).toEqual(['active', 'VorlenPLUS Basic', '2027-05-05']);
  expect(memberships.find(100, anna)?.meta?.subscription?.errors).toEqual({});
});

it('takes no card but one that the customer has registered', () => {
  const { paymentId, authorization } = register('2030-12-31', 'bo@example.com');
  // In order: no proof, a page without its authorization, a wrong one, and a right one that
  // belongs to another customer.
  const proofs = [
    {},
    { paymentId },
    { paymentId, authorization: 'guessed' },
    { paymentId, authorization: authorization! },
  ];
  for (const proof of proofs) expect(() => memberships.activate(100, anna, 1, proof)).toThrow('No card');
  expect(standing()).toBeUndefined();
});
