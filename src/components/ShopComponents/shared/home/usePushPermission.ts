import { onMounted, ref } from 'vue';
import type { Ref } from 'vue';
import { phone } from '@/platform/phone';
import { useStore } from '@/store/core';
import type { Store, StoreGetters } from '@/store/core';

export interface PushPermission {
  /** The question whether the customer wants notifications is open. */
  isAsking: Ref<boolean>;
  /** Opens it in the iOS app, if it is due and notifications are not allowed yet. */
  askIfDue: () => Promise<void>;
}

const mostQuestions = 3;

/** `isDue` is the screen's own rule; all screens together ask four times at most. */
export function usePushPermission(isDue: (getters: StoreGetters) => boolean): PushPermission {
  const { commit, getters } = useStore();
  const isAsking = ref(false);

  async function askIfDue(): Promise<void> {
    if (phone.platformId.toLowerCase() !== 'ios' || !phone.push || (await phone.push.hasPermission())) return;
    const { notificationsDialogShownCount = Infinity, nativePermissionsDialogShown } = getters;
    if (notificationsDialogShownCount > mostQuestions || nativePermissionsDialogShown || !isDue(getters)) return;
    isAsking.value = true;
    commit('INCREMENT_NOTIFICATIONS_DIALOG_COUNTER');
  }
  return { isAsking, askIfDue };
}

/** For home pages: each showing in the phone app counts, and the first and the tenth ask. */
export function usePushPermissionAtHome(): Pick<PushPermission, 'isAsking'> {
  const { commit } = useStore();
  const { isAsking, askIfDue } = usePushPermission(({ appOpenedCounter = 0 }) => [1, 10].includes(appOpenedCounter));
  onMounted(() =>
    phone.onDeviceReady(() => {
      commit('INCREMENT_APP_OPENED_COUNTER');
      void askIfDue();
    }),
  );
  return { isAsking };
}

/** Brings up the system's own question. Once it is answered, in whatever way, no screen asks again. */
export async function requestPushPermission({ commit }: Store): Promise<void> {
  if (!phone.push) return;
  await phone.push.requestPermission();
  commit('SET_NATIVE_PERMISSIONS_DIALOG_SHOWN');
}
