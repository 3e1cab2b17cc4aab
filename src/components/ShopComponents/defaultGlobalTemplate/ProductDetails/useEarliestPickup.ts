/** When the food can be had at the earliest, in words. */
import { ref, watch } from 'vue';
import type { Ref } from 'vue';
import { appconfig } from '@/config/appconfig';
import { translateDay } from '@/domain/delivery/deliveryMethod';
import { i18n } from '@/services/i18n';
import { productStatisticsService } from '@/services/productStatisticsService';
import { getUserTimeZone } from '@/domain/time/zones';
import { useStore } from '@/store/core';

/**
 * Turns the pickup dates of several products into one text and keeps it current. A watcher joins
 * the current day and the product ids into a key; whenever that changes it shows a loading text,
 * asks for all dates at once and writes the result. A failure ends in an error text, so the
 * loading state is always left.
 */
const texts = 'shopComponents.defaultGlobalTemplate.productDetails';

/** The slowest of the products decides. Asked anew when others are named, and each day that the page stays open. */
export function useEarliestPickup(productIds: () => readonly string[]): {
  earliestPickupText: Ref<string>;
  loadingEarliestPickupText: Ref<boolean>;
} {
  const { getters, state } = useStore();
  const { t } = i18n;
  const earliestPickupText = ref('');
  const loadingEarliestPickupText = ref(false);

  async function findText(ids: readonly string[]): Promise<string> {
    try {
      const fromDate = getters.ShopTimeBoxHelper.relativeNowInTimeZone(getUserTimeZone()).exec().toJSDate();
      const { tenantId } = appconfig;
      const ask = (productId: string) =>
        productStatisticsService.getEarliestPickupDate({ productId, tenantId, fromDate });
      // Latest first: of 5 and 8 January, the 8th is taken. Without ids there is no date, and the
      // next line throws into the `catch`.
      const [date] = (await Promise.all(ids.map(ask))).sort((one, other) => other.getTime() - one.getTime());
      // Sunday is 0 in JavaScript and becomes 7; months count from 0, so January becomes 1.
      return translateDay({ $t: t }, date!, date!.getDay() || 7, date!.getMonth() + 1);
    } catch {
      // The client has reported the failure already.
      return t(`${texts}.earliestPickupTextError`);
    }
  }

  let asked = '';
  watch(
    () => [state.main.currentDay, ...productIds()].join(),
    async (question) => {
      asked = question;
      earliestPickupText.value = t(`${texts}.earliestPickupTextLoading`);
      loadingEarliestPickupText.value = true;
      const text = await findText(productIds());
      // A slow answer to an older question must not overwrite the newer one, nor end its loading
      // state.
      if (question !== asked) return;
      earliestPickupText.value = text;
      loadingEarliestPickupText.value = false;
    },
    { immediate: true },
  );
  return { earliestPickupText, loadingEarliestPickupText };
}
