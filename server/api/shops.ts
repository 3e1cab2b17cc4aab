/*
 * Serves a tenant's shops with their opening hours and options, and lets staff change them. Every
 * change of a stored shop runs through `change`, which demands staff, drops the fields nobody may
 * write, checks what differs from the stored shop and only then patches it. Adding a shop has its
 * own path, since it applies all rules and stores a password as well. What goes out depends on the
 * caller: `served` gives staff the whole shop and customers only the fields and options marked as
 * open.
 */
import { isDeepStrictEqual } from 'node:util';
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { getDeliveryMethodKeys } from '@/domain/delivery/deliveryMethod';
import type { OpeningHoursByWeekDay, Shop, ShopOption, ShopOptionSettings } from '@/domain/records/shop';
import { isClockTime } from '@/domain/validation/forms';
import { validateInputs } from '@/domain/validation/validateInputs';
import type { Rules } from '@/domain/validation/validateInputs';
import { isRecord } from '@/domain/values/tree';
import { staffOf, tenantOf } from '../caller';
import type { Context } from '../context';
import { Refusal, found } from '../refusal';
import type { StoredShop } from '../seed/collections';
import { hashPassword } from '../tokens';
import { only, without } from '../without';
import { must, refuseInvalid } from './collections';

export function serveShops(api: FastifyInstance, { storage, settings }: Context): void {
  // A function of the request, because the tenant is known only then. All routes reach shops
  // through it and so stay within one tenant.
  const shops = (request: FastifyRequest) => storage.records('shops', tenantOf(request));

  api.get<{ Querystring: { onlyActive?: string } }>('/shops', (request) =>
    shops(request)
      .all()
      .filter(({ shopIsActive }) => shopIsActive || request.query.onlyActive !== 'true')
      .map((shop) => served(request, shop)),
  );
  api.get<{ Params: { id: string } }>('/shops/:id', (request) =>
    served(request, found(shops(request).get(request.params.id))),
  );

  /** Staff sign in with the number: two shops that share one would get each other's orders. */
  function rulesFor(request: FastifyRequest, id: string): Rules {
    // Numbers are compared as text, as they may be stored as numbers. The shop itself is left out,
    // or it could not be saved with the number it has.
    const isFree = (number: unknown) =>
      !shops(request)
        .all()
        .some((other) => other.id !== id && String(other.shopNumber) === String(number));
    // Builds a new object and a new list, since `rules` is shared by all requests and this check
    // holds for one request and one shop.
    return { ...rules, shopNumber: [...rules['shopNumber']!, must('belongs to another shop.', isFree)] };
  }

  /** Lays over a shop what a request brings, once it holds. */
  function change(request: FastifyRequest, id: string, fields: Partial<Shop>): StoredShop {
    // Stands first, so that a customer is refused before a shop is looked up or a field is
    // checked.
    staffOf(request);
    const shop = found(shops(request).get(id));
    const given = writtenFields(fields);
    // Throws when a field is wrong, so nothing is patched unless all changed fields hold: a
    // request is taken as a whole or not at all.
    refuseInvalid(validateInputs(given, rulesOfChanged(rulesFor(request, id), shop, given)));
    return found(shops(request).patch(id, given));
  }
  api.put<{ Params: { id: string }; Body: Partial<Shop> }>('/shops/:id', (request) =>
    served(request, change(request, request.params.id, request.body)),
  );
  api.post<{ Body: Shop }>('/shops/', (request) => {
    staffOf(request);
    const { id } = request.body;
    // `writtenFields` takes out the id, which is right for a change. A new shop brings its own, so
    // it is added again for the check and for the record.
    const given = writtenFields(request.body);
    // All rules apply here, not only those of changed fields: without a stored shop to compare
    // with, a missing name or address has to be refused.
    refuseInvalid(validateInputs({ ...given, id }, { ...rulesFor(request, id), id: ['required', 'uuid'] }));
    if (shops(request).get(id)) throw new Refusal(409, 'ShopExists', 'There is a shop with this id');
    const hash = hashPassword(settings.demoPassword);
    // The password and the shop are stored together, since a shop without a password record is
    // refused at sign-in.
    return storage.together(() => {
      storage.records('passwords', tenantOf(request)).put({ id, hash });
      return served(request, shops(request).create({ ...given, id } as StoredShop));
    });
  });

  api.get<{ Params: { id: string } }>('/fast-food/shop-picker/:id', (request) => {
    staffOf(request);
    return { openingHoursByWeekDay: found(shops(request).get(request.params.id)).openingHoursByWeekDay };
  });
  api.put<{ Body: { shopId: string; openingHoursByWeekDay: OpeningHoursByWeekDay } }>(
    '/fast-food/shop-picker',
    (request) => {
      const { shopId, openingHoursByWeekDay } = request.body;
      // `change` passes over a field that equals the stored one, and that includes hours missing
      // on both sides. So a request without hours is stopped here.
      refuseInvalid(validateInputs({ openingHoursByWeekDay }, { openingHoursByWeekDay: ['required'] }));
      return { openingHoursByWeekDay: change(request, shopId, { openingHoursByWeekDay }).openingHoursByWeekDay };
    },
  );

  api.get<{ Querystring: { allShops?: string } }>('/shop-options', (request) => {
    const own = staffOf(request);
    // Staff see their own shop unless they ask for all. The switches are laid down first and the
    // stored options over them, so a stored `true` wins over the default `false`.
    return shops(request)
      .all()
      .filter(({ id }) => request.query.allShops === '1' || id === own.id)
      .map((shop) => ({ id: shop.id, name: shop.shopName, options: { ...switches, ...listedOptions(shop) } }));
  });
  api.get<{ Params: { name: string }; Querystring: { shopId?: string } }>('/shop-options/:name', (request) => {
    const { name } = request.params;
    // Without a `shopId`, staff get the option of their own shop.
    const shop = found(shops(request).get(request.query.shopId ?? request.caller.shop?.id ?? ''));
    // Staff may read each option but the account at the point of sale, customers only the open
    // ones. A name outside the chosen set gives an empty object, the same answer as for an option
    // that was never set.
    const options = request.caller.shop ? listedOptions(shop) : openOptions(shop);
    // `hasOwn` keeps names that every object inherits, such as `toString`, from being taken for
    // options.
    return Object.hasOwn(options, name) ? { [name]: options[name] } : {};
  });
  api.post<{ Querystring: { shopId?: string }; Body: ShopOptionSettings }>('/shop-options', (request) => {
    // With a `shopId` in the query `staffOf` isn't called here; `change` does it before anything
    // is stored.
    const id = request.query.shopId ?? staffOf(request).id;
    // `change` gets the options as one field, so the stored ones are laid under the new ones.
    // Without that, setting `tableServing` would hand over an object that lacks `onlinePosHQ` and
    // the rest.
    const shopOptions = { ...shops(request).get(id)?.shopOptions, ...request.body };
    const stored = change(request, id, { shopOptions }).shopOptions;
    return Object.fromEntries(Object.keys(request.body).map((name) => [name, stored?.[name]]));
  });

  // What the retail group's own system knows of a shop.
  api.get('/shop-admin/loggedWithApiData', (request) => {
    const shop = staffOf(request);
    const { street, zip, city } = shop.shopAddress;
    // Longitude comes first in the stored pair. Without coordinates both are undefined and JSON
    // leaves them out.
    const [longitude, latitude] = shop.shopCoordinates ?? [];
    return {
      shopApiData: {
        storeId: shop.kestrupWebApiStoreId ?? null,
        name: shop.shopName,
        address: { street, zip, city, longitude, latitude },
        phone: shop.shopTelephoneNumber,
        hours: shop.shopWorkingHours ?? [],
      },
    };
  });
  api.get('/shop-admin/updateFromApi', (request) => {
    change(request, staffOf(request).id, { updatedAtFromApi: new Date().toISOString() });
    return {};
  });
}

