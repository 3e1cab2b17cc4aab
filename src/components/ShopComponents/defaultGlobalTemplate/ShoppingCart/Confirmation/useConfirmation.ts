import { computed, onMounted, ref, shallowRef } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import { appconfig } from '@/config/appconfig';
import { shopNow } from '@/domain/time/now';
import type { ShopOptionSettings } from '@/domain/records/shop';
import { Formats } from '@/domain/time/timeBox';
import { shopOptionsService } from '@/services/shopOptionsService';
import { useStore } from '@/store/core';
import { useCampaignCode } from '../../../shared/voucher/useCampaignCode';
import type { CampaignCode } from '../../../shared/voucher/useCampaignCode';
import { paymentWays } from './paymentWays';
import type { PaymentWays } from './paymentWays';
import { useOrderSending } from './useOrderSending';
import type { OrderSending } from './useOrderSending';

/** What the customer decides before the order is sent. */
export interface Confirmation {
  campaign: CampaignCode;
  /** Nothing until the shop has told. */
  ways: ComputedRef<PaymentWays | undefined>;
  /** Some brands ask for it in a box of its own. */
  acceptsPrivacyPolicy: Ref<boolean>;
  canSend: ComputedRef<boolean>;
  sending: OrderSending;
}

export function useConfirmation(): Confirmation {
  const { dispatch, getters } = useStore();
  // Each showing begins without a code, unless the customer comes back from paying: then all is as they left it.
  const { sentCode } = getters.discount;
  const isSent = getters.openOrders.some(({ extId }) => extId === getters.cartOrderId);
  void dispatch('SET_DISCOUNT_CODE', { promoCode: '' });
  const campaign = useCampaignCode();
  onMounted(() => {
    if (!isSent || !sentCode) return;
    campaign.code.value = sentCode;
    void campaign.apply();
  });
  const acceptedCode = () => (campaign.outcome.value === 'accepted' ? campaign.code.value : '');

  const shopOptions = shallowRef<ShopOptionSettings>();
  onMounted(async () => {
    // Without an answer the brand's own rules hold.
    const answer = await shopOptionsService.findOne('paymentOptions').catch(() => undefined);
    shopOptions.value = answer?.data ?? {};
  });
  const ways = computed(
    () =>
      shopOptions.value &&
      paymentWays({
        toggles: getters.featureToggles,
        shop: shopOptions.value.paymentOptions,
        pickupDate: getters.getPickupData.pickupDate ?? '',
        today: shopNow(getters.shopTimeZone).format(Formats.YYYY_MM_DD).exec(),
        isBetaMode: appconfig.isBetaMode(),
      }),
  );

  const acceptsPrivacyPolicy = ref(false);
  const canSend = computed(
    () =>
      !campaign.isChecking.value &&
      (acceptsPrivacyPolicy.value || !getters.featureToggles['mustAcknowledgePrivacyPolicy']) &&
      getters.totalPriceWithReturnableItems > 0 &&
      getters.getUserConsent,
  );
  return { campaign, ways, acceptsPrivacyPolicy, canSend, sending: useOrderSending(acceptedCode) };
}
