/** Addresses on the image host: `<root>/<type>/tid6/images/<folder>/<file>`. */
import { appconfig } from '@/config/appconfig';
import type { TenantId } from '@/config/tenants/tenantIds';
import { errorFactory } from '@/domain/errors/appError';
import { isOn, type Flag } from '@/domain/values/flag';
import { session } from '../session';

/** "static" pictures are the tenant's fixed ones, "dynamic" those of products and catalog. */
export type ImageType = 'static' | 'dynamic';

/**
 * Keys are the names that links and callers use, values the parts of the address. They differ for
 * `kiosk`, which lies under "KIOSK".
 */
const folders = {
  '123T144': '123T144',
  '41T48': '41T48',
  kiosk: 'KIOSK',
  '8T7': '8T7',
  '1T1': '1T1',
  '8T5': '8T5',
  '85T72': '85T72',
  '6T1': '6T1',
  '6T1_small': '6T1_small',
  '5T2': '5T2',
  '5T2_small': '5T2_small',
  misc: 'misc',
  cards: 'cards',
} as const;
export type ImageFolder = keyof typeof folders;

const isFolder = (text: unknown): text is ImageFolder => typeof text === 'string' && Object.hasOwn(folders, text);

/** Named in the log when its picture is missing. */
interface Owner {
  id?: unknown;
  name?: unknown;
  [field: string]: unknown;
}
export interface Size {
  width?: number | undefined;
  height?: number | undefined;
}

/**
 * The host is read from the store at each call. Without a store the address starts at the type, as
 * in "/static/".
 */
export const imageRoot = (type: ImageType): string =>
  `${session.store?.getters.imageCDNRoot ?? ''}/${type}/${appconfig.tenantConfig.tenantIdPathName}/images`;

const folderPath = (type: ImageType, folder: ImageFolder): string => `${imageRoot(type)}/${folders[folder]}/`;
/** For callers outside. */
export const imagePaths = (type: ImageType): Record<ImageFolder, string> =>
  Object.fromEntries(Object.keys(folders).map((folder) => [folder, folderPath(type, folder as ImageFolder)])) as Record<
    ImageFolder,
    string
  >;

export const imageLoader = (
  folderName: string | null | undefined,
  imageLink: unknown,
  object?: Owner | null,
  type: ImageType = 'static',
  allowOriginalFormat = false,
): string => imageLoaderNew({ folderName, imageLink, object, type, allowOriginalFormat });

/**
 * Picks the link or the filler, puts the folder in front, settles the extension, escapes the whole
 * and adds the size last. Folder "8T5" with "my burger.png" ends in "8T5/my%20burger.jpg".
 */
export function imageLoaderNew({
  folderName,
  imageLink,
  object,
  type = 'static',
  allowOriginalFormat = false,
  width,
  height,
}: {
  folderName?: string | null | undefined;
  /** A file name, or a folder and a file name: "8T5/burger.png". */
  imageLink: unknown;
  object?: Owner | null | undefined;
  type?: ImageType;
  /** Else every picture is asked for as ".jpg". */
  allowOriginalFormat?: boolean;
} & Size): string {
  const link = typeof imageLink === 'string' && imageLink ? imageLink : missing(imageLink, folderName, object);
  // A name that is no known folder is left out of the address. A link that brings its own folder
  // needs this branch, or a folder would stand there twice.
  const base = isFolder(folderName) ? folderPath(type, folderName) : `${imageRoot(type)}/`;
  // encodeURI leaves slashes alone, so a folder within the link survives. It escapes "%" too,
  // hence links have to come unescaped.
  const address = encodeURI(base + (allowOriginalFormat ? link : asJpg(link)));
  // The side left out becomes 0: a width of 320 alone gives "?d=320x0".
  return typeof width === 'number' || typeof height === 'number'
    ? `${address}?d=${width ?? 0}x${height ?? 0}`
    : address;
}

const asJpg = (link: string): string => `${link.slice(0, Math.max(0, link.lastIndexOf('.')))}.jpg`;

/**
 * The error is logged and not thrown, so the caller still gets an address, that of the filler
 * picture.
 */
function missing(link: unknown, folderName: unknown, object?: Owner | null): string {
  const owner = object ? ` for object: ${String(object.id)}, name "${String(object.name)}"` : '';
  console.error(`Image ${String(link)} not found ${owner}`);
  console.error(errorFactory.ImageUndefinedError().addData({ folderName }));
  return 'filler.jpg';
}

/** The folder to load a link from; empty when the link names its own. */
export function getImageFolder({
  tenantId,
  imgUrl,
  tenantFolderMap = {},
}: {
  tenantId: TenantId;
  imgUrl: string;
  tenantFolderMap?: Partial<Record<TenantId, ImageFolder>>;
}): ImageFolder | '' | undefined {
  const parts = imgUrl.split('/');
  if (parts.length === 2 && isFolder(parts[0])) return '';
  // Logged, yet the answer is still the tenant's folder, or undefined when the map has none for
  // this tenant.
  if (parts.length > 1) console.error(`Image link in an unknown folder: ${imgUrl}`);
  return tenantFolderMap[tenantId];
}

export const getMiscImageUrl = (fileName: string): string => encodeURI(folderPath('static', 'misc') + fileName);

export interface PicturedProduct {
  id?: string;
  name?: string;
  imageLinks?: readonly unknown[];
  UIHint?: Record<string, unknown>;
  options?: Record<string, unknown>;
}

export const onKiosk = (): boolean => appconfig.channelAlias() === 'kiosk';

/** All pictures of a product for a gallery; small ones, unless they are a kiosk's own. */
export function getBackImages(
  product: PicturedProduct,
  kioskImages: Flag<'kioskImages'> = false,
  quoted = false,
): string[] {
  // The flag alone turns the order round; the kiosk's folder and the names without "_thumb" need
  // the channel as well.
  const kioskFirst = isOn(kioskImages, 'kioskImages');
  const ofKiosk = kioskFirst && onKiosk();
  const ownFolder = ofKiosk ? 'kiosk' : appconfig.tenantId === 100 ? '1T1' : '8T5';
  // "8T7/a.png" is split in two; "a.png" and deeper paths such as "x/y/a.png" stay whole and count
  // as lying in the own folder.
  const read = (link: string): [folder: string, file: string] => {
    const [folder, file, ...more] = link.split('/');
    return file !== undefined && !more.length ? [folder!, file] : [ownFolder, link];
  };
  const isDefault = (link: string): boolean => ['1T1', '8T5'].includes(read(link)[0]);
  // 1 sends a link to the back: normally those outside the default folders, with kiosk pictures on
  // those within. Links of equal rank keep their order.
  const last = (link: string): number => Number(isDefault(link) === kioskFirst);

  // The first map makes a new array, so sorting leaves the product's own list as it was. Entries
  // that are no text become empty and end as the filler.
  return (product.imageLinks ?? [])
    .map((link) => (typeof link === 'string' ? link : ''))
    .sort((one, two) => last(one) - last(two))
    .map((link) => {
      // The name grows before its last dot: "b.png" becomes "b_thumb.png".
      const [folder, file] = read(ofKiosk ? link : link.replace(/\.(?=[^.]*$)/, '_thumb.'));
      const address = imageLoaderNew({
        folderName: folder,
        imageLink: file,
        object: { ...product },
        type: 'dynamic',
        allowOriginalFormat: true,
      });
      return quoted ? `"${address}"` : address;
    });
}

/** Below it lie the pictures that come with the application itself. */
export const getStaticPath = (): string =>
  `${appconfig.mobile.isMobileApp() ? '' : '/'}static/tid${appconfig.tenantId}/`;
