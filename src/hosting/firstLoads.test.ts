/*
 * Runs the early fetches against a small plan with one tenant and two templates. `fetch` is
 * replaced, so nothing leaves the test: files are read from the links in the document head,
 * questions to the server from the recorded calls. Both, and the storage, are emptied before each
 * test.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { fetchApplication, startFirstLoads } from './firstLoads';
import type { FirstLoads } from './firstLoads';

const plan: FirstLoads = {
  files: ['/start.js'],
  templates: {
    gt2: { frame: ['/gt2.js', '/gt2.css'], home: ['/home-gt2.js'] },
    gt3: { frame: ['/gt3.js'], home: ['/home-gt3.js'] },
  },
  tenants: { 100: { locale: 'da', template: 'gt2', channels: { kiosk: 'gt3' }, files: ['/tid100.js'] } },
};
const fetched = vi.fn<typeof fetch>(async () => new Response('{}'));

beforeEach(() => {
  document.head.innerHTML = '';
  localStorage.clear();
  fetched.mockClear();
  vi.stubGlobal('fetch', fetched);
});

/**
 * The application's files must be asked for first, as the expected lists depend on the order.
 */
function start(path: string, channel: string | null = null, tenantId = 100) {
  fetchApplication(plan);
  return startFirstLoads({ tenantId, channel, path, traceId: 'ABCD1234' }, localStorage, plan);
}
const scripts = () => [...document.head.querySelectorAll('link')].map((link) => link.getAttribute('href'));
/** Of the server, beside the site's files. */
const questions = () => fetched.mock.calls.filter(([address]) => String(address).startsWith('/api/'));
const asked = () => questions().map(([address]) => address);

// The tenant names another template for "kiosk" only; "mobileBrowser" falls back to gt2. Home
// files come only on "/", and admin pages get no template files.
it.each([
  ['/', null, ['/start.js', '/tid100.js', '/gt2.js', '/home-gt2.js']],
  ['/', 'kiosk', ['/start.js', '/tid100.js', '/gt3.js', '/home-gt3.js']],
  ['/checkout', 'mobileBrowser', ['/start.js', '/tid100.js', '/gt2.js']],
  ['/admin/orders', null, ['/start.js', '/tid100.js']],
])('on %s, channel %s, fetches %j', async (path, channel, files) => {
  start(path, channel);
  await vi.waitFor(() => expect(scripts()).toEqual(files));
});

it('asks the server as the application will, and for the texts only where they are not kept', () => {
  const answers = start('/')!;
  expect([...answers.keys()]).toContain('/api/localization/da');
  expect(questions()[0]![1]!.headers).toMatchObject({ 'X-Tenant-Id': '100', 'X-Client-TraceId': 'ABCD1234' });
  // Forgets the first start's calls, or its question for the texts would be found again below.
  fetched.mockClear();
  localStorage.setItem('shopState100', '{}');
  start('/');
  expect(asked()).toContain('/api/product-catalog?tenantId=100');
  expect(asked().join()).not.toContain('localization');
});

// The application's own files are still fetched, since they need no tenant; only the questions are
// left out.
it('leaves an unknown tenant to the application', () => {
  expect(start('/', null, 7)).toBeUndefined();
  expect(asked()).toEqual([]);
});
