/**
 * A browser asks for a script once. If that gets lost, each later import of it fails at once, and so does whatever imports
 * it, until the page is loaded anew: however good the line is by then. So files are fetched before they are imported, as
 * often as it takes. The import finds them in the browser's cache, where nothing gets lost.
 */
import { askAgain } from '@/services/lostRequests';

/** By address, which files each one imports. */
const files = new Map<string, Promise<string[]>>();

/** Completes when a file is here, with all that it imports at once. Whoever needs it after a failure asks again. */
export async function fetchFile(address: string, seen = new Set<string>()): Promise<void> {
  if (seen.has(address)) return;
  seen.add(address);
  if (!files.has(address)) files.set(address, fetchImports(address));
  const imports = await files.get(address)!.catch((failure: unknown) => {
    files.delete(address);
    throw failure;
  });
  await Promise.all(imports.map((one) => fetchFile(one, seen)));
}

/** Of a file that every start needs. Whoever needs it asks again, and hears of the failure. */
export const fetchAhead = (address: string): void =>
  void fetchFile(address).then(
    () => {
      if (!address.endsWith('.js')) return;
      // The browser reads it while others are still on their way. Named before it is here, it could get lost for good.
      document.head.append(Object.assign(document.createElement('link'), { rel: 'modulepreload', href: address }));
    },
    () => undefined,
  );

/** As the build writes them. An import on demand has brackets, and is none of these. */
const importsIn = (script: string): string[] =>
  [...script.matchAll(/(?:\bfrom|\bimport)\s*["'`]\.\/([\w.-]+\.js)["'`]/g)].map(([, name]) => name!);

function fetchImports(address: string): Promise<string[]> {
  let cache: RequestCache = 'default';
  async function ask(): Promise<string[]> {
    const asked = fetch(address, { cache });
    // What came in pieces may be kept in pieces.
    cache = 'reload';
    const answer = await asked;
    const text = await answer.text();
    // What a deployment has replaced is no lost file: the import tells of it.
    if (!answer.ok && answer.status !== 404) throw new Error(`Status ${answer.status}`);
    return importsIn(text).map((name) => address.replace(/[^/]*$/, name));
  }
  return askAgain(ask, () => true).catch((cause: unknown) => {
    throw new Error(`${address} got lost on the way`, { cause });
  });
}
