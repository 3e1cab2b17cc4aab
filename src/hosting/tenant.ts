import type { StartupStorage } from '@/config/startupGlobals';
import { tenantIds } from '@/config/tenants/tenantIds';
import type { TenantId } from '@/config/tenants/tenantIds';

const environments = ['o', 'q', 'd', 't', 'e', 'g', 'd1'];

/** Test hosts begin with their environment and a hyphen; any other host is production. */
export function environmentOf(host: string): string {
  if (host.includes('localhost')) return 'a-env';
  const prefix = host.split('-')[0]!;
  return environments.includes(prefix) ? `${prefix}-env` : 'p-env';
}

/** What the stored choice may call a brand, beside its number. An address has the first of them. */
const names: Record<TenantId, readonly string[]> = {
  1: [],
  2: ['marvik'],
  3: ['lundo'],
  5: ['smagkestrup', 'kestrup'],
  6: ['brixo'],
  100: ['vorlen'],
};

/** The stored choice wins over the brand word in the address; the first brand word that occurs decides. */
export function detectTenant(address: string, storage: StartupStorage, tenant6Hosts: string[]): TenantId {
  const stored = storage.getItem('tenant');
  const isStored = (id: TenantId) => [`${id}`, `tenant${id}`, ...names[id]].includes(stored!);
  const words = (id: TenantId) => (id === 6 ? tenant6Hosts : names[id].slice(0, 1));
  const isNamed = (id: TenantId) => words(id).some((word) => address.includes(word));
  return tenantIds.find(stored ? isStored : isNamed) ?? 2;
}

/** The first brand is not chosen so. There is no fourth any more: whoever asks for it gets the second. */
const switchable = [...tenantIds.slice(1), 4].map(String);

/** On a developer's machine and on "d" hosts, `?tenantId=` chooses the tenant. Answers the text to store, if it is new. */
export function tenantToSwitchTo(environment: string, asked: string, stored: string | null): string | undefined {
  if (!['a-env', 'd-env'].includes(environment) || asked === stored) return undefined;
  return switchable.includes(asked.trim()) ? asked : undefined;
}
