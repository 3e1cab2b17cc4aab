/*
 * Supplies the plans, persons, memberships and benefit code of tenant 100. Persons and memberships
 * both grow from one list of guests, and the email address made from the first name is what links
 * the two. Plans, persons and benefits are fixed at load, while memberships are made by a
 * function, because their dates count from the day it is given.
 */
import type { Plan, SeedData } from '../collections';
import { uid } from '../dish';
import { dayAfter } from '../week';

/**
 * The guests below pick their plan by its place in this list, so a new order would give them other
 * memberships.
 */
export const plans: Plan[] = [
  { id: 6_807_489, tenantId: 100, fullName: 'VorlenPLUS Premium', price: 129 },
  { id: 6_807_487, tenantId: 100, fullName: 'VorlenPLUS Basic', price: 49 },
];

/** Who signs in with one of these addresses finds this membership, or none. */
const guests = [
  { firstName: 'Mette', lastName: 'Sørensen', plan: plans[1], statusText: 'active', freeMeal: true },
  { firstName: 'Peter', lastName: 'Dahl', plan: plans[0], statusText: 'active', freeMeal: false },
  { firstName: 'Aisha', lastName: 'Juhl', plan: plans[1], statusText: 'paused', freeMeal: false },
  { firstName: 'Rasmus', lastName: 'Skov' },
  {
    firstName: 'Ida',
    lastName: 'Lund',
    plan: plans[1],
    statusText: 'active',
    freeMeal: false,
    expiresIn: 9,
    errors: { payment: 'Declined' },
  },
];
/**
 * This is also the id of the membership, so no two guests may share a first name.
 */
const emailOf = ({ firstName }: (typeof guests)[number]): string => `${firstName.toLowerCase()}@example.com`;

/**
 * The index supplies the last digit of the telephone number and of the year of birth, which works
 * for ten guests at most.
 */
export const persons: SeedData['persons'] = guests.map((guest, index) => ({
  id: uid(index + 1),
  tenantId: 100,
  firstName: guest.firstName,
  lastName: guest.lastName,
  email: emailOf(guest),
  phone: `3010203${index}`,
  countryCode: '45',
  dateOfBirth: `198${index}-09-03`,
  consents: { emailNewsletter: index % 2 === 0, acceptSubscriptionTerms: !!guest.plan },
}));

export const memberships = (today: string): SeedData['memberships'] =>
  guests.flatMap((guest, index) => {
    // Whoever has no `expiresIn` gets a card that lasts 900 days; the last guest's has 9 left and
    // a payment error to show.
    const { plan, statusText = '', freeMeal, expiresIn = 900, errors = {} } = guest;
    // `flatMap` drops an empty list, so five guests give four memberships. The index still counts
    // the guest without a plan: the last one is charged after 12 + 4 = 16 days.
    if (!plan) return [];
    return {
      id: emailOf(guest),
      tenantId: 100,
      email: emailOf(guest),
      fullName: `${guest.firstName} ${guest.lastName}`,
      phone: `3010203${index}`,
      meta: { subscription: { errors } },
      subscriptionDetails: {
        status: statusText === 'active' ? 1 : 0,
        statusText,
        subscriptionPlanName: plan.fullName,
        subscriptionPrice: plan.price,
        nextChargeDate: dayAfter(today, 12 + index),
        cardDetails: { cardNumber: '4571********1234', expiryDate: dayAfter(today, expiresIn) },
        reference: { freeMeal },
      },
    };
  });

/** An employee of the partner brings this code along: `?gpOtp=goddag`. */
export const benefits: SeedData['benefits'] = [
  {
    id: 'goddag',
    tenantId: 100,
    customerRelationId: 'r-1001',
    level: 'Employee',
    freeMeal: true,
    email: 'louise@example.com',
  },
];
