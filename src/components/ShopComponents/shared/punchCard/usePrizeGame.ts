import { computed, onBeforeUnmount, onMounted } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import { goTo } from '@/platform/navigation';
import { clientLoggingService } from '@/services/clientLoggingService';
import { readIdToken } from '@/services/identity/idToken';
import { loggerService } from '@/services/loggerService';
import type { LoggerEvent } from '@/services/loggerService';
import { useStore } from '@/store/core';
import { isSecurePage } from '../payment/returnAddress';
import { addPrize, keepPrize } from './prizes';

export interface PrizeGame {
  /** The campaign's address, with the player's id for a signed-in customer; empty while no game runs. */
  frameAddress: ComputedRef<string>;
}

/** What the campaign's page tells the shop, as JSON. */
interface GameStateMessage {
  type?: string;
  action?: string;
  data?: { winner?: unknown; bulkPrize?: { value: string } };
}

/** Plays the tenant's campaign game in a frame, and puts what the customer wins into the basket. */
export function usePrizeGame(
  frame: Readonly<Ref<HTMLIFrameElement | null>>,
  winEvent: (userId: string, giftId: string) => LoggerEvent,
  {
    prize: fixedPrize,
    staysOnSite = false,
  }: {
    /** The dish that is won, whatever the game says. It has the catalog's price, and is kept for everybody. */
    prize?: string;
    /** The game never leads on to another site: what is said from there doesn't count. */
    staysOnSite?: boolean;
  } = {},
): PrizeGame {
  const store = useStore();
  const userId = () => readIdToken(store.getters.userIdpToken).sub ?? '';

  const frameAddress = computed(() => {
    const address = store.getters.tenantSettings?.gameSettings?.gameUrl ?? '';
    if (!address || !URL.canParse(address, location.href) || !isSecurePage(new URL(address, location.href))) return '';
    if (!userId()) return address;
    return `${address}${address.includes('?') ? '&' : '?'}userId=${encodeURIComponent(userId())}`;
  });

  async function win(giftId: string): Promise<void> {
    void loggerService.logEvent(winEvent(userId(), giftId)).catch(() => undefined);
    const prize = await (fixedPrize ? addPrize(store, fixedPrize) : addPrize(store, giftId, { addedByGame: true }));
    // Kept for a customer whom the server knows.
    if (fixedPrize || store.getters.userIdpToken) void keepPrize(prize);
  }

  async function receiveMessage({ origin, source, data: text }: MessageEvent): Promise<void> {
    if (!text || !frame.value || source !== frame.value.contentWindow) return;
    if (staysOnSite && origin !== new URL(frameAddress.value, location.href).origin) return;
    try {
      const { type, action, data = {} } = JSON.parse(text) as GameStateMessage;
      if (type !== 'leadfamly-campaign') return;
      if (action === 'game-state' && data.winner && data.bulkPrize) await win(data.bulkPrize.value);
      if (action === 'close-game') await goTo('/');
    } catch (failure) {
      await clientLoggingService.postErrorToServer(failure);
    }
  }
  onMounted(() => window.addEventListener('message', receiveMessage));
  onBeforeUnmount(() => window.removeEventListener('message', receiveMessage));

  return { frameAddress };
}
