/*
 * Turns a screen element's box into a picture size, and a product into a picture address from
 * `imageLoaderNew`. The two functions share no state.
 */
import { imageLoaderNew, onKiosk } from './images';
import type { PicturedProduct, Size } from './images';

/** The box of an element on the screen, for a picture that fits it. */
export function getImageDomSize({
  imageDom,
  sizeMultiplier = 1,
}: {
  imageDom?: Pick<Element, 'getBoundingClientRect'> | null;
  sizeMultiplier?: number | undefined;
}): { width: number; height: number } {
  // A missing element measures 0 by 0.
  const { width = 0, height = 0 } = imageDom?.getBoundingClientRect() ?? {};
  // Rounding comes before multiplying: a width of 100.2 with multiplier 2 gives 202, not 201.
  return { width: Math.ceil(width) * sizeMultiplier, height: Math.ceil(height) * sizeMultiplier };
}

export function mainProductImage(product: PicturedProduct, size: Size = {}): string {
  const folder = product.UIHint?.['fullHeightImage'] ? '8T7' : '8T5';
  const imageLink = product.imageLinks?.[Number(product.options?.['imageIndexForS1'] ?? 0)];
  // A link that already contains the chosen folder's name passes null as the folder, even on a
  // kiosk.
  const namesFolder = typeof imageLink === 'string' && imageLink.includes(folder);
  return imageLoaderNew({
    folderName: namesFolder ? null : onKiosk() ? 'kiosk' : folder,
    imageLink,
    object: { ...product },
    type: 'dynamic',
    ...size,
  });
}
