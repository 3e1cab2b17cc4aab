import { RouterView } from 'vue-router';
import type { Component } from 'vue';
import { appconfig } from '@/config/appconfig';
import { loadBrandStyles } from '@/styles/brand';

const files = import.meta.glob<{ default: Component }>(
  '@/components/ShopComponents/**/{GlobalTemplateRoot,GlobalTemplateRoot-gt2,GlobalTemplateRoot-gt3,GlobalTemplateRoot-gtDemo}.vue',
);

/** The frame of the tenant's template, with the brand's colours. A template without one shows its bare screens. */
export async function loadTemplateRoot(): Promise<Component> {
  const template = appconfig.globalTemplateName;
  const name = template === 'defaultGlobalTemplate' ? 'GlobalTemplateRoot' : `GlobalTemplateRoot-${template}`;
  const load = Object.entries(files).find(([path]) => path.endsWith(`/${name}.vue`))?.[1];
  const [root] = await Promise.all([load?.(), loadBrandStyles(appconfig.tenantId)]);
  return root?.default ?? RouterView;
}
