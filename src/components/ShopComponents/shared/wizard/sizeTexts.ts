/** Menus write what a size costs more into its name: "Stor (+7,-)". The tile shows the two apart. */
import type { ConfigurationOption } from '@/domain/records/catalog';
import { formatPrice } from '@/domain/money/formatPrice';

type Size = Pick<ConfigurationOption, 'name' | 'priceModifier'>;

const surcharges = [' (+7,-)', ' +10,-'];
const labels = ['Inkl. Egekilde', 'Stor'];

export const sizeName = ({ name }: Size): string =>
  name.replace(surcharges.find((surcharge) => name.includes(surcharge)) ?? '', '');

/** The surcharge as the name has it. Where the name has none, the record may tell it. */
export function sizeSurcharge({ name, priceModifier }: Size): string {
  if (priceModifier?.value && !/\d/.test(name)) return `+${formatPrice(priceModifier.value)}`;
  // Only the comma before decimals is a part of the amount.
  const plain = name.replace(/,(?!\d)|-/g, '');
  const label = labels.find((one) => plain.includes(one));
  if (!label) return plain;
  const rest = plain.replace(`${label} `, '');
  const amount = /\(([^)]+)\)/.exec(rest)?.[1];
  return amount ? amount + (amount.includes(',') ? '' : ',-') : rest;
}
