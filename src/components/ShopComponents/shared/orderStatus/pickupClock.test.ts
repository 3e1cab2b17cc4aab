/*
 * Shows a throwaway screen over a real store with one paid order and compares what the pickup
 * clock and the closing rule read during setup. The clock is fixed at 12:00 UTC, which is 21:00 in
 * Tokyo.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { openStore, sentOrder, startupData } from '@/store/testStore';
import { showScreen } from '../pages/testScreen';
import { usePendingOrderClose } from '../menus/usePendingOrderClose';
import { usePickupClock } from './usePickupClock';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'desktopBrowser' }));

// The last two rows expect payment plus 20 minutes: paid at 20:46 gives 21:06, so 6 minutes. The
// second row keeps its pickup time of 20:50, so -10.
it.each([
  ['21:30', '20:40', 30, false],
  ['20:50', '20:40', -10, true],
  ['20:50', '20:46', 6, false],
  ['20:15', '20:58', 18, false],
])('reads by the shop’s clock that food for %s, paid for at %s, comes in %i minutes', async (...row) => {
  const [pickupTime, paid, minutes, isExpired] = row;
  // Only `Date` is faked; real timers let `showScreen` settle.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-03-05T12:00:00Z') });
  onTestFinished(() => void vi.useRealTimers());
  const data = startupData();
  data.serverData.defaultTimeZone = 'Asia/Tokyo';
  const { store } = await openStore({}, data);
  const paidAt = `2027-03-05T${paid}+09:00`;
  store.commit('SET_PENDING_ORDER', sentOrder({ pickupDate: '2027-03-05', pickupTime, paidAt }));
  let read: unknown;
  const screen = {
    setup() {
      const [clock, closing] = [usePickupClock(), usePendingOrderClose()];
      read = [clock.value / 60_000, closing.isExpired.value];
      return () => null;
    },
  };
  await showScreen(screen, store);
  expect(read).toEqual([minutes, isExpired]);
});
