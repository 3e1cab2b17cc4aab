/** Categories may have an address of their own, such as "fest/smørrebrød": written and read here. */

interface Category {
  aliasPath?: string;
}

export const addressOfAlias = (alias: string): string => `/${alias.split('/').map(encodeURIComponent).join('/')}/`;

/** Of several aliases that occur in the address, the first in the catalog's order counts. */
export const categoryAtAddress = <C extends Category>(categories: readonly C[], address: string): C | undefined =>
  categories.find(({ aliasPath }) => aliasPath && decoded(address).includes(`/${aliasPath}`));

/** Browsers escape some letters and leave others. An address that nobody can read is compared as it stands. */
function decoded(address: string): string {
  try {
    return decodeURIComponent(address);
  } catch {
    return address;
  }
}
