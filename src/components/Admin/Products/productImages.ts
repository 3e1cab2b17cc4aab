/** The pictures of the store, and which of them a product names. */
import { appconfig } from '@/config/appconfig';
import type { CdnImage, CdnImageListing, UploadedImage } from '@/services/cdnImageService';
import type { NamesIn } from '@/services/i18n';

/** What differs between the dialogs that choose a dish's pictures. */
export interface ImagePickerKind {
  /** The folders whose pictures are offered. */
  folders: readonly string[];
  /** Leaves out pictures of another ratio than their folder's; else they go by their folder. */
  isStrict?: boolean;
  /** What a picture is called on the screen. */
  shownName: 'FileName' | 'DisplayName';
  /** The dialog's own words, by the name that they have for products. */
  text: (name: NamesIn<'admin.products.productImagesDialog'>, words?: Record<string, string>) => string;
}

export interface ImageTile {
  /** The thumbnail's address. */
  url: string;
  /** The file's own name. */
  name: string;
  shownName: string;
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

/** A picture whose ratio is not offered goes by its folder. */
function ratioOf({ AspectRatio = '8T5', FullPath }: CdnImage, { folders, isStrict }: ImagePickerKind): string {
  const folder = folderOf(FullPath);
  return !isStrict && !folders.includes(AspectRatio) && folders.includes(folder) ? folder : AspectRatio;
}

export const tilesOf = (listing: CdnImageListing, kind: ImagePickerKind, root: string): ImageTile[] =>
  (listing.flat(Infinity as 1) as CdnImage[]).map((image) => ({
    url: addressOf(root, image.FullPath),
    name: withoutThumb(lastOf(image.FullPath)),
    shownName: withoutThumb(image[kind.shownName]),
    fullName: lastOf(image.FullPath),
    ratio: ratioOf(image, kind),
    folder: folderOf(image.FullPath),
    lastModified: image.LastModified,
  }));

export const tileOfUpload = (
  { fullPath, fullPathThumb, imageRatioString }: UploadedImage,
  { name }: File,
  kind: ImagePickerKind,
  root: string,
): ImageTile => ({
  url: addressOf(root, fullPathThumb),
  name: withoutThumb(lastOf(fullPathThumb)),
  shownName: kind.shownName === 'DisplayName' ? name : withoutThumb(lastOf(fullPathThumb)),
  fullName: lastOf(fullPathThumb),
  ratio: imageRatioString,
  folder: folderOf(fullPath),
  lastModified: new Date().toISOString(),
});

/** Where several formats are offered, one name may stand for a picture in each of them. */
export const labelOf = ({ ratio, shownName }: ImageTile, { folders }: ImagePickerKind): string =>
  folders.length > 1 ? `${ratio}/${shownName}` : shownName;

export const isOffered = ({ ratio }: ImageTile, { folders, isStrict }: ImagePickerKind): boolean =>
  !isStrict || folders.includes(ratio);

export const linkTo = ({ ratio, name }: ImageTile): string => (appconfig.tenantId === 1 ? name : `${ratio}/${name}`);

/** A link names a picture with its folder, or the first one of that name. */
const names = (link: string, { ratio, name }: ImageTile): boolean => link === `${ratio}/${name}` || link === name;

export const tileNamed = (tiles: readonly ImageTile[], link: string): ImageTile | undefined =>
  tiles.find((tile) => names(link, tile));

export const isNamedIn = (links: ReadonlySet<string>, { ratio, name }: ImageTile): boolean =>
  links.has(name) || links.has(`${ratio}/${name}`);
