import { appconfig } from '@/config/appconfig';
import type { PersonData } from '@/domain/records/person';
import type { IdpService } from '@/domain/records/serverData';
import { getPersonIdFromSub } from '@/domain/values/values';
import type { Store } from '@/store/core';
import { personService } from '../personService';
import { readIdToken } from './idToken';
import { logAuthEvent } from './log';

/** What the customer entered at sign-up; forms and providers spell some fields in their own way. */
export type EnteredPerson = PersonData & {
  firstname?: string;
  lastname?: string;
  phoneNumber?: string;
  emailNewsletter?: boolean;
};

/** Takes over the customer's person record, or makes one at the first sign-in. */
export async function synchronisePerson(
  idToken: string,
  { provider }: IdpService,
  store: Store,
  entered: EnteredPerson | null | undefined,
): Promise<void> {
  const { sub, email } = readIdToken(idToken);
  if (!sub) throw new Error('Sub is not in correct format!');
  const personId = getPersonIdFromSub(sub, provider);
  // The provider knows the address best: there customers may mend the one that they have typed here.
  const person = newPerson({ ...entered, email: email || entered?.email }, personId);
  await store.dispatch('PERSON_DATA_SET', person);
  const { data } = await personService.getPersonData(appconfig.tenantId, personId, idToken);
  const found = data.person?.data?.data;
  if (found?.id) {
    await store.dispatch('PERSON_DATA_SET', found);
    return;
  }
  logAuthEvent('Vorlen- creating person inside person service', 'PersonService');
  await personService.createPerson(appconfig.tenantId, person, idToken);
}

const newPerson = (entered: EnteredPerson, personId: string): PersonData => ({
  tenantId: appconfig.tenantId,
  id: entered.id || personId,
  firstName: entered.firstname || entered.firstName,
  lastName: entered.lastname || entered.lastName,
  middleName: entered.middleName,
  phone: entered.phoneNumber || entered.phone,
  dateOfBirth: entered.dateOfBirth,
  countryCode: entered.countryCode,
  consents: { emailNewsletter: entered.emailNewsletter ?? entered.consents?.emailNewsletter },
  email: entered.email,
});
