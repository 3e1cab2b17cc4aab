import type { ProductNode } from '@/domain/catalog/productCatalog';
import type { ProductSelectionData } from '@/domain/records/selection';

/** Which kinds of food a menu brings along. */
export interface MenuContents {
  drinks: boolean;
  fries: boolean;
}

/** What comes with the chosen size of a menu. */
export function menuContents({ groups = [], options }: ProductNode, selection: ProductSelectionData): MenuContents {
  const isShown = ({ options }: (typeof groups)[number]): boolean => {
    const condition = options?.showIfConfigurationOptionSelected;
    const chosen = selection.configurations?.find((entry) => entry.configurationId === condition?.configurationId);
    const isMet = !condition || chosen?.selectedValue === condition.optionIndex;
    return isMet && options?.['appearanceType'] !== 'tile' && options?.['isHidden'] !== true;
  };
  const brings = (kind: keyof MenuContents): boolean =>
    Boolean(options?.['useExtraIcons']) &&
    groups.some((group) => group.options?.groupType === kind && group.products.length > 0 && isShown(group));
  return { drinks: brings('drinks'), fries: brings('fries') };
}
