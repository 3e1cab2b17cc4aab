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

/** As the build writes them. An import on demand has brackets, and is none of these. */
const importsIn = (script: string): string[] =>
  [...script.matchAll(/(?:\bfrom|\bimport)\s*["'`]\.\/([\w.-]+\.js)["'`]/g)].map(([, name]) => name!);

async function fetchImports(address: string): Promise<string[]> {
  let cache: RequestCache = 'default';
  async function ask(): Promise<string[]> {
    const asked = fetch(address, { cache });
    // What came in pieces may be kept in pieces.
    cache = 'reload';
    const answer = await asked;
    const text = await answer.text();
    // A deployment has replaced the file; some hosts send their first page in place of what they don't have.
    if (answer.status === 404 || answer.headers.get('content-type')?.includes('text/html')) return [];
    if (!answer.ok) throw new Error(`Status ${answer.status}`);
    return importsIn(text).map((name) => address.replace(/[^/]*$/, name));
  }
  return askAgain(ask, () => true).catch((cause: unknown) => {
    throw new Error(`${address} got lost on the way`, { cause });
  });
}
