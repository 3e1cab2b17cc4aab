import { onScopeDispose, ref, shallowReactive, watch } from 'vue';
import type { Ref } from 'vue';
import type { BrandRules } from '@/config/tenants/brandRules';
import { appconfig } from '@/config/appconfig';
import type { Shop } from '@/domain/records/shop';
import { shopNow } from '@/domain/time/now';
import { TimeBox } from '@/domain/time/timeBox';
import { useStore } from '@/store/core';
import { openingByHours, openingByPickupTimes } from './openingState';
import type { OpeningState, PickupHours } from './openingState';

type Rules = Pick<BrandRules['shopList'], 'hoursFrom' | 'minutesBeforeClosing'>;

/** Answers, for the listed shops, whether they are open. The answers follow the clock while the list is shown. */
export function useOpeningState(
  { hoursFrom, minutesBeforeClosing }: Rules,
  shops: Readonly<Ref<readonly Shop[]>>,
): (shop: Shop) => OpeningState {
  const store = useStore();
  const tick = useTick();
  const now = ({ shopTimeZone }: Shop) => {
    void tick.value;
    return shopNow(shopTimeZone || store.getters.serverData.defaultTimeZone).exec();
  };
  if (hoursFrom === 'shop') return (shop) => openingByHours(shop, now(shop), minutesBeforeClosing);

  const pickupHours = usePickupHours(shops);
  return (shop) => openingByPickupTimes(pickupHours.get(shop.id), now(shop));
}

const tickMs = 30_000;

function useTick(): Readonly<Ref<number>> {
  const tick = ref(0);
  const timer = setInterval(() => tick.value++, tickMs);
  onScopeDispose(() => clearInterval(timer));
  return tick;
}

const sliceMs = 10;

/** Works the hours out in slices of time, so that the list shows at once and fills in. Found hours are kept. */
function usePickupHours(shops: Readonly<Ref<readonly Shop[]>>): ReadonlyMap<string, PickupHours> {
  const { getters } = useStore();
  const hours = shallowReactive(new Map<string, PickupHours>());
  let waiting: Shop[] = [];
  let timer: ReturnType<typeof setTimeout> | undefined;

  function work(): void {
    const end = performance.now() + sliceMs;
    for (let shop = waiting.shift(); shop; shop = performance.now() < end ? waiting.shift() : undefined) {
      hours.set(shop.id, todaysPickupHours(shop, getters));
    }
    if (waiting.length) timer = setTimeout(work);
  }
  watch(
    shops,
    (listed) => {
      waiting = listed.filter(({ id }) => !hours.get(id)?.openingTime);
      clearTimeout(timer);
      timer = setTimeout(work);
    },
    { immediate: true },
  );
  onScopeDispose(() => clearTimeout(timer));
  return hours;
}

type Getters = ReturnType<typeof useStore>['getters'];

function todaysPickupHours(shop: Shop, { orderMgrObject, cartProducts, cachedPickupRules }: Getters): PickupHours {
  const question = {
    boxDate: TimeBox.now(),
    products: cartProducts,
    tenantData: appconfig.tenantConfig,
    pickupDateTimeRules: cachedPickupRules,
    shopData: shop,
    includePastTimes: true,
    ignoreOffset: true,
  };
  const openingTime = orderMgrObject?.getEarliestPickupTime(question) ?? null;
  return { openingTime, closingTime: openingTime && (orderMgrObject?.getLatestPickupTime(question) ?? null) };
}
