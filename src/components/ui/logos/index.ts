import type { Component } from 'vue';
import { appconfig } from '@/config/appconfig';
import type { TenantIdOf } from '@/config/tenants/tenantIds';
import BrixoLogo from './BrixoLogo.vue';
import VorlenLogo from './VorlenLogo.vue';

const logos: Record<TenantIdOf<'gt2' | 'gt3'>, Component> = { 6: BrixoLogo, 100: VorlenLogo };

/** The logo of the brand that the page runs for. */
export const BrandLogo = logos[appconfig.tenantId as keyof typeof logos];
