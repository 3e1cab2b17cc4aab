import { appconfig } from '@/config/appconfig';
import { getImageFolder, imageLoaderNew } from '@/services/utils/images';
import type { ImageFolder } from '@/services/utils/images';

export interface Pictured {
  id?: string | number | undefined;
  name: string;
  imageLinks?: readonly string[] | undefined;
}

/** Where a picture of a dish lies, at the size that it has on the page. */
export const productPicture =
  (owner: Pictured, imageLink: string, folder = '8T5') =>
  (size: { width: number; height: number }): string => {
    const { tenantId } = appconfig;
    const folderName = getImageFolder({
      tenantId,
      imgUrl: imageLink,
      tenantFolderMap: { [tenantId]: folder as ImageFolder },
    });
    return imageLoaderNew({ folderName, imageLink, object: { ...owner }, type: 'dynamic', ...size });
  };
