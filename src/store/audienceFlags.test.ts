/*
 * Checks how facts about a customer become flags, and how targeting expressions are evaluated over
 * such flags. The flags for the expressions come from the real builder, so both halves must agree
 * on the names.
 */
import { expect, it } from 'vitest';
import { buildCustomerEvaluationData } from './audienceFlags';
import type { CustomerFacts } from './audienceFlags';
import { evaluateTargetingExpression } from './targetingExpression';

/**
 * Lists the flags that are true in the order the builder writes them, so the expected arrays must
 * keep that order too.
 */
const holding = (facts: CustomerFacts) =>
  Object.entries(buildCustomerEvaluationData(facts)).flatMap(([flag, holds]) => (holds ? [flag] : []));

// A one-time code gives `subscribed` without `isSubscribed`, a free meal needs a membership, and
// an unknown plan is neither basic nor premium.
it.each<[CustomerFacts, string[]]>([
  [{}, ['guest']],
  [{ OTP: 'code', channel: 'mobileApp' }, ['guest', 'subscribed', 'mobileApp']],
  [{ userData: { token: 'token' }, reference: { freeMeal: true } }, ['signedIn']],
  [
    { userData: { token: 'token' }, subscriptionType: 'VorlenPLUS Premium', reference: { freeMeal: true } },
    ['signedIn', 'isSubscribed', 'subscribed', 'subscribedPremium', 'freeMeal'],
  ],
  [{ subscriptionType: 'Other', channel: 'kiosk' }, ['guest', 'isSubscribed', 'subscribed']],
])('of %o hold %o', (facts, flags) => expect(holding(facts)).toEqual(flags));

/**
 * Only `signedIn` and `mobileApp` are true for this customer.
 */
const customer = buildCustomerEvaluationData({ userData: { token: 'token' }, channel: 'mobileApp' });

// The third case fixes precedence: `guest && mobileWeb || mobileApp` is true because `&&` binds
// first. Were `||` first, the false `guest` would make it false.
it.each([
  ['return signedIn && !isSubscribed', true],
  ['return (mobileApp || mobileWeb)\n && guest;', false],
  ['return guest && mobileWeb || mobileApp', true],
  ['return !(signedIn) || !!false', false],
  ['signedIn', true],
  ['', false],
  ['return ;', false],
])('%j is %s', (expression, value) => expect(evaluateTargetingExpression(customer, expression)).toBe(value));

// Comparisons, calls, numbers and inherited names such as `constructor` are outside the small
// language and throw instead of counting as false.
it.each([
  'return signedIn &&',
  'signedIn == true',
  'alert(1)',
  'constructor',
  'return (guest',
  'guest mobileApp',
  '1',
  'guest & guest',
])('refuses %j', (expression) => expect(() => evaluateTargetingExpression(customer, expression)).toThrow(SyntaxError));
