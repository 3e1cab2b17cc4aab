/** The push topics by which the phone app's customers hear of their punch card and of news for their platform. */
import { deviceNow } from '@/domain/time/now';
import { phone } from '@/platform/phone';
import type { Store } from '@/store/core';

export type PunchCardTopics = 'punchCardComplete' | 'punchCardIncomplete';

/** When a family's message goes out each day: on even weekdays to one topic, on odd ones to another. */
const messageTimes: Record<PunchCardTopics, { hour: number; minute: number }> = {
  punchCardComplete: { hour: 12, minute: 0 },
  punchCardIncomplete: { hour: 12, minute: 30 },
};
const afterMessageMs = 30_000;

const suffix = (weekday: number): string => (weekday % 2 ? 'OddDay' : 'EvenDay');

/**
 * Subscribes to the topic whose next message is a day away: what the customer has just done needs no reminder. Before
 * today's message, that is today's topic, once the message has gone out; after it, tomorrow's.
 */
export function subscribeToPunchCard({ commit, getters }: Store, family: PunchCardTopics): void {
  const { push } = phone;
  if (!push || getters.firebaseNotificationSubscriptions?.[family]) return;
  const now = deviceNow();
  const weekday = now.weekday().exec();
  const toMessage = now
    .set({ ...messageTimes[family], second: 0, millisecond: 0 })
    .diff(now)
    .exec();
  if (toMessage < 0) push.subscribe(family + suffix((weekday + 1) % 7));
  else setTimeout(() => push.subscribe(family + suffix(weekday)), toMessage + afterMessageMs);
  commit('ADD_FIREBASE_SUBSCRIPTION', family);
}

/** Customers of earlier versions may still get a daily reminder of stars that they have by now. */
export const unsubscribeReminder = (): void => phone.push?.unsubscribe('punchCardIncomplete_1200');

const isTopic = (from: unknown): from is string => typeof from === 'string' && from.includes('topic');

/** Each topic sends a customer one message: the phone leaves it then. */
export function leaveTopicsAfterMessage({ commit }: Store): void {
  phone.onDeviceReady(() =>
    phone.push?.onMessage(({ from }) => {
      if (!isTopic(from)) return;
      phone.push?.unsubscribe(from.replace('/topics/', ''));
      commit('REMOVE_FIREBASE_SUBSCRIPTION', 'punchCardComplete');
    }),
  );
}

export function subscribeToPlatform(): void {
  const platform = phone.platformId.toLowerCase();
  const topic = platform.includes('ios') ? 'ios' : /android|linux/.test(platform) ? 'android' : 'general';
  phone.push?.subscribe(topic);
}
