/*
 * Picks the root component of the configured template and imports it together with the brand's
 * styles.
 */
import type { Component } from 'vue';
import { appconfig } from '@/config/appconfig';
import type { GlobalTemplateName } from '@/config/appconfig';
import { loadBrandStyles } from '@/styles/brand';

/**
 * Imports stand inside functions, so that just the chosen template is fetched. The Record type
 * demands an entry for each template name.
 */
const roots: Record<GlobalTemplateName, () => Promise<{ default: Component }>> = {
  gt2: () => import('@/components/ShopComponents/gt2/GlobalTemplateRoot-gt2.vue'),
  gt3: () => import('@/components/ShopComponents/gt3/GlobalTemplateRoot-gt3.vue'),
  gtDemo: () => import('@/components/ShopComponents/gtDemo/GlobalTemplateRoot-gtDemo.vue'),
  defaultGlobalTemplate: () => import('@/components/ShopComponents/defaultGlobalTemplate/GlobalTemplateRoot.vue'),
};

/** The frame of the tenant's template, with the brand's colours. */
export async function loadTemplateRoot(): Promise<Component> {
  const { globalTemplateName, tenantId } = appconfig;
  // Neither waits for the other, but both must succeed before the frame is handed out.
  const [root] = await Promise.all([roots[globalTemplateName](), loadBrandStyles(tenantId)]);
  return root.default;
}
