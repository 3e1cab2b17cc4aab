import { appconfig } from '@/config/appconfig';
import { getImageFolder, imageLoaderNew } from '@/services/utils/images';

/** One thing to choose, as the customer sees it. */
export interface ChoiceOption<Value extends string | number = string> {
  value: Value;
  name: string;
  /** Lines below the name: what it is, what it costs. */
  notes?: string[];
  /** Where dishes are shown; empty for one that has no picture. */
  picture?: string;
  /** Nobody can have it now. */
  isSoldOut?: boolean;
}

/** The picture of a link that may name its own folder: "dip.png", "1T1/dip.png". */
export function linkedPicture(imgUrl: string): string {
  const { tenantId } = appconfig;
  const folder = getImageFolder({ tenantId, imgUrl, tenantFolderMap: { [tenantId]: '8T5' } });
  return imageLoaderNew({ folderName: folder, imageLink: imgUrl, type: 'dynamic', allowOriginalFormat: true });
}
