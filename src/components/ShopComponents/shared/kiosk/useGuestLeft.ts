import { appconfig } from '@/config/appconfig';
import { useIdleReset } from '../pages/useIdleReset';

/** For the last pages of an order: at a kiosk, nobody who has read them presses a button for the next guest. */
export function useGuestLeft(makeRoom: () => unknown): void {
  if (appconfig.channelAlias() === 'kiosk') useIdleReset({ idleMs: 60_000, onGone: makeRoom });
}
