/** Menus may write what a size costs more into its name: "Stor (+7,-)". The tile shows the two apart. */
import { appconfig } from '@/config/appconfig';
import type { GroupNode, ProductNode } from '@/domain/catalog/productCatalog';
import { includedIn, priceOfChoice } from '@/domain/catalog/productPrice';
import { belongsTo } from '@/domain/catalog/questions';
import { defaultOptionOf } from '@/domain/catalog/soldOut';
import { sumOf } from '@/domain/money/amounts';
import { Generations } from '@/domain/orderLines/generations';
import type { ConfigurationOption, ProductConfiguration } from '@/domain/records/catalog';

type Size = Pick<ConfigurationOption, 'name' | 'priceModifier'>;

const written = / \(?\+(\d+(?:,\d+)?)(?:,-)?\)?$/;

export const sizeName = ({ name }: Size): string => name.replace(written, '');

/** In kroner. Where the name has none, the record may tell it. */
export const sizeSurcharge = ({ name, priceModifier }: Size): number =>
  Number(written.exec(name)?.[1]?.replace(',', '.') ?? priceModifier?.value ?? 0);

/** Comes with a size in place of what is sold out. */
export interface Replacement {
  group: GroupNode;
  usual: ProductNode;
  given: ProductNode;
}

export const replacementsIn = (
  { groups = [] }: ProductNode,
  configurationId: string,
  optionIndex: number,
): Replacement[] =>
  groups.flatMap((group) => {
    if (!belongsTo(group, configurationId, optionIndex)) return [];
    const usual = group.products.find(({ id }) => id === group.options.defaultSelected);
    const given = includedIn(group);
    return usual && given && usual !== given ? { group, usual, given } : [];
  });

/**
 * What a size costs more than the usual one, also for what nobody has chosen: it stands in for what is sold out. Menus that
 * leave the difference to the price of their parts tell none, and half of it would be wrong.
 */
export function surchargeOfSize(
  product: ProductNode,
  configuration: ProductConfiguration,
  optionIndex: number,
): number {
  const own = sizeSurcharge(configuration.options.options![optionIndex]!);
  if (!own) return 0;
  const generation = Generations.getGenerationByTenant(appconfig.tenantId);
  const priceOfReplacements = (index: number) =>
    sumOf(
      replacementsIn(product, configuration.id, index),
      ({ group, usual, given }) => priceOfChoice(given, group, generation) - priceOfChoice(usual, group, generation),
    );
  const usual = defaultOptionOf(product, configuration) ?? -1;
  return own + priceOfReplacements(optionIndex) - priceOfReplacements(usual);
}
