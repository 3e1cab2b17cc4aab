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

/** Of a file that every start needs, as is all that it imports. */
export function fetchAhead(address: string): void {
  const isHere = askFor(address, (answer) => answer.arrayBuffer()).then(() => {
    // The browser reads it while others are still on their way. Named before it is here, it could get lost for good.
    if (address.endsWith('.js'))
      document.head.append(Object.assign(document.createElement('link'), { rel: 'modulepreload', href: address }));
    return [];
  });
  isHere.catch(() => undefined); // whoever needs the file asks again, and hears of the failure
  files.set(address, isHere);
}

/** As the build writes them. An import on demand has brackets, and is none of these. */
const importsIn = (script: string): string[] =>
  [...script.matchAll(/(?:\bfrom|\bimport)\s*["'`]\.\/([\w.-]+\.js)["'`]/g)].map(([, name]) => name!);

const fetchImports = async (address: string): Promise<string[]> => {
  const script = await askFor(address, (answer) => answer.text());
  return importsIn(script).map((name) => address.replace(/[^/]*$/, name));
};

/** Reads a file to its end, or it may be kept in pieces. */
function askFor<Content>(address: string, read: (answer: Response) => Promise<Content>): Promise<Content> {
  let cache: RequestCache = 'default';
  async function ask(): Promise<Content> {
    const asked = fetch(address, { cache });
    cache = 'reload';
    const answer = await asked;
    const content = await read(answer);
    // What a deployment has replaced is no lost file: the import tells of it.
    if (!answer.ok && answer.status !== 404) throw new Error(`Status ${answer.status}`);
    return content;
  }
  return askAgain(ask, () => true).catch((cause: unknown) => {
    throw new Error(`${address} got lost on the way`, { cause });
  });
}
