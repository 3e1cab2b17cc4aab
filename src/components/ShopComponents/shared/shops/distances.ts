import type { BrandRules } from '@/config/tenants/brandRules';
import type { Shop } from '@/domain/records/shop';
import type { Position } from '@/platform/position';
import { byName } from './shopSearch';

/** Kilometres by shop id; a shop that is too far to be measured is infinitely far. */
export type Distances = ReadonlyMap<string, number>;

const earthRadiusKm = 6371;
const radians = (degrees: number): number => (degrees * Math.PI) / 180;

/** Along the great circle. Shops name their longitude first. */
export function kilometresTo([longitude, latitude]: NonNullable<Shop['shopCoordinates']>, from: Position): number {
  const halfSine = (degrees: number) => Math.sin(radians(degrees) / 2) ** 2;
  const share =
    halfSine(latitude - from.latitude) +
    halfSine(longitude - from.longitude) * Math.cos(radians(from.latitude)) * Math.cos(radians(latitude));
  return 2 * earthRadiusKm * Math.atan2(Math.sqrt(share), Math.sqrt(1 - share));
}

/** Shops without a finite distance come last, by name. */
export function nearestFirst(shops: readonly Shop[], distances: Distances): Shop[] {
  const distance = ({ id }: Shop) => distances.get(id) ?? Infinity;
  const isNear = (shop: Shop) => Number.isFinite(distance(shop));
  return [
    ...shops.filter(isNear).sort((one, other) => distance(one) - distance(other)),
    ...shops.filter((shop) => !isNear(shop)).sort(byName),
  ];
}

const farKm = 50;

/** `farText` stands for all that is more than 50 km away. Without a distance there is no text. */
export function distanceText(
  km: number | null | undefined,
  shortDistancesIn: BrandRules['shopList']['shortDistancesIn'],
  farText = 'Mere end 50 km',
): string {
  if (km == null) return '';
  if (km > farKm) return farText;
  if (shortDistancesIn === 'kilometres') {
    return km < 2 ? `${km.toFixed(1).replace('.', ',')} km` : `${Math.floor(km)} km`;
  }
  return km <= 2 ? `${toHundred(km * 1000)} m` : `${Math.round(km)} km`;
}

/** Half a hundred is rounded down. */
const toHundred = (metres: number): number => Math.max(0, Math.ceil((metres - 50) / 100)) * 100;
