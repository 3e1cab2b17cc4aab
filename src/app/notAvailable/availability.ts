import type { TenantSettings } from '@/domain/records/serverData';

type Settings = TenantSettings | undefined;

/** How the settings for the web and for each phone platform end. */
const endings: Partial<Record<string, '' | 'Android' | 'Ios'>> = { '': '', android: 'Android', ios: 'Ios' };

/** The shop can be switched off for the web and for each phone platform alone. `platform` is empty in a browser. */
export function isSwitchedOff(settings: Settings, platform: string): boolean {
  const ending = endings[platform];
  return ending !== undefined && Boolean(settings?.[`isTenantUnavailable${ending}`]);
}

export const customText = (settings: Settings, platform: string): string | undefined =>
  settings?.[`tenantUnavailableCustomText${endings[platform] ?? ''}`];
