import type { TenantId } from '@/config/tenants/tenantIds';

/** The page functions around outside scripts; what else the page leaves is in `config/startupGlobals`. */
export interface TagGlobals {
  loadThirdPartyScript: (tenantId: TenantId, channel: string | undefined, script: ScriptFunction, name: string) => void;
  initiateFacebookSDK: ScriptFunction;
  loadFacebookPixel: ScriptFunction;
  /** Tells the advertising service of a purchase. */
  invokeConversionScript: (amount?: number) => void;
}

export type ScriptFunction = (tenantId: TenantId, channel: string) => void;

declare global {
  // eslint-disable-next-line @typescript-eslint/no-empty-object-type
  interface Window extends Partial<TagGlobals> {}
}
