import { watch } from 'vue';
import { appconfig } from '@/config/appconfig';
import { useIdleReset } from '../pages/useIdleReset';

/**
 * For the last pages of an order: at a kiosk, nobody who has read them presses a button for the next guest. Who has paid
 * and still waits for an answer stands there without a movement, and then has that to read.
 */
export function useGuestLeft(makeRoom: () => unknown, isWaiting: () => boolean = () => false): void {
  if (appconfig.channelAlias() !== 'kiosk') return;
  const { restart } = useIdleReset({ idleMs: () => (isWaiting() ? 300_000 : 60_000), onGone: makeRoom });
  watch(isWaiting, restart);
}
