/*
 * Turns a tenant id into that brand's settings by laying its own data over a few shared defaults.
 * The record handed out carries a feature check, which itself fetches the settings again without
 * the check. Nothing is cached, so a lookup builds its record anew.
 */
import { typeCheck } from '@/domain/errors/typeCheck';
import { isOn, type Flag } from '@/domain/values/flag';
import type { TenantConfig, TenantData, TenantDefaults } from './tenantConfig';
import { isTenantId } from './tenantIds';
import type { TenantId } from './tenantIds';
import { tid1 } from './tid1';
import { tid100 } from './tid100';
import { tid2 } from './tid2';
import { tid3 } from './tid3';
import { tid5 } from './tid5';
import { tid6 } from './tid6';

export type { TenantConfig } from './tenantConfig';
export type TenantConfigWithCheck = TenantConfig & Required<Pick<TenantConfig, 'isFeatureDisabled'>>;

const tenants: Readonly<Record<TenantId, TenantData>> = { 1: tid1, 2: tid2, 3: tid3, 5: tid5, 6: tid6, 100: tid100 };

const defaults: TenantDefaults = {
  smsVerificationLimit: 99_999_999,
  vat: 0,
  smileyReportsSearchUrl: 'https://www.findsmiley.dk',
  locale: 'en',
};

export interface TenantDataFactory {
  /** A new frozen record at each call; without the feature check, none for an unknown tenant. */
  getTenantData(withFeatureCheck?: true): TenantConfigWithCheck;
  getTenantData(withFeatureCheck: false | { withFeatureCheck: false }): TenantConfig | undefined;
  /** Whether the tenant's back office hides a feature. */
  isFeatureDisabled(area: string, feature: string): boolean;
}

/**
 * Creating the factory does not test the id; an unknown one shows at the first checked
 * getTenantData call.
 */
export function tenantDataFactory(tenantId: number): TenantDataFactory {
  function isFeatureDisabled(area: string, feature: string): boolean {
    // Asking without the check lets an unknown tenant number answer false instead of throwing, as
    // an unlisted area or feature does.
    return getTenantData({ withFeatureCheck: false })?.disabledAdminFeatures?.[area]?.includes(feature) ?? false;
  }
  function getTenantData(withFeatureCheck?: true): TenantConfigWithCheck;
  function getTenantData(withFeatureCheck: Flag<'withFeatureCheck'>): TenantConfig | undefined;
  function getTenantData(withFeatureCheck: Flag<'withFeatureCheck'> = true): TenantConfig | undefined {
    const isChecked = isOn(withFeatureCheck, 'withFeatureCheck');
    typeCheck.number.orFail(tenantId);
    const data = isTenantId(tenantId) ? tenants[tenantId] : undefined;
    if (!data && isChecked) throw new Error(`There is no tenant ${tenantId}.`);
    // Later spreads win, so a brand's locale 'da' replaces the default 'en'. The freeze is
    // shallow: nested objects such as timers are shared between records.
    return data && Object.freeze({ ...defaults, ...data, ...(isChecked && { isFeatureDisabled }) });
  }
  return Object.freeze({ getTenantData, isFeatureDisabled });
}
