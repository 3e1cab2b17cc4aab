/** The retail group's own API: stores by distance, and holidays. It takes only tokens made for the very request. */
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { DateTime } from 'luxon';
import { tenantOf } from '../caller';
import type { Context } from '../context';
import { homeZone } from '../days';
import { Refusal } from '../refusal';

/**
 * The question mark belongs to the start: it keeps out longer names such as "/v2/storesX", and
 * also a path without a query.
 */
const open = ['/v1/holidays?', '/v2/stores?'];

/** The platform's side: it gives the token for one request. */
export function serveRetailTokens(api: FastifyInstance, { tokens }: Context): void {
  api.get<{ Querystring: { path?: string; method?: string } }>('/norvane-api-provider', async (request, reply) => {
    tenantOf(request);
    const { path = '', method } = request.query;
    // A missing path is empty and matches no start, so it is refused like a closed one. The method
    // must be "GET" in capitals.
    if (method !== 'GET' || !open.some((start) => path.startsWith(start))) {
      throw new Refusal(403, 'PathIsClosed', 'There are no tokens for this path');
    }
    // The whole path with its query goes into the token, and `check` compares it with the address
    // that is later called. Another radius therefore needs another token.
    const token = await tokens.issue('retail-group', { path }, 60);
    // Fastify sends a string as it stands, so the JSON is written here.
    return reply.type('application/json').send(JSON.stringify(token));
  });
}

type Stores = { Querystring: { brand?: string; geo?: string; radius?: string; per_page?: string } };
type Holidays = { Querystring: { startDate?: string; endDate?: string } };

export function serveRetailGroup(app: FastifyInstance, { storage, tokens }: Context): void {
  const check = async (request: FastifyRequest): Promise<void> => {
    // The "JWT " in front is optional. Without the header an empty text is read.
    const token = request.headers.authorization?.replace(/^JWT /, '') ?? '';
    const path = (await tokens.read('retail-group', token))?.['path'];
    // The token may have been made for the readable form while the client sends the encoded one:
    // "geo=56.1,10.2" also fits "geo=56.1%2C10.2". A token that yields no path equals neither.
    if (path !== request.url && path !== decodeURIComponent(request.url)) {
      throw new Refusal(401, 'WrongToken', 'The token is for another request');
    }
  };

  app.get<Stores>('/v2/stores', { preHandler: check }, (request) => {
    const { brand, geo = '', radius = 100, per_page = 20 } = request.query;
    // The query has latitude first, a `Place` longitude first. Without `geo` this gives 0 and NaN;
    // every distance is then NaN, fails the radius filter, and the list is empty.
    const [latitude = NaN, longitude = NaN] = geo.split(',').map(Number);
    const shops = brand === 'brixo' ? storage.records('shops', 6).all() : [];
    return shops
      .flatMap(({ kestrupWebApiStoreId: id, shopCoordinates: place }) =>
        id && place ? [{ id, distance_km: kilometres([longitude, latitude], place) }] : [],
      )
      .filter((store) => store.distance_km <= Number(radius))
      .sort((a, b) => a.distance_km - b.distance_km)
      .slice(0, Number(per_page));
  });

  // ISO dates sort as text, so both ends are included: 2024-12-24 to 2025-01-01 gives four days of
  // 2024 and New Year's Day. A year that both dates share is worked out once. A missing date gives
  // year 0, which is dropped, and no day passes the comparison with an empty text.
  app.get<Holidays>('/v1/holidays', { preHandler: check }, (request) => {
    const { startDate = '', endDate = '' } = request.query;
    return [startDate, endDate]
      .map((date) => Number(date.slice(0, 4)))
      .filter((year, index, years) => year > 1900 && years.indexOf(year) === index)
      .flatMap(holidaysOf)
      .filter(({ date }) => date >= startDate && date <= endDate);
  });
}

type Place = readonly [longitude: number, latitude: number];
function kilometres([longitude, latitude]: Place, [otherLongitude, otherLatitude]: Place): number {
  const radians = (degrees: number) => (degrees * Math.PI) / 180;
  const half = (a: number, b: number) => Math.sin(radians(b - a) / 2) ** 2;
  const share =
    half(latitude, otherLatitude) +
    Math.cos(radians(latitude)) * Math.cos(radians(otherLatitude)) * half(longitude, otherLongitude);
  // The haversine formula with the earth's radius in kilometres, rounded to one decimal: one
  // degree of latitude gives 111.2.
  return Math.round(2 * 6371 * Math.asin(Math.sqrt(share)) * 10) / 10;
}

/** Days from Easter Sunday. */
const movable: [number, string][] = [
  [-3, 'Skærtorsdag'],
  [-2, 'Langfredag'],
  [0, 'Påskedag'],
  [1, '2. påskedag'],
  [39, 'Kristi himmelfartsdag'],
  [49, 'Pinsedag'],
  [50, '2. pinsedag'],
];
/**
 * Month and day, name, and whether it is a national holiday; days with false are listed as well.
 */
const fixed: [string, string, boolean][] = [
  ['01-01', 'Nytårsdag', true],
  ['06-05', 'Grundlovsdag', false],
  ['12-24', 'Juleaftensdag', false],
  ['12-25', 'Juledag', true],
  ['12-26', '2. juledag', true],
  ['12-31', 'Nytårsaftensdag', false],
];

/**
 * The movable days come first, so the list is not in order of date.
 */
function holidaysOf(year: number): { date: string; name: string; nationalHoliday: boolean }[] {
  const easter = easterOf(year);
  return [
    ...movable.map(([days, name]) => ({ date: easter.plus({ days }).toISODate()!, name, nationalHoliday: true })),
    ...fixed.map(([day, name, nationalHoliday]) => ({ date: `${year}-${day}`, name, nationalHoliday })),
  ];
}

/** Easter Sunday of the Gregorian calendar, after the method that Butcher's almanac gives. */
function easterOf(year: number): DateTime {
  const century = Math.floor(year / 100);
  const golden = year % 19;
  const moon = Math.floor((century - Math.floor((century + 8) / 25) + 1) / 3);
  const epact = (19 * golden + century - Math.floor(century / 4) - moon + 15) % 30;
  // The 32 keeps the sum from going below zero, where % would give a negative remainder.
  const weekday = (32 + 2 * (century % 4) + 2 * Math.floor((year % 100) / 4) - epact - (year % 4)) % 7;
  const late = Math.floor((golden + 11 * epact + 22 * weekday) / 451);
  // 114 is 22 March in this count, the earliest Easter. For 2024, `epact` is 4, `weekday` 5 and
  // `late` 0, which makes 123: month 3, and 30 + 1 gives 31 March.
  const day = epact + weekday - 7 * late + 114;
  return DateTime.fromObject({ year, month: Math.floor(day / 31), day: (day % 31) + 1 }, { zone: homeZone });
}
