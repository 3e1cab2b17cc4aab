import type { HttpResponse } from './http';
import { httpClient } from './httpClient';
import { asCustomer } from './request';

export interface UserDeletion {
  auth0Management?: {
    data?: {
      data?: {
        /** 1 = removed */
        appUsersModelDeletionRes?: number;
        /** 204 = removed */
        personServiceDeletionRes?: number;
      };
    };
  };
}

/** Removes the customer's account, at the identity provider as in the person service. */
export const deleteUserFromIdp = (tenantId: number, idToken: string | null): Promise<HttpResponse<UserDeletion>> =>
  httpClient.delete('/auth0-management/remove', { params: { tenantId }, headers: asCustomer(idToken) });
