/** The least that starts the demo brand's shop. */
import type { SeedData, StoredShop } from './collections';
import { cook, uid } from './dish';
import { tenant } from './tenant';
import { openingHours } from './week';

const shop = (
  tenantId: number,
  shopName: string,
  shopNumber: string,
  [street, zip, city]: [string, string, string],
  shopCoordinates: [number, number],
): StoredShop => ({
  id: uid(1),
  extId: uid(1),
  tenantId,
  shopName,
  shopNameAlias: shopName,
  shopNumber,
  shopTelephoneNumber: '70101010',
  shopAddress: { street, zip, city, country: 'DK' },
  shopCoordinates,
  shopIsActive: true,
  shopTimeZone: 'Europe/Copenhagen',
  offersHeatableFood: true,
  deliveryMethods: ['EAT_IN', 'TAKE_OUT'],
  foreignShopId: { onlinePosShopId: shopNumber },
  openingHoursByWeekDay: openingHours('08:00-21:00'),
  shopWorkingHours: null,
  shopOptions: {},
  managerEmails: [],
});

const dish = cook(1, { departmentId: 1, unit: 'single' });

const demo: Partial<SeedData> = {
  tenants: [tenant(1, ['eatInEnabled', 'takeAwayEnabled'], {})],
  shops: [shop(1, 'Demo Kitchen', '1', ['Harbour Street 1', '1000', 'Copenhagen'], [12.5853, 55.6795])],
  products: [
    dish(201, 'Brunch', 129, { description: 'Eggs, sausages, fruit and bread from our oven.', picture: 'brunch.jpg' }),
    dish(202, 'Fish and chips', 109, { description: 'With peas and lemon.', picture: 'fish-chips.jpg' }),
    dish(301, 'Lemonade', 32, { description: 'Made today.', picture: 'lemonade.jpg' }),
    // The prize of the game.
    dish(410, 'Free muffin', 0, { picture: 'muffin.jpg', options: { isPrize: { fromGame: true }, type: 'gameGift' } }),
  ],
  categories: [
    {
      id: uid(100),
      extId: 100,
      tenantId: 1,
      name: 'Food',
      objType: 'Category',
      globalTemplate: 'gtDemo',
      menuPosition: 1,
      isActive: true,
      channels: ['browser', 'kiosk'],
      isSpecificForShops: [uid(1)],
      elements: [
        { objType: 'GridBlockElement', template: 'T3c', items: [201, 202, 301].map((one) => ({ id_ref: uid(one) })) },
      ],
    },
  ],
  departments: [{ id: 1, tenantId: 1, name: 'Kitchen' }],
};

export const smallBrands: Partial<SeedData>[] = [demo];
