/** Opens the shop as one brand's customers see it: sets what the shop's page reads from the browser's storage. */
import type { FastifyInstance } from 'fastify';
import type { TenantId } from '@/config/tenants/tenantIds';
import { Refusal } from '../refusal';
import { Html, page } from './page';

interface Door {
  brand: string;
  tenantId: TenantId;
  channel: string;
  /** The pages are made for a phone: wider windows show them in a frame of its size. */
  phone?: true;
  /** Where it begins, if not on the home page. */
  path?: string;
}

/** What a kiosk's installation opens: its restaurant, and where it has a terminal, that it takes payments there. */
const vorlenKiosk = '/?tenantId=100&kioskInit=true&channelAlias=kiosk&pplh=terminal&shopNumber=11397';
const kioskOf = (tenantId: TenantId, shopNumber: string) =>
  `/?tenantId=${tenantId}&kioskInit=true&channelAlias=kiosk&shopNumber=${shopNumber}`;

export const doors: readonly Door[] = [
  { brand: 'Brixo', tenantId: 6, channel: 'browser', phone: true },
  { brand: 'Vorlen', tenantId: 100, channel: 'mobileBrowser', phone: true },
  { brand: 'Vorlen', tenantId: 100, channel: 'desktopBrowser' },
  { brand: 'Vorlen', tenantId: 100, channel: 'kiosk', path: vorlenKiosk },
  { brand: 'Lundo', tenantId: 3, channel: 'browser' },
  { brand: 'Lundo', tenantId: 3, channel: 'kiosk', path: kioskOf(3, '1303') },
  { brand: 'Marvik', tenantId: 2, channel: 'browser' },
  { brand: 'Marvik', tenantId: 2, channel: 'kiosk', path: kioskOf(2, '1651') },
  { brand: 'Kestrup', tenantId: 5, channel: 'browser' },
  { brand: 'Demo', tenantId: 1, channel: 'browser' },
  { brand: 'Demo', tenantId: 1, channel: 'kiosk', path: kioskOf(1, '1') },
];

/** What to print at the start: a name and a path for each brand and channel. */
export const openings = doors.map(({ brand, tenantId, channel }) => ({
  name: `${brand}, ${channel}`,
  // A kiosk stands in the window that has its terminal and its printer.
  path: channel === 'kiosk' ? `/stand-in/kiosk/${tenantId}` : `/open/${tenantId}/${channel}`,
}));

export const kioskTenants: number[] = doors
  .filter(({ channel }) => channel === 'kiosk')
  .map(({ tenantId }) => tenantId);

export function serveOpenings(app: FastifyInstance): void {
  app.get<{ Params: { tenant: string; channel: string } }>('/open/:tenant/:channel', (request, reply) => {
    const { tenant, channel } = request.params;
    const own = doors.filter(({ tenantId }) => String(tenantId) === tenant);
    const door = channel === 'admin' ? own[0] : own.find((one) => one.channel === channel);
    if (!door) throw new Refusal(404, 'NotFound', 'No such brand or channel');
    const { phone, path = '/' } = door;
    const start = channel === 'admin' ? { tenant, path: '/admin' } : { tenant, channel, phone, path };
    return reply
      .type('text/html; charset=utf-8')
      .send(page(door.brand, new Html(`<script>(${open.toString()})(${JSON.stringify(start)})</script>`)));
  });
}

/* Runs in the browser. Each brand keeps its own basket and sign-in while another one is open. */
function open({
  tenant,
  channel,
  phone,
  path,
}: {
  tenant: string;
  channel?: string;
  phone?: boolean;
  path: string;
}): void {
  const { localStorage, document, location, innerWidth } = globalThis as unknown as {
    localStorage: Record<string, string> & { clear(): void };
    document: { title: string; body: { innerHTML: string } };
    location: { replace(path: string): void };
    innerWidth: number;
  };
  const last = localStorage['tenant'];
  if (last !== tenant) {
    const { standInShelf = '{}', ...present } = { ...localStorage };
    const { [tenant]: own, ...others } = JSON.parse(standInShelf) as Record<string, object>;
    localStorage.clear();
    Object.assign(localStorage, own, { standInShelf: JSON.stringify(last ? { ...others, [last]: present } : others) });
  }
  localStorage['tenant'] = tenant;
  if (channel) localStorage['channel'] = channel;
  if (!phone || innerWidth <= 500) return location.replace(path);
  document.body.innerHTML =
    `<iframe src="${path}" title="${document.title}" style="width:390px;height:min(100vh,844px);border:0;` +
    'border-radius:min(24px,max(0px,(100vh - 844px) * 99));box-shadow:0 8px 40px #1c243044"></iframe>';
}
