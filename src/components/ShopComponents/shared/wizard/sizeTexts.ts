/** Menus may write what a size costs more into its name: "Stor (+7,-)". The tile shows the two apart. */
import type { ConfigurationOption } from '@/domain/records/catalog';

type Size = Pick<ConfigurationOption, 'name' | 'priceModifier'>;

const written = / \(?\+(\d+(?:,\d+)?)(?:,-)?\)?$/;

export const sizeName = ({ name }: Size): string => name.replace(written, '');

/** In kroner. Where the name has none, the record may tell it. */
export const sizeSurcharge = ({ name, priceModifier }: Size): number =>
  Number(written.exec(name)?.[1]?.replace(',', '.') ?? priceModifier?.value ?? 0);
