/**
 * Which texts are missing. The compiler knows the keys of the Danish ones; here every brand of a template gets its own words
 * where the others have theirs, and what is shown in English its translation.
 *
 * `npm run texts -- https://shop.example/api 6` names what a deployment's server lacks, for the brand of that number.
 */
import { register } from 'tsx/esm/api';

register();
const { readTexts } = await import('../server/texts.ts');
const { templatesOf, tenantIds } = await import('../src/config/tenants/tenantIds.ts');

const keysOf = (catalog, path = '') =>
  Object.entries(catalog).flatMap(([name, text]) =>
    typeof text === 'string' ? [path + name] : keysOf(text, `${path}${name}.`),
  );
const danish = keysOf(readTexts('da'));

/** What one brand of its template tells alone. */
const ofOneBrand = /^shopComponents\.gt2\.shopSelection\..+\.(nothingText|paused|opensAt|closedAt)$/;

/** Where brands put a thing in their own words, each brand of the template does. */
function unsaidByBrands() {
  const known = new Set(danish);
  const keysOfBrands = danish.flatMap((key) => {
    const [, template] = /^shopComponents\.(\w+)\..+\.tid\d+/.exec(key) ?? [];
    const brands = tenantIds.filter((id) => template && templatesOf(id).includes(template));
    return ofOneBrand.test(key) ? [] : brands.map((id) => key.replace(/\.tid\d+/, `.tid${id}`));
  });
  return [...new Set(keysOfBrands)]
    .filter((key) => !known.has(key))
    .map((key) => `${key}: no Danish text (server/texts)`);
}

/** What the template that speaks English shows, and the back office of its brand. */
const inEnglish = /^(shopComponents\.gtDemo|utilityComponents|common|controls|admin)\./;

function untranslated() {
  const english = new Set(keysOf(readTexts('en')));
  return danish
    .filter((key) => inEnglish.test(key) && !english.has(key))
    .map((key) => `${key}: no English text (server/texts)`);
}

async function missingAt(server, brand) {
  const isOthers = (key) => (/\.tid(\d+)/.exec(key)?.[1] ?? brand) !== brand;
  try {
    const answer = await fetch(`${server.replace(/\/$/, '')}/localization/da`, { headers: { 'X-Tenant-Id': brand } });
    if (!answer.ok) throw new Error(String(answer.status));
    const known = new Set(keysOf(await answer.json()));
    return danish.filter((key) => !isOthers(key) && !known.has(key)).map((key) => `${key}: no Danish text`);
  } catch {
    // It doesn't answer, or with a page.
    const example = 'npm run texts -- https://shop.example/api 6';
    return [`No texts come from ${server}. Does it run? Address and brand are needed as here: ${example}`];
  }
}

const [server, brand] = process.argv.slice(2);
const missing = server ? await missingAt(server, brand) : [...unsaidByBrands(), ...untranslated()];
for (const line of missing) console.error(line);
if (missing.length) process.exitCode = 1;
