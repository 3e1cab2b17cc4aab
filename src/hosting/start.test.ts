import { describe, expect, it, vi } from 'vitest';
import { getUrlParameterFromUrl, unescapeOnceMore } from './address';
import { detectChannel } from './channel';
import { changeShopNumber } from './kiosk';
import { clientTraceId, openStorage } from './storage';
import { detectTenant, environmentOf, tenantToSwitchTo } from './tenant';

const refused = () => {
  throw new Error('refused');
};
const storageWith = (entries: Record<string, string> = {}) => {
  const storage = openStorage(refused);
  for (const [key, value] of Object.entries(entries)) storage.setItem(key, value);
  return storage;
};

// The hash is not searched, a plus is a space, and brackets in a name are taken literally. "name"
// must not match inside "myname", and a value that cannot be decoded, such as "50%", comes back as
// it stands.
it.each([
  ['/?a=1&shopNumber=42#shopNumber=7', 'shopNumber', '42'],
  ['/?name=R%C3%B8d+gr%C3%B8d', 'name', 'Rød grød'],
  ['/?ids[]=5', 'ids[]', '5'],
  ['/?myname=x', 'name', ''],
  ['/?name=50%', 'name', '50%'],
])('reads from %s the parameter %s', (address, name, value) => {
  expect(getUrlParameterFromUrl(address, name)).toBe(value);
});

// decodeURIComponent would throw on %E6, which is no complete UTF-8 sequence. The lone percent
// sign at the end has to survive.
it('undoes the old kind of escape', () => expect(unescapeOnceMore('%E6%u0153%3A 100%')).toBe('æœ: 100%'));

// The prefix of the host decides. Whatever has none of the known ones counts as p-env, even
// 127.0.0.1.
it.each([
  ['localhost', 'a-env'],
  ['d1-shop.example', 'd1-env'],
  ['q-shop.example', 'q-env'],
  ['shop.example', 'p-env'],
  ['127.0.0.1', 'p-env'],
])('takes %s for %s', (host, environment) => expect(environmentOf(host)).toBe(environment));

// In the second row two names occur, and lundo wins over the vorlen in the query. A stored tenant
// may be written "tenant1". The last two rows store what is no tenant: 4, and "constructor", which
// a plain object lookup would find as an inherited member.
it.each([
  ['shop.example/', {}, 2],
  ['lundo.example/?from=vorlen', {}, 3],
  ['smagkestrup.example/', {}, 5],
  ['app.brixo.example/', {}, 6],
  ['marvik.example/', { tenant: 'tenant1' }, 1],
  ['vorlen.example/', { tenant: '4' }, 2],
  ['vorlen.example/', { tenant: 'constructor' }, 2],
])('finds the tenant of %s with %o stored', (address, stored, tenant) => {
  expect(detectTenant(address, storageWith(stored), ['app.brixo'])).toBe(tenant);
});

it('switches the tenant by query in test environments alone, and once', () => {
  // The arguments are environment, tenant in the query and tenant stored. An equal stored one
  // means that the switch is done.
  expect(tenantToSwitchTo('a-env', '100', '6')).toBe('100');
  expect(tenantToSwitchTo('a-env', '100', '100')).toBeUndefined();
  expect(tenantToSwitchTo('a-env', '1', null)).toBeUndefined();
  expect(tenantToSwitchTo('p-env', '100', null)).toBeUndefined();
});

describe('the channel', () => {
  // The load that every row starts from; a row names only what differs.
  const phone = { address: '', path: '/', width: 390, tenantId: 100, inPhoneApp: false };
  // A stored channel beats the width: 1280 stays mobileBrowser if that was stored. Tenant 6 in a
  // browser has no channel unless the address names one, and that name is passed on unchecked.
  it.each([
    ['a phone', {}, {}, 'mobileBrowser'],
    ['the last phone width', { width: 765 }, {}, 'mobileBrowser'],
    ['the first desktop width', { width: 766 }, {}, 'desktopBrowser'],
    ['a page deep in the shop', { path: '/category/5', width: 1280 }, { channel: 'mobileBrowser' }, 'mobileBrowser'],
    ['a kiosk', { width: 1920 }, { channel: 'kiosk' }, 'kiosk'],
    ['a preview', { address: '?channelAlias=mobileApp&targetGroup=3' }, {}, 'mobileApp'],
    ['the phone app of another tenant', { tenantId: 6, inPhoneApp: true }, {}, 'mobileApp'],
    ['another tenant', { tenantId: 6 }, {}, null],
    ['a partner’s customer', { width: 1280 }, { devazuzezuRedirectUrl: 'https://partner.example' }, 'mobileBrowser'],
    ['a name that is no channel', { tenantId: 6, address: '?channelAlias=foo' }, {}, 'foo'],
  ])('of %s', (_who, load, stored, channel) => {
    expect(detectChannel({ ...phone, ...load }, storageWith(stored))).toBe(channel);
  });
});

describe('a kiosk’s new shop', () => {
  const shop = { foreignShopId: { onlinePosShopId: 42 } };
  // An existing number is replaced, a missing one appended. The second address already ends in "&"
  // and must not get another.
  it.each([
    ['https://k.example/?kioskInit=true&shopNumber=11397', 'https://k.example/?kioskInit=true&shopNumber=42'],
    ['https://k.example/?kioskInit=true&', 'https://k.example/?kioskInit=true&shopNumber=42'],
    ['https://k.example/?kioskInit=true', 'https://k.example/?kioskInit=true&shopNumber=42'],
  ])('changes %s', (start, changed) => {
    const storage = storageWith();
    // Undefined is the sign of success; the new address is found in storage, not in the return
    // value.
    expect(changeShopNumber(start, shop, storage, '')).toBeUndefined();
    expect(storage.getItem('INITIAL_URL')).toBe(changed);
  });

  // Failures come back as text and are not thrown.
  it('tells what is missing', () => {
    expect(changeShopNumber('https://k.example/', {}, storageWith(), '')).toContain(
      'no foreignShopId.onlinePosShopId: {}',
    );
    expect(changeShopNumber(null, shop, storageWith(), 'https://k.example/')).toContain(
      'form: https://k.example/?tenantId=100',
    );
  });
});

it('keeps one trace id for a browser', () => {
  const storage = storageWith();
  const id = clientTraceId(storage);
  expect(id).toMatch(/^[A-Z\d]{8}$/);
  expect(clientTraceId(storage)).toBe(id);
});

it('uses local storage where it can be written', () => {
  // Only setItem exists, so the test also fails if openStorage calls any other method of a storage
  // that works.
  const storage = { setItem: vi.fn() } as unknown as Storage;
  expect(openStorage(() => storage)).toBe(storage);
});
