/*
 * Holds a fixed list of orders, written with small numbers that uid turns into ids. The entries
 * differ in shape on purpose of variety: with and without groups, configurations or a quantity.
 * They carry no productSelectionId, so code that needs a full selection has to add one.
 */
import type { Choice, GroupSelection, ProductSelectionData } from '@/domain/records/selection';
import { uid } from '@/domain/values/values';

/**
 * A choice is a bare id or an id with a quantity: group(1, some(460, 7)) gives groupId uid(1) with
 * one choice, uid(460) seven times.
 */
const group = (id: number, ...selectedProducts: Choice[]): GroupSelection => ({ groupId: uid(id), selectedProducts });
const some = (id: number, quantity: number): Choice => ({ productId: uid(id), quantity });

/** What made-up customers order, one after the other. */
export const sampleSelections: readonly Omit<ProductSelectionData, 'productSelectionId'>[] = [
  {
    productId: uid(201),
    quantity: 10,
    groups: [
      group(301, uid(3003), uid(3004)),
      group(302, uid(3013)),
      group(303, uid(3020), uid(3021), uid(3022), uid(3024)),
      group(306, uid(450)),
      group(304, uid(3031)),
      group(305, uid(3040)),
    ],
  },
  { productId: uid(301), quantity: 2 },
  {
    productId: uid(501),
    quantity: 2,
    groups: [group(10, uid(5013))],
    configurations: [
      { configurationId: uid(1), selectedValue: '1' },
      { configurationId: uid(2), selectedValue: 'Alma 8 år\nHjertelig tillykke!' },
    ],
  },
  { productId: uid(411), groups: [group(1, some(460, 2), some(461, 2), some(463, 2))] },
  { productId: uid(411), groups: [group(1, some(460, 7))] },
  { productId: uid(409), quantity: 10, groups: [group(305, uid(3070), uid(3071), uid(3072))] },
  { productId: uid(415), quantity: 2 },
];