/** Switches that every shop has, also while nobody has touched them. */
const switches: ShopOptionSettings = { tableServing: false, newYearsMenuSoldOut: false };

/** `shopPhone` is read from `shopTelephoneNumber`, and nobody moves a shop to another tenant. */
const writtenFields = (fields: Partial<Shop>): Partial<Shop> => without(fields, 'id', 'tenantId', 'shopPhone');

const keys = getDeliveryMethodKeys();
/**
 * The number is tested as text, so 1001 and "1001" both pass. Coordinates must be real numbers, as
 * `Number.isFinite` refuses text and null. A method given twice makes the set smaller than the
 * list: `EAT_IN` twice gives 1 against 2.
 */
const rules: Rules = {
  shopName: ['required', 'string'],
  shopNumber: ['required', must('must be 4 or 5 digits.', (number: unknown) => /^\d{4,5}$/.test(String(number)))],
  shopAddress: ['required', 'object'],
  shopIsActive: ['boolean'],
  shopCoordinates: [
    must('must be longitude and latitude.', (place: unknown) =>
      Array.isArray(place) ? place.length === 2 && place.every(Number.isFinite) : false,
    ),
  ],
  deliveryMethods: [
    must('must be known methods, each once.', (methods: Shop['deliveryMethods']) =>
      Array.isArray(methods)
        ? new Set(methods).size === methods.length && methods.every((method) => keys.includes(method))
        : false,
    ),
  ],
  openingHoursByWeekDay: [
    must('must be times as in "09:00".', (week: OpeningHoursByWeekDay) => {
      // Each entry of the week maps names of days to hours, and `flatMap` gathers the hours of all
      // entries. A value that is no list becomes `[undefined]`, which fails the next check; an
      // empty list would pass it.
      const hours = Array.isArray(week) ? week.flatMap((day) => Object.values(day)) : [undefined];
      // An opening or closing time may be empty, but one that is given has to be a clock time:
      // "9.00" is refused.
      return hours.every((day) => isRecord(day) && [day.opens, day.closes].every((time) => !time || isClockTime(time)));
    }),
  ],
};

