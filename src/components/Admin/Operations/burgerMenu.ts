/*
 * Holds one complete basket selection: the menu product `uid(107)`, its size configuration, and
 * four groups that are filled already. Configuration `uid(2690)` stands in two places: the menu
 * selects value 1 for it, and the fries, drinks and dips groups name option index 1 of it as their
 * condition. Change both together, or the chosen size and the filled groups no longer agree. In
 * the first three groups `defaultSelected` is also the product that is selected.
 */
import type { ProductSelectionData } from '@/domain/records/selection';
import { uid } from '@/domain/values/values';

/**
 * For groups that take exactly one product. The dips hold 2 + 1 = 3 pieces, more than this
 * maximum, so that group goes without it and sets `foreignNames` itself. Spreading copies only the
 * top level: the groups share one `foreignNames` object, and a change made to it through one group
 * shows in the others.
 */
const once = { maxQuantity: 1, minQuantity: 1, foreignNames: { onlinePosName: 'label' } };
/** Shown once the menu's size has been chosen. */
const ofMenuSize = { showIfConfigurationOptionSelected: { optionIndex: 1, configurationId: uid(2690) } };

/** A menu with everything chosen, to try the basket with. */
export const originalBurgerMenuProductSelection: ProductSelectionData = {
  productSelectionId: '13790874-c38d-4f41-8d59-1e5d8473195f',
  productId: uid(107),
  quantity: 1,
  forceNewInCart: true,
  configurations: [{ configurationId: uid(2690), selectedValue: 1 }],
  groups: [
    {
      groupId: uid(6790),
      selectedProducts: [
        {
          productId: uid(207),
          quantity: 1,
          groups: [
            { groupId: uid(10007), selectedProducts: [uid(1008)] },
            { groupId: uid(10008), selectedProducts: [uid(1010), uid(1017)] },
          ],
          configurations: [{ configurationId: uid(50007), selectedValue: [1, 2] }],
        },
      ],
      options: {
        ...once,
        details: 'Bøf · tomatrelish  · mayo',
        position: 1,
        foreignIds: { onlinePosId: 0 },
        defaultSelected: uid(207),
      },
    },
    {
      groupId: uid(6792),
      selectedProducts: [uid(4003)],
      options: {
        ...once,
        ...ofMenuSize,
        position: 2,
        groupType: 'fries',
        foreignIds: { onlinePosId: 448757 },
        description: 'Side dishes large',
        defaultSelected: uid(4003),
      },
    },
    {
      groupId: uid(6794),
      selectedProducts: [uid(3003)],
      options: {
        ...once,
        ...ofMenuSize,
        position: 3,
        groupType: 'drinks',
        foreignIds: { onlinePosId: 0 },
        description: 'Side drinks large',
        defaultSelected: uid(3003),
      },
    },
    {
      groupId: uid(6796),
      selectedProducts: [
        { productId: uid(4012), quantity: 2 },
        { productId: uid(4011), quantity: 1 },
      ],
      options: {
        ...ofMenuSize,
        position: 4,
        groupType: '',
        foreignIds: { onlinePosId: 0 },
        staticText: 'Dip',
        description: 'dips large',
        staticImage: 'dip1.jpg',
        foreignNames: { onlinePosName: 'label' },
      },
    },
  ],
};
