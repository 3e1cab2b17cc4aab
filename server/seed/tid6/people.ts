import type { SeedData } from '../collections';
import { uid } from '../dish';

/** Who signs in with one of these addresses finds a card that is nearly full, full, or empty. */
const guests = [
  { firstName: 'Sofie', lastName: 'Holm', stars: 5 },
  { firstName: 'Magnus', lastName: 'Kjær', stars: 6 },
  { firstName: 'Ida', lastName: 'Lund', stars: 0 },
];

export const persons: SeedData['persons'] = guests.map(({ firstName, lastName }, index) => ({
  id: uid(index + 1),
  tenantId: 6,
  firstName,
  lastName,
  email: `${firstName.toLowerCase()}@example.com`,
  phone: `2010203${index}`,
  countryCode: '45',
  dateOfBirth: `199${index}-05-17`,
  consents: { emailNewsletter: index === 0 },
}));

/** A star for each menu that they bought. */
export const punches = guests.flatMap(({ stars }, index) =>
  Array.from({ length: stars }, (_, star) => ({
    id: `${index + 1}-${star + 1}`,
    tenantId: 6,
    customer: uid(index + 1),
    punchCardRuleId: 1,
  })),
);
