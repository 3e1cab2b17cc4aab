/*
 * Loads the punch card rules and the customer's punches, and derives from them how full the card
 * is. Whenever either list is replaced, a watcher adjusts the push reminders. Taking a gift puts
 * it into the basket, redeems the card and reads the punches again, which sets off the same
 * watcher.
 */
import { computed, shallowRef, watch } from 'vue';
import type { ComputedRef } from 'vue';
import type { PunchCardRule } from '@/domain/records/rules';
import { punchCardRuleService } from '@/services/punchCardRuleService';
import type { UserPunch } from '@/services/punchCardRuleService';
import { useStore } from '@/store/core';
import { renewSignIn } from '../account/renewSignIn';
import { addPrize, hasPunchCardGift, keepPrize } from './prizes';
import { subscribeToPunchCard, unsubscribeReminder } from './pushTopics';

export interface PunchCardState {
  /** The tenant's first rule; none while it loads, or when there is none. */
  punchCard: ComputedRef<PunchCardRule | undefined>;
  /** Stars for a gift. */
  punchLimit: ComputedRef<number>;
  stampedPunches: ComputedRef<number>;
  giftInBasket: ComputedRef<boolean>;
  loadPunchCardRules: () => Promise<void>;
  /** Takes the gift of a full card; `onAdded` runs as soon as it lies in the basket. */
  addGiftToBasket: (onAdded: () => void) => Promise<void>;
}

/** The signed-in customer's punch card. */
export function usePunchCard(): PunchCardState {
  const store = useStore();
  const punchCardRules = shallowRef<PunchCardRule[]>([]);
  const userPunches = shallowRef<UserPunch[]>([]);

  const punchCard = computed(() => punchCardRules.value[0]);
  const punchLimit = computed(() => punchCard.value?.numberOfPunchesRequiredForGift ?? 0);
  const stampedPunches = computed(() => {
    const own = userPunches.value.filter(({ punchCardRuleId }) => punchCardRuleId === punchCard.value?.id);
    // Capped, so 12 punches on a card of 10 count as 10 and the number missing never falls below
    // zero.
    return Math.min(own.length, punchLimit.value);
  });
  const giftInBasket = computed(() => hasPunchCardGift(store));

  async function loadPunchCardRules(): Promise<void> {
    await renewSignIn(store);
    punchCardRules.value = await punchCardRuleService.findAll();
    // Comes after the rules, so the watcher has already run once with the new rules and the former
    // punches.
    userPunches.value = await punchCardRuleService.findPunchesForUser();
  }

  watch([punchCardRules, userPunches], () => {
    if (!punchCard.value) return;
    // With 9 of 10 stars one is missing, and the reminder is subscribed; with 10 it is dropped.
    const missing = punchLimit.value - stampedPunches.value;
    if (missing === 1) subscribeToPunchCard(store, 'punchCardIncomplete');
    else if (missing === 0) unsubscribeReminder();
  });

  async function addGiftToBasket(onAdded: () => void): Promise<void> {
    const { id, gifts } = punchCard.value ?? {};
    const giftId = gifts?.[0]?.giftId;
    // Compared with undefined, so that a rule with id 0 still counts. Without a gift nothing
    // happens, and `onAdded` stays uncalled.
    if (id === undefined || !giftId) return;
    await renewSignIn(store);
    // Before redeeming: if the gift can't be added, this throws and the card keeps its stars.
    const gift = await addPrize(store, giftId);
    onAdded();
    await punchCardRuleService.redeemGift({ punchCardId: id });
    // The watcher is only queued here, and runs after the subscription marks below have been
    // changed.
    userPunches.value = await punchCardRuleService.findPunchesForUser();
    subscribeToPunchCard(store, 'punchCardComplete');
    void keepPrize(gift);
    // The next card's last star but one reminds the customer anew.
    store.commit('REMOVE_FIREBASE_SUBSCRIPTION', 'punchCardIncomplete');
  }

  return { punchCard, punchLimit, stampedPunches, giftInBasket, loadPunchCardRules, addGiftToBasket };
}
