/*
 * Checks when and to which topic a punch card subscription goes out, and how a topic is left once
 * its message arrives. Every test opens a fresh store beside a fake phone, whose push functions
 * record their calls; the timed cases then move a fake clock.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { fakePhone } from '@/platform/phone/fakePhone';
import { openStore } from '@/store/testStore';
import { leaveTopicsAfterMessage, subscribeToPunchCard } from './pushTopics';

// Hoisted above the imports, so that modules which read these globals while loading already find
// them.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'mobileApp' }));

type Message = { from?: unknown };

beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
});

async function open() {
  let receive: (message: Message) => void = () => undefined;
  const push = {
    hasPermission: async () => true,
    requestPermission: async () => true,
    subscribe: vi.fn(),
    unsubscribe: vi.fn(),
    onMessage: (handler: typeof receive) => void (receive = handler),
  };
  fakePhone({ push });
  const { store } = await openStore();
  // Wrapped, because `receive` is replaced when the store's side registers its handler; handing
  // out the variable itself would fix the empty function.
  return { push, store, receive: (message: Message) => receive(message) };
}

// 2027-01-09 is a Saturday.
it.each([
  ['punchCardComplete', '2027-01-09T14:00', 0, 'punchCardCompleteEvenDay'],
  ['punchCardComplete', '2027-01-10T14:00', 0, 'punchCardCompleteOddDay'],
  ['punchCardComplete', '2027-01-11T11:59:30', 60, 'punchCardCompleteOddDay'],
  ['punchCardIncomplete', '2027-01-12T12:15', 930, 'punchCardIncompleteEvenDay'],
] as const)('subscribes to %s of %s after %i s', async (family, now, seconds, topic) => {
  const { push, store } = await open();
  vi.useFakeTimers({ now: new Date(now) });
  subscribeToPunchCard(store, family);
  // The first call marks the family in the store even while its timer waits, so the second must
  // add nothing.
  subscribeToPunchCard(store, family);
  // Stops one millisecond short: Tuesday 12:15 is 900 s before 12:30, and 30 s more make 930.
  vi.advanceTimersByTime(Math.max(0, seconds * 1000 - 1));
  expect(push.subscribe).toHaveBeenCalledTimes(seconds ? 0 : 1);
  vi.advanceTimersByTime(1);
  expect(push.subscribe.mock.calls).toEqual([[topic]]);
  vi.useRealTimers();
});

it('leaves a topic after its message, and may then be subscribed anew', async () => {
  const { push, store, receive } = await open();
  store.commit('ADD_FIREBASE_SUBSCRIPTION', 'punchCardComplete');
  leaveTopicsAfterMessage(store);
  // No topic in the sender, so this one is ignored.
  receive({ from: '4711' });
  receive({ from: '/topics/ios' });
  expect(push.unsubscribe.mock.calls).toEqual([['ios']]);
  expect(store.getters.firebaseNotificationSubscriptions).toEqual({ punchCardComplete: false });
});
