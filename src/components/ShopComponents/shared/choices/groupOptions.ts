import { appconfig } from '@/config/appconfig';
import type { GroupNode, ProductNode } from '@/domain/catalog/productCatalog';
import { getBackImages } from '@/services/utils/images';
import { addedPriceText, soldOutText } from '../tiles/priceTexts';
import type { ChoiceOption } from './choiceOption';
import type { ChoicePriceText } from './choicePrices';

export interface GroupLook {
  /** Which price stands beside each product; none without it. */
  price?: ChoicePriceText;
  /** Tells of each product what it is, and what the till adds to its price. */
  describesProducts?: boolean;
  hasPictures?: boolean;
}

/** The products of a group as things to choose. The group may say which come first. */
export function groupOptions(group: GroupNode, { price, describesProducts, hasPictures }: GroupLook): ChoiceOption[] {
  const notesOf = (product: ProductNode): (string | undefined)[] => {
    if (product.isStopped) return [soldOutText()];
    const text = price?.(product, group);
    if (!describesProducts) return [text];
    const added = addedPriceText(product);
    return [product.description, text && added ? `${text} (merpris)` : text, added];
  };
  const positions = group.options.subProductPositions ?? {};
  const position = ({ name }: ProductNode) => positions[name] || Infinity;
  return [...group.products]
    .sort((one, two) => position(one) - position(two) || 0)
    .map((product) => ({
      value: product.id,
      name: product.name,
      notes: notesOf(product).filter((note): note is string => Boolean(note)),
      picture: hasPictures ? (getBackImages(product, appconfig.channelAlias() === 'kiosk')[0] ?? '') : undefined,
      isSoldOut: product.isStopped,
    }));
}
