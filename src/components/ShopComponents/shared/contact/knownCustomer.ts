/** What is known of a customer before anything is typed. */
import type { PersonData } from '@/domain/records/person';
import { danishDigits } from '@/domain/values/phoneDigits';
import { readIdToken } from '@/services/identity/idToken';
import type { StoreGetters } from '@/store/core';

export const fullName = ({ firstName, lastName }: PersonData): string | undefined =>
  firstName && [firstName, lastName].filter(Boolean).join(' ');

/** Eight digits, as the field writes them; a number of another country does not fit there. */
export function danishPhone({ phone = '' }: PersonData): string | undefined {
  const digits = danishDigits(phone);
  return /^\d{8}$/.test(digits) ? digits : undefined;
}

/** Whoever has signed in need not type the address again. */
export const signedInEmail = ({ featureToggles, userIdpToken, userLoggedIn }: StoreGetters): string | undefined =>
  featureToggles['copyLoginEmailToCartUserData'] && userLoggedIn ? readIdToken(userIdpToken).email : undefined;