/** What a shop has had all along keeps nobody from changing the rest of it: some numbers are shorter than new ones. */
const rulesOfChanged = (rules: Rules, shop: Partial<Shop>, given: Partial<Shop>): Rules =>
  Object.fromEntries(
    Object.entries(rules).filter(([name]) => {
      // A rule stays only for a field that was sent and differs by content; sent objects are
      // freshly parsed, so comparing references would call each one changed. A stored number "1"
      // that comes back as "1" loses its rule, while "12" keeps it and fails.
      const field = name as keyof Shop;
      return field in given && !isDeepStrictEqual(given[field], shop[field]);
    }),
  );

/** The shop's account at the point of sale is no option to be listed. */
const listedOptions = ({ shopOptions }: StoredShop): ShopOptionSettings => without(shopOptions ?? {}, 'onlinePosHQ');

/** Whether customers may read a field of a shop, or only the back office. What is stored beside these stays there, too. */
const isOpen: Record<keyof Shop, boolean> = {
  id: true,
  extId: true,
  shopId: false,
  tenantId: true,
  shopName: true,
  shopNumber: true,
  shopNameAlias: true,
  shopTelephoneNumber: true,
  shopPhone: true,
  shopAddress: true,
  shopCoordinates: true,
  shopIsActive: true,
  offersHeatableFood: true,
  deliveryMethods: true,
  foreignShopId: true,
  shopOptions: true,
  openingHoursByWeekDay: true,
  shopWorkingHours: true,
  shopTimeZone: true,
  managerEmails: false,
  shopPaymentOptions: false,
  kestrupWebApiStoreId: true,
  updatedAtFromApi: false,
};
/**
 * The type demands an entry for each known option, so a new one doesn't compile until someone
 * decides whether customers may read it. An option stored under any other name isn't served to
 * them.
 */
const isOpenOption: Record<ShopOption, boolean> = {
  tableServing: true,
  deliveryMethods: true,
  subscriptionProvider: true,
  temporarilyClosedOptions: true,
  paymentOptions: true,
  onlinePosHQ: false,
  extraInfoBoxes: true,
  newYearsMenuSoldOut: true,
};
/**
 * The cast is needed because `Object.keys` is typed as plain strings, even for a record with known
 * names.
 */
const namesOf = <Name extends string>(open: Record<Name, boolean>): Name[] =>
  (Object.keys(open) as Name[]).filter((name) => open[name]);
const openFields = namesOf(isOpen);
const openOptions = ({ shopOptions }: StoredShop): ShopOptionSettings => only(shopOptions ?? {}, namesOf(isOpenOption));

function served(request: FastifyRequest, shop: StoredShop): Shop {
  // `shopPhone` is worked out for each answer, and `writtenFields` drops it from requests, so the
  // two numbers can't drift apart.
  const complete = { ...shop, shopPhone: shop.shopTelephoneNumber };
  // `shopOptions` is itself an open field, so the first spread brings in all options. The filtered
  // ones must come after it to replace them; in the other order customers would get the account at
  // the point of sale.
  return request.caller.shop ? complete : { ...only(complete, openFields), shopOptions: openOptions(shop) };
}
