import type { StartupStorage } from '@/config/startupGlobals';

const environments = ['o', 'q', 'd', 't', 'e', 'g', 'd1'];

/** Test hosts begin with their environment and a hyphen; any other host is production. */
export function environmentOf(host: string): string {
  if (host.includes('localhost')) return 'a-env';
  const prefix = host.split('-')[0]!;
  return environments.includes(prefix) ? `${prefix}-env` : 'p-env';
}

const tenantIds = new Map([
  ...[1, 2, 3, 5, 6, 100].flatMap((id): [string, number][] => [
    [`tenant${id}`, id],
    [`${id}`, id],
  ]),
  ['marvik', 2],
  ['lundo', 3],
  ['kestrup', 5],
  ['smagkestrup', 5],
  ['brixo', 6],
  ['vorlen', 100],
]);

/** The stored choice wins over the brand word in the address; the first brand word that occurs decides. */
export function detectTenant(address: string, storage: StartupStorage, tenant6Hosts: string[]): number {
  const brands: [string, string[]][] = [
    ['marvik', ['marvik']],
    ['lundo', ['lundo']],
    ['kestrup', ['smagkestrup']],
    ['brixo', tenant6Hosts],
    ['vorlen', ['vorlen']],
  ];
  const brand = brands.find(([, marks]) => marks.some((mark) => address.includes(mark)))?.[0] ?? '';
  return tenantIds.get(storage.getItem('tenant') || brand) ?? 2;
}

/** On a developer's machine and on "d" hosts, `?tenantId=` chooses the tenant. Answers the text to store, if it is new. */
export function tenantToSwitchTo(environment: string, asked: string, stored: string | null): string | undefined {
  if (!['a-env', 'd-env'].includes(environment) || asked === stored) return undefined;
  return ['2', '3', '4', '5', '6', '100'].includes(asked.trim()) ? asked : undefined;
}
