/*
 * Keeps two records of one form, the customer's own and the one gathered during sign-up. Answers
 * from outside pass through the set actions, which bring them to that form before the mutation of
 * the same name stores them. An update goes to the person service first and reaches the store only
 * when that has succeeded.
 */
import { appconfig } from '@/config/appconfig';
import type { PersonData } from '@/domain/records/person';
import type { PersonAnswer, PersonState } from '../contracts/customer';
import { defineModule } from '../core';

/** The customer's record at the person service, and that of whoever is about to become one. */
export const person = defineModule<PersonState>({
  state: () => ({ persistedData: {} }),
  getters: {
    personData: ({ persistedData }) => persistedData.personData,
    signUpData: ({ persistedData }) => persistedData.signUpData,
  },
  mutations: {
    // The whole persisted part is replaced, so sign-up data ends as soon as a person is set.
    PERSON_DATA_SET: (state, data) => void (state.persistedData = { personData: { ...data } }),
    SIGN_UP_DATA_SET: ({ persistedData }, data) => void (persistedData.signUpData = { ...data }),
    PERSON_DATA_CLEAR: (state) => void (state.persistedData = {}),
  },
  actions: {
    // A failure is told by the result null, not by an exception; success gives undefined.
    async PERSON_DATA_UPDATE({ commit, getters }, fields) {
      const stored = getters.personData;
      const merged = { ...stored, ...fields };
      try {
        // The service's code loads with the first update. The import stands inside the try, so
        // failing to load it also gives null.
        const { personService } = await import('@/services/personService');
        await personService.updatePerson(
          appconfig.tenantConfig.tenantId,
          getters.applicationUserIdpToken ?? '',
          merged,
        );
      } catch {
        return null;
      }
      // The spread above replaces consents as a whole. Here they are merged one by one: a stored
      // emailNewsletter stays when only acceptSubscriptionTerms is given.
      const consents = (stored?.consents || merged.consents) && { ...stored?.consents, ...merged.consents };
      commit('PERSON_DATA_SET', { ...merged, consents });
    },
    PERSON_DATA_SET: ({ commit, getters }, answer) => commit('PERSON_DATA_SET', personOf(answer, getters.personData)),
    SIGN_UP_DATA_SET: ({ commit, getters }, answers) =>
      commit('SIGN_UP_DATA_SET', personOf(answers, getters.signUpData)),
    PERSON_DATA_CLEAR: ({ commit }) => commit('PERSON_DATA_CLEAR'),
  },
});

/** One form for what the person service and the identity providers call differently. */
function personOf(answer: PersonAnswer, stored?: PersonData): PersonData {
  // The test is for presence, not for truth: a false directly on the answer must win over a true
  // in its consents.
  const consent = (name: keyof NonNullable<PersonData['consents']>) =>
    name in answer ? answer[name] : answer.consents?.[name];
  // Only the fields named here are kept. An empty text counts as missing, so the other spelling is
  // tried; of the stored record, just the email is used as a fallback.
  return {
    firstName: answer.firstname || answer.firstName,
    lastName: answer.lastname || answer.lastName,
    middleName: answer.middleName,
    phone: answer.phoneNumber || answer.phone,
    countryCode: (answer.countryCode ?? '').toLowerCase(),
    email: (answer.email || stored?.email || '').toLowerCase(),
    dateOfBirth: answer.dateOfBirth || answer.birthDate || birthDay(answer),
    consents: {
      emailNewsletter: consent('emailNewsletter'),
      acceptSubscriptionTerms: consent('acceptSubscriptionTerms'),
      acceptForbiddenWithdrawal: consent('acceptForbiddenWithdrawal'),
    },
  };
}

/**
 * Year 1990, month 3 and day 7 give 1990-03-07T00:00:00.000Z. If one part is missing, there is no
 * date rather than half of one.
 */
function birthDay({ year, month, day }: PersonAnswer): string | undefined {
  if (!year || !month || !day) return undefined;
  const twoDigits = (number: string | number) => String(number).padStart(2, '0');
  return `${year}-${twoDigits(month)}-${twoDigits(day)}T00:00:00.000Z`;
}
