import { appconfig } from '@/config/appconfig';
import type { ProductNode } from '@/domain/catalog/productCatalog';
import { getBackImages, getImageFolder, imageLoader } from '@/services/utils/images';

/** One thing to choose, as the customer sees it. */
export interface ChoiceOption<Value extends string | number = string> {
  value: Value;
  name: string;
  /** Lines below the name: what it is, what it costs. */
  notes?: string[];
  picture?: string;
}

/** The picture of a link that may name its own folder: "dip.png", "1T1/dip.png". */
export function linkedPicture(imgUrl: string): string {
  const { tenantId } = appconfig;
  const folder = getImageFolder({ tenantId, imgUrl, tenantFolderMap: { [tenantId]: '8T5' } });
  return imageLoader(folder, imgUrl, null, 'dynamic', true);
}

type Note = string | false | undefined;

/** Of the notes, the empty ones are left out. */
export const optionsOf = (
  products: readonly ProductNode[],
  notesOf: (product: ProductNode) => Note[],
  hasPictures = false,
): ChoiceOption[] =>
  products.map((product) => ({
    value: product.id,
    name: product.name,
    notes: notesOf(product).filter((note): note is string => Boolean(note)),
    picture: hasPictures ? getBackImages(product)[0] : undefined,
  }));
