/** The arrangements of tiles that a catalog may name. Where a slot stands follows from its number: GridBlock's styles. */

/** Where a tile puts its text. */
export interface CatalogItemLayout {
  /** Over the picture; else above or below it. */
  textOnImage?: boolean;
  /** "top left" and the like; with the text beside the picture, "top" or "bottom". */
  textAlign?: string;
  /** The folder of an information tile's picture, and so its shape. */
  imageRatio?: string;
  /** A band with the tile's title. */
  weekendmenu?: boolean;
  classes?: string;
}

export interface GridBlockRecord {
  /** How many tiles it has room for. */
  slots: number;
  layouts?: Record<number, CatalogItemLayout>;
  /** Slots whose information tile leaves its picture away on phones when it has a text. */
  textOnPhones?: readonly number[];
}

const below: CatalogItemLayout = { textOnImage: false, textAlign: 'bottom' };

export const gridBlocks: Readonly<Record<string, GridBlockRecord>> = {
  T0: { slots: Infinity },
  T1a: { slots: 1 },
  T2a: { slots: 2, textOnPhones: [1] },
  T3a: { slots: 3 },
  T3b: { slots: 3 },
  T3c: { slots: 3, textOnPhones: [2] },
  T4a: { slots: 4 },
  T4b: { slots: 4 },
  T5a: { slots: 5, layouts: { 0: below } },
  T5b: { slots: 5, layouts: { 4: below } },
  T6b: { slots: 6 },
  T6c: { slots: 6, textOnPhones: [2, 5] },
  T7a: {
    slots: 7,
    layouts: { 0: { textAlign: 'bottom right' }, 5: { textOnImage: false, textAlign: 'top' }, 6: below },
  },
  T9a: { slots: 9 },
  T12a: { slots: 12 },
};
