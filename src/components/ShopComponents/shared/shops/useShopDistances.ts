import { shallowRef } from 'vue';
import type { ShallowRef } from 'vue';
import type { BrandRules } from '@/config/tenants/brandRules';
import type { Shop } from '@/domain/records/shop';
import { devicePosition } from '@/platform/position';
import type { Position } from '@/platform/position';
import { storesApi } from '@/services/storesApi';
import { kilometresTo } from './distances';
import type { Distances } from './distances';

export interface ShopDistances {
  /** Absent until the device has told its position. */
  distances: Readonly<ShallowRef<Distances | undefined>>;
  /** Asks the device where it is, unless the distances are known. True when they have just become known. */
  measure: (shops: readonly Shop[]) => Promise<boolean>;
}

/** How far each shop is from the device. A refused position leaves the distances open, and the next call asks again. */
export function useShopDistances(distancesFrom: BrandRules['shopList']['distancesFrom']): ShopDistances {
  const distances = shallowRef<Distances>();
  const read = distancesFrom === 'coordinates' ? fromCoordinates : fromStoresOf(distancesFrom.storesOf);

  let running: Promise<boolean> | undefined;
  async function ask(shops: readonly Shop[]): Promise<boolean> {
    const position = await devicePosition().catch(() => undefined);
    if (!position) return false;
    distances.value = await read(shops, position);
    return true;
  }
  const measure = async (shops: readonly Shop[]): Promise<boolean> => {
    if (distances.value) return false;
    return (running ??= ask(shops).finally(() => (running = undefined)));
  };
  return { distances, measure };
}

const fromCoordinates = (shops: readonly Shop[], position: Position): Distances =>
  new Map(
    shops.flatMap(({ id, shopCoordinates }) =>
      shopCoordinates ? [[id, kilometresTo(shopCoordinates, position)]] : [],
    ),
  );

const fromStoresOf =
  (brand: string) =>
  async (shops: readonly Shop[], { latitude, longitude }: Position): Promise<Distances> => {
    const { data: stores } = await storesApi.getShopsWithCoordinates(brand, `${latitude},${longitude}`);
    const byStore = new Map(stores.map(({ id, distance_km }) => [id, distance_km]));
    return new Map(shops.map((shop) => [shop.id, byStore.get(shop.kestrupWebApiStoreId ?? '') ?? Infinity]));
  };
