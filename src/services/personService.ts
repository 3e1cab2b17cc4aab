import type { PersonData } from '@/domain/records/person';
import type { HttpResponse } from './http';
import { httpClient } from './httpClient';
import { asCustomer, path } from './request';
import { session } from './session';

type Answer<T = unknown> = Promise<HttpResponse<T>>;

/** The person service's answer, wrapped by the server; without an `id` there is no such person yet. */
export interface PersonAnswer {
  person?: { success?: boolean; data?: { data?: PersonData } };
}
export interface PersonExistsAnswer {
  person?: {
    /** False: the person service can't be reached. */
    success?: boolean;
    data?: {
      data?: { personExists?: boolean };
      devazuZezuData?: { devazuZezuEmailExists?: boolean };
    };
  };
}

export const personService = Object.freeze({
  baseUrl: '/person',

  /** Whose record is made, changed or deleted is decided by the token. */
  createPerson: (tenantId: number, person: PersonData, idToken = session.customerToken()): Answer =>
    httpClient.post(path`/person?tenantId=${tenantId}`, person, { headers: asCustomer(idToken) }),
  /** For callers outside. */
  deletePerson: (tenantId: number, id: string, idToken = session.customerToken()): Answer =>
    httpClient.delete(path`/person/${id}`, { params: { tenantId }, headers: asCustomer(idToken) }),
  updatePerson: (tenantId: number, idToken: string, data: PersonData): Answer =>
    httpClient.put(path`/person/${idToken}`, data, { params: { tenantId }, headers: asCustomer(idToken) }),
  getPersonData: (tenantId: number, personId: string, idToken: string): Answer<PersonAnswer> =>
    httpClient.get(path`/person/${personId}`, { params: { tenantId }, headers: asCustomer(idToken) }),

  /** The server decodes the address once more than the query's own encoding asks for. */
  verifyPersonExistsByEmail: (tenantId: number, email: string): Answer<PersonExistsAnswer> =>
    httpClient.get('/person', { params: { tenantId, email: encodeURIComponent(email) } }),
});
