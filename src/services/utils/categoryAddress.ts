/** Categories may have an address of their own, such as "fest/smørrebrød": written and read here. */

interface Category {
  aliasPath?: string;
}

export const addressOfAlias = (alias: string): string => `/${alias.split('/').map(encodeURIComponent).join('/')}/`;

/** Of several aliases that occur in the address, the longest counts: "julefrokost" is not "jul". */
export function categoryAtAddress<C extends Category>(categories: readonly C[], address: string): C | undefined {
  const length = ({ aliasPath = '' }: Category): number => aliasPath.length;
  const text = decoded(address);
  return categories
    .filter(({ aliasPath }) => aliasPath && text.includes(`/${aliasPath}`))
    .sort((one, other) => length(other) - length(one))[0];
}

/** Browsers escape some letters and leave others. An address that nobody can read is compared as it stands. */
function decoded(address: string): string {
  try {
    return decodeURIComponent(address);
  } catch {
    return address;
  }
}
