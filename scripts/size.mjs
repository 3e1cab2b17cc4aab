/**
 * Fails when the phone shop's first page has grown too heavy: all script and style, gzipped, that a customer's phone
 * fetches before the catalog can be used. Fails as well when other templates would have to fetch the phone shop's.
 * Measures the built site.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { planFirstLoads } from './firstLoads.mjs';
import { firstPageOf, isOfTemplate } from './firstPage.mjs';
import buildSite from './site.mjs';

const limits = { script: 125, style: 15 }; // KB
const dist = process.argv[2] ?? 'dist';
if (dist === 'dist') buildSite();

const read = (file) => readFileSync(join(dist, file));
const readJson = (file) => JSON.parse(read(file));
const manifest = readJson('.vite/manifest.json');
const sources = Object.entries(readJson('.vite/sources.json'));
const gzipped = (content) => gzipSync(content).length / 1024;

function keysOf(name) {
  const files = sources.filter(([, held]) => held.some((source) => source.endsWith(name))).map(([file]) => file);
  const keys = Object.keys(manifest).filter((key) => key === name || files.includes(manifest[key].file));
  if (!keys.length) throw new Error(`scripts/firstPage.mjs: no script holds ${name}`);
  return keys;
}

// Put together in `vite.config.ts` from what one file imports. Where that is renamed, all of it loads piece by piece.
for (const name of ['gt2-home', 'pricing']) {
  const isMade = sources.some(([file]) => file.startsWith(`assets/${name}-`));
  if (!isMade) throw new Error(`vite.config.ts: nothing is left of the script "${name}"`);
}

/** The files of these scripts and of all that they import at once. */
function filesOf(keys, seen = new Set()) {
  for (const key of keys) {
    if (seen.has(key)) continue;
    seen.add(key);
    filesOf(manifest[key].imports ?? [], seen);
  }
  return [...new Set([...seen].flatMap((key) => [manifest[key].file, ...(manifest[key].css ?? [])]))];
}

const page = read('index.html').toString();
const kinds = {
  script: { ending: '.js', inPage: /<script>([^]*?)<\/script>/g },
  style: { ending: '.css', inPage: /<style[^>]*>([^]*?)<\/style>/g },
};

const { tenants } = await planFirstLoads();
for (const tenantId of Object.keys(tenants).filter((id) => tenants[id].template === 'gt2')) {
  const files = filesOf(firstPageOf(tenantId).flatMap(keysOf));
  for (const [kind, { ending, inPage }] of Object.entries(kinds)) {
    const inline = [...page.matchAll(inPage)].map(([, content]) => ['in the page itself', gzipped(content)]);
    const fetched = files.filter((file) => file.endsWith(ending)).map((file) => [file, gzipped(read(file))]);
    const parts = [...inline, ...fetched].sort(([, one], [, two]) => two - one);
    const size = parts.reduce((sum, [, part]) => sum + part, 0);
    console.log(`Tenant ${tenantId}, ${kind}: ${size.toFixed(1)} KB of ${limits[kind]}`);
    if (size <= limits[kind]) continue;
    process.exitCode = 1;
    for (const [name, part] of parts) console.log(`${part.toFixed(1).padStart(8)}  ${name}`);
  }
}

for (const [script, packed] of sources.filter(([file]) => file.startsWith('assets/gt2-'))) {
  const strangers = packed.filter((source) => !isOfTemplate(source));
  if (!strangers.length) continue;
  process.exitCode = 1;
  console.log(`${script} holds what other templates need: ${strangers.join(', ')}`);
}
