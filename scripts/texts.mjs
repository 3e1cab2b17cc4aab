/**
 * Which texts are missing. The compiler knows the keys of the Danish ones; here every brand of a template gets its own words
 * where the others have theirs, and the template that speaks English its translations.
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

/** Where two brands of a template put a thing differently, each of its brands does. What one has alone is its own. */
function unsaidByBrands() {
  const saidBy = {};
  for (const key of danish) {
    const [, text, template, id] = /^(shopComponents\.(\w+)\..+)\.tid(\d+)(?:\.|$)/.exec(key) ?? [];
    if (text) (saidBy[text] ??= { template, brands: new Set() }).brands.add(Number(id));
  }
  return Object.entries(saidBy).flatMap(([text, { template, brands }]) =>
    tenantIds
      .filter((id) => brands.size > 1 && !brands.has(id) && templatesOf(id).includes(template))
      .map((id) => `${text}.tid${id}: no Danish text (server/texts)`),
  );
}

function untranslated() {
  const english = new Set(keysOf(readTexts('en')));
  return danish
    .filter((key) => key.startsWith('shopComponents.gtDemo.') && !english.has(key))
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
