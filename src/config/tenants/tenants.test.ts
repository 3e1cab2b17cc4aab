/*
 * Pins the settings that the factory hands out for the six known tenants: how they are built,
 * which features are hidden, where brands differ, and the ids generated for tenant 100.
 */
import { expect, it } from 'vitest';
import { tenantDataFactory } from '.';

const ids = [1, 2, 3, 5, 6, 100];
const config = (id: number) => tenantDataFactory(id).getTenantData();

it('gives each call a frozen record of its own, over the defaults', () => {
  const [one, two] = [config(2), config(2)];
  expect(one).not.toBe(two);
  expect(Object.isFrozen(one)).toBe(true);
  expect(one).toMatchObject({ vat: 0, locale: 'da', smsVerificationLimit: 99_999_999 });
  expect(tenantDataFactory(2).getTenantData(false)).not.toHaveProperty('isFeatureDisabled');
  // No tenant 4 exists; with the check on, the same call would throw.
  expect(tenantDataFactory(4).getTenantData({ withFeatureCheck: false })).toBeUndefined();
});

it('hides features of the back office by tenant', () => {
  const hidden = (area: string, feature: string) => ids.filter((id) => config(id).isFeatureDisabled(area, feature));
  expect(hidden('product', 'copyProduct')).toEqual([1, 2, 3, 5, 6]);
  expect(hidden('product', 'overwriteStepperKiosk')).toEqual([3, 5, 6, 100]);
  // Tenant 100 lists this area too, but with an empty array, which hides nothing.
  expect(hidden('pendingOrderScreen', 'showDeliveryMethod')).toEqual([6]);
  expect(hidden('shops', 'shopTimeZone')).toEqual([100]);
  expect(hidden('noSuchArea', 'x')).toEqual([]);
});

it('differs where the brands do', () => {
  expect(ids.filter((id) => config(id).forceShopSelection)).toEqual([5]);
  expect(ids.filter((id) => config(id).checkoutOptions?.repeatEmailForVerification)).toEqual([3]);
  // Tenants 2, 3 and 5 lack the key and read as undefined, while tenant 100 sets null on purpose;
  // toEqual tells the two apart inside an array.
  expect(ids.map((id) => config(id).offsetTimeMinutesRangeTo)).toEqual([16, undefined, undefined, undefined, 16, null]);
  expect(ids.map((id) => config(id).timers?.clearLocalizationCacheAfterMs)).toEqual([
    ...Array.from({ length: 5 }, () => 86_400_000),
    3_600_000,
  ]);
});

it('marks the data of 64 shops', () => {
  const tokens = config(100).shopRefreshTokens!;
  // The inclusive ranges in tid100 add up: 6 + 4 + 2 + 8 + 1 + 3 + 2 + 4 + 34 = 64.
  expect(Object.keys(tokens)).toHaveLength(64);
  expect(tokens).toHaveProperty('00000000-0000-0000-0000-000000000081');
  expect(new Set(Object.values(tokens)).size).toBe(64);
  for (const token of Object.values(tokens))
    expect(token).toMatch(/^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/);
});
