/*
 * Times how long it takes to enrich the catalog, to prepare the tiles of its products and to turn
 * a basket into order lines. The set-up enriches once; the tile and order line measures reuse that
 * result, so their figures leave enrichment out, while the first two measures enrich anew at each
 * run.
 */
import { ProductMgr } from '@/domain/catalog/productMgr';
import { getProductPrice } from '@/domain/catalog/productPrice';
import { useGeneration1 } from '@/domain/pricing/generation1';
import { useGeneration5 } from '@/domain/pricing/generation5';
import { RuntimeContext, RuntimeFlags } from '@/domain/runtime';
import { ProductSelection } from '@/domain/order/productSelection';
import { buildTileItems } from '@/domain/tiles/tileItems';
import type { CreateMeasures } from '../measure';

const createMeasures: CreateMeasures = ({ catalog, priceRules, shopIds, basket, year }) => {
  useGeneration1();
  useGeneration5();
  const zone = 'Europe/Copenhagen';
  // Both flags are global and keep their last value. The second measure leaves them true, as the
  // set-up did, so the measures after it run with true as well.
  const enrich = (shareNodes: boolean) => {
    RuntimeContext.isFrontend = shareNodes;
    RuntimeFlags.productCatalogOptimizationToggle = shareNodes;
    const built = ProductMgr.createEnrichedProductCatalog(
      catalog,
      priceRules,
      shopIds[0]!,
      zone,
      zone,
      `${year}-06-15`,
    );
    // Read here so that any work left until first access counts in the time.
    void built.productsWithDisabled;
    return built;
  };
  const enriched = enrich(true);
  return [
    { name: 'enriched catalog', limit: 6, run: () => enrich(false) },
    { name: 'enriched catalog with shared nodes', limit: 6, run: () => enrich(true) },
    {
      name: 'what the tiles of all products know before they are drawn',
      limit: 0.1,
      run: () =>
        buildTileItems(enriched.productsWithDisabled, {
          catalog: enriched,
          selections: basket,
          shopId: shopIds[0]!,
          priceOf: (product) => getProductPrice(product, enriched),
        }),
    },
    {
      name: 'order lines of a basket, generation 1',
      limit: 1,
      run: () => ProductSelection.mapToOrderLinesGen(1)(enriched, basket),
    },
    {
      name: 'order lines of a basket, generation 5',
      limit: 1,
      run: () => ProductSelection.mapToOrderLinesGen(5)(enriched, basket),
    },
  ];
};
export default createMeasures;
