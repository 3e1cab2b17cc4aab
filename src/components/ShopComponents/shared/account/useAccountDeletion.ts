import { computed, ref } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import { appconfig } from '@/config/appconfig';
import { currentRoute, goTo, nameOf } from '@/platform/navigation';
import { clientLoggingService } from '@/services/clientLoggingService';
import { deleteUserFromIdp } from '@/services/deleteUserFromIdp';
import { readIdToken } from '@/services/identity/idToken';
import { loggerService } from '@/services/loggerService';
import { personService } from '@/services/personService';
import { useStore } from '@/store/core';
import { useAttempts } from '../membership/useAttempts';
import { useSignOut } from './useSignOut';

export interface AccountDeletion {
  /** The address of the account that goes. */
  email: ComputedRef<string | undefined>;
  /** The customer is being asked. */
  isAsking: Ref<boolean>;
  /** Why the account is still there; empty before a try. */
  problem: Ref<string>;
  /** Deletes the account, signs the customer out and leads home. After a failure everything is as before. */
  deleteAccount: () => Promise<void>;
}

export function useAccountDeletion(): AccountDeletion {
  const { getters } = useStore();
  const { signOut } = useSignOut();
  const { problem, attempt } = useAttempts();
  const isAsking = ref(false);
  const email = computed(() => readIdToken(getters.applicationUserIdpToken).email || getters.personData?.email);

  /** Nobody waits for the log, and the client reports its failures. */
  function log(message: string, eventCategory: string, data: Record<string, unknown>): void {
    const event = { message, eventName: nameOf(currentRoute()), eventCategory, eventDomain: 'UserAuth', data };
    void loggerService.logEvent(event).catch(() => undefined);
  }

  /** In doubt there is one: only who surely has no account is signed out without deleting it. */
  async function personExists(): Promise<boolean> {
    if (!email.value) return true;
    const { person } = (await personService.verifyPersonExistsByEmail(appconfig.tenantId, email.value)).data;
    const isAnswered = person?.success === true;
    if (!isAnswered) void clientLoggingService.postErrorToServer({ msg: 'Person service not available.' });
    const exists = !isAnswered || person.data?.data?.personExists === true;
    log(`Vorlen- checking if person exists in person service: ${exists}`, 'PersonService', { personExists: exists });
    return exists;
  }

  async function removeAccount(): Promise<void> {
    const { data } = await deleteUserFromIdp(appconfig.tenantId, getters.applicationUserIdpToken);
    const results = data.auth0Management?.data?.data ?? {};
    const { appUsersModelDeletionRes, personServiceDeletionRes } = results;
    const isDeleted = appUsersModelDeletionRes === 1 || personServiceDeletionRes === 204;
    const message =
      `Vorlen- user deletion finished ${isDeleted ? 'successfully' : 'unsuccessfully'}: ` +
      `appUsersModelDeletionRes-${appUsersModelDeletionRes}&personServiceDeletionRes-${personServiceDeletionRes}`;
    if (!isDeleted) throw new Error(message);
    log(message, 'UserDeletion', { ...results });
  }

  const deleteAccount = () =>
    attempt('shopComponents.gt2.accountNotDeleted', async () => {
      if (await personExists()) await removeAccount();
      // The account is gone, and the device forgets it whatever the provider answers.
      await signOut().catch((failure: unknown) => clientLoggingService.postErrorToServer(failure));
      await goTo('/');
    }).finally(() => (isAsking.value = false));

  return { email, isAsking, problem, deleteAccount };
}
