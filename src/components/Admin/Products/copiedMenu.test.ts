/*
 * Copies a menu through useProductActions against a fake server, and looks at the group that is
 * sent for the copy. The group is shown only for a certain option of a configuration, which it
 * names by id. The copy's configuration has another id, so the condition must be rewritten on the
 * way.
 */
import { expect, it, vi } from 'vitest';
import { h } from 'vue';
import { product } from '@/domain/catalog/testCatalog';
import type { ProductConfiguration, ProductGroupRecord } from '@/domain/records/catalog';
import { startupData } from '@/store/testStore';
import { openBackOffice } from '../testBackOffice';
import { useProductActions } from './useProductActions';

// Hoisted code runs before the imports, so the tenant is already set when the modules load.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 100 }));
// Answers yes to every question, so that the copying does not wait for a dialog.
vi.mock('../kit/messages/useConfirm', () => ({ useConfirm: () => () => Promise.resolve(true) }));

it('gives the groups of a copied menu to the sizes of the copy', async () => {
  const size = (id: string): ProductConfiguration => ({
    id,
    name: 'Size',
    appearance: 'switches',
    options: { defaultSelected: 0, options: [{ name: 'Medium' }] },
  });
  const drinks: ProductGroupRecord = {
    id: 'drinks',
    name: 'Drinks',
    appearance: 'checklist',
    options: { showIfConfigurationOptionSelected: { configurationId: 'size', optionIndex: 0 } },
    products: [{ id_ref: 'cola' }],
  };
  const products = [product('cola', 20), product('menu', 0, { configurations: [size('size')], groups: [drinks] })];
  const copy = product('copy', 0, { configurations: [size('size of the copy')] });
  let copyMenu: () => Promise<void>;
  const { page, sent, store } = await openBackOffice(
    {
      setup() {
        // Called within setup of a mounted component; the test keeps the function to start the
        // copying later.
        const { copy: start } = useProductActions(() => store.getters.productCatalog!.getProduct('menu'));
        copyMenu = start;
        return () => h('div');
      },
    },
    {
      data: startupData({ productCatalogData: { products, categories: [] } }),
      answers: {
        'POST /api/products': copy,
        'POST /api/product-configurations': {},
        'POST /api/product-groups': {},
        'GET /api/product-catalog': { products: [...products, copy], categories: [] },
      },
    },
  );
  // The copying must be finished before the sent requests are searched.
  await copyMenu!();
  const { body } = sent.find(({ line }) => line === 'POST /api/product-groups')!;
  expect(body).toMatchObject({
    options: { showIfConfigurationOptionSelected: { configurationId: 'size of the copy', optionIndex: 0 } },
  });
  page.unmount();
});
