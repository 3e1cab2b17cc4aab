/** The pictures of the store, and which of them a product names. */
import { appconfig } from '@/config/appconfig';
import type { CdnImage, CdnImageListing, UploadedImage } from '@/services/cdnImageService';

export interface ImageTile {
  /** The thumbnail's address. */
  url: string;
  /** The file's own name. */
  name: string;
  /** The thumbnail's file name. */
  fullName: string;
  /** The ratio as folders write it: "8T5". */
  ratio: string;
  /** Where the file lies. */
  folder: string;
  lastModified: string;
}

const lastOf = (path: string): string => path.slice(path.lastIndexOf('/') + 1);
const folderOf = (path: string): string => path.split('/').at(-2) ?? '';
const withoutThumb = (name: string): string => name.replace('_thumb', '');

const addressOf = (root: string, path: string): string => encodeURI(`${root}/${path}`);

/** A picture whose ratio the tenant doesn't use goes by its folder. */
function ratioOf({ AspectRatio = '8T5', FullPath }: CdnImage, ratios: readonly string[]): string {
  const folder = folderOf(FullPath);
  return !ratios.includes(AspectRatio) && ratios.includes(folder) ? folder : AspectRatio;
}

export const tilesOf = (listing: CdnImageListing, ratios: readonly string[], root: string): ImageTile[] =>
  (listing.flat(Infinity as 1) as CdnImage[]).map((image) => ({
    url: addressOf(root, image.FullPath),
    name: withoutThumb(image.FileName),
    fullName: lastOf(image.FullPath),
    ratio: ratioOf(image, ratios),
    folder: folderOf(image.FullPath),
    lastModified: image.LastModified,
  }));

export const tileOfUpload = (
  { fullPath, fullPathThumb, imageRatioString }: UploadedImage,
  root: string,
): ImageTile => ({
  url: addressOf(root, fullPathThumb),
  name: withoutThumb(lastOf(fullPathThumb)),
  fullName: lastOf(fullPathThumb),
  ratio: imageRatioString,
  folder: folderOf(fullPath),
  lastModified: new Date().toISOString(),
});

export const linkTo = ({ ratio, name }: ImageTile): string => (appconfig.tenantId === 1 ? name : `${ratio}/${name}`);

/** A link names a picture with its folder, or the first one of that name. */
const names = (link: string, { ratio, name }: ImageTile): boolean => link === `${ratio}/${name}` || link === name;

export const tileNamed = (tiles: readonly ImageTile[], link: string): ImageTile | undefined =>
  tiles.find((tile) => names(link, tile));

export const isNamedIn = (links: ReadonlySet<string>, { ratio, name }: ImageTile): boolean =>
  links.has(name) || links.has(`${ratio}/${name}`);
