const settings: Record<string, string | undefined> = import.meta.env;

/** Shops' names may leave out the full stop of an abbreviation in the brand's name; a deployment tells which one. */
export function newShopName(name: string, abbreviation = settings['VITE_BRAND_ABBREVIATION_TID6']): string {
  return abbreviation ? name.replace(abbreviation, () => `${abbreviation}.`) : name;
}
