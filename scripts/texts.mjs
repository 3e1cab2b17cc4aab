/**
 * Names every translation key that the code asks for and that has no text: in Danish, and in English for the
 * template that speaks English. Of a key with a changing part, `common.days.day${n}`, one text must exist;
 * a part that the same file names, `const keys = 'admin.orders'`, is put in, and so is what a shortened call leaves out:
 * ``const text = (name) => t(`admin.orders.${name}`)``.
 *
 * `npm run texts -- https://shop.example/api 6` asks a deployment's server instead, for the brand of that number.
 */
import { readFileSync, readdirSync } from 'node:fs';
import { join } from 'node:path';
import { register } from 'tsx/esm/api';

register();
const { readTexts } = await import('../server/texts.ts');
const { templatesOf, tenantIds } = await import('../src/config/tenants/tenantIds.ts');

const keysOf = (catalog, path = '') =>
  Object.entries(catalog).flatMap(([name, text]) =>
    typeof text === 'string' ? [path + name] : keysOf(text, `${path}${name}.`),
  );
const [address, brand] = process.argv.slice(2);
const server = address?.replace(/\/$/, '');
async function textsOf(language) {
  if (!server) return readTexts(language);
  try {
    const answer = await fetch(`${server}/localization/${language}`, { headers: { 'X-Tenant-Id': brand } });
    if (answer.ok) return await answer.json();
  } catch {
    // It doesn't answer, or with a page.
  }
  const example = 'npm run texts -- https://shop.example/api 6';
  console.error(`No texts come from ${server}. Does it run? Address and brand are needed as here: ${example}`);
  process.exit(1);
}
const danish = keysOf(await textsOf('da'));
const english = keysOf(await textsOf('en'));
const areas = new Set(danish.map((key) => key.split('.', 1)[0]));

const calls = /(?<![\w.])(?:i18n\.|\$)?tc?\(\s*(?:'([^']+)'|`([^`]+)`)/g;
const literals = /'(\w+(?:\.\w+)+)'/g;
const constants = /const (\w+) = '([\w.]+)'/g;
const shortCalls = /const (\w+) = \((\w+): \w+[^()]*\)[^=()]*=>\s*(?:i18n\.)?(\w+)\(\s*`([^`]+)`/g;
const imports = /import \{([^}]*)\} from '([^']+)'/g;

const files = readdirSync('src', { recursive: true }).filter((name) => /(?<!\.test)\.(ts|vue)$/.test(name));
const codeOf = new Map(files.map((name) => [join('src', name), readFileSync(join('src', name), 'utf8')]));

/** Puts in the parts that the file names, also where some have another: `own[name] ?? name`. "*" stands for what changes. */
function filling(code) {
  const known = Object.fromEntries([...code.matchAll(constants)].map(([, name, value]) => [name, value]));
  return (template, own = known) =>
    template.replace(/\$\{(?:[^}]* (?:\?\?|:) )?([^}]*)\}/g, (_all, name) => own[name] ?? known[name] ?? '*');
}

/** The shortened calls that a file defines: their names, and the key that each makes of its argument. One may use another. */
function shortCallsOf(code) {
  const fill = filling(code);
  const found = [['t', (key) => key]];
  for (const [, name, argument, used, template] of code.matchAll(shortCalls)) {
    const keyOf = found.findLast(([known]) => known === used)?.[1];
    if (keyOf) found.push([name, (given) => keyOf(fill(template, { [argument]: given }))]);
  }
  return found.slice(1);
}

/** Its own, and those that it imports. */
function shortCallsIn(file) {
  const imported = [...codeOf.get(file).matchAll(imports)].flatMap(([, names, from]) => {
    const source = codeOf.get(`${from.startsWith('@/') ? join('src', from.slice(2)) : join(file, '..', from)}.ts`);
    return source ? shortCallsOf(source).filter(([name]) => names.split(/[\s,]+/).includes(name)) : [];
  });
  return [...imported, ...shortCallsOf(codeOf.get(file))];
}

/** What a call is given: a text, one of two, or something that changes. */
function argumentsOf(code, name) {
  const given = [...code.matchAll(new RegExp(`(?<![\\w.])${name}\\(([^()]*)`, 'g'))].map(([, all]) => all.trim());
  return given.flatMap((all) => {
    const choices = /^['`]/.test(all) ? [all] : all.replace(/^[^?]*\? /, '').split(' : ');
    return choices.flatMap((choice) => /^(['`])(.*?)\1/.exec(choice)?.[2] ?? []);
  });
}

/** The keys that a file asks for, with "*" for their changing parts. */
function askedBy(file) {
  const code = codeOf.get(file);
  const fill = filling(code);
  const shortened = shortCallsIn(file).flatMap(([name, keyOf]) =>
    argumentsOf(code, name).map((given) => fill(keyOf(given))),
  );
  const named = [...code.matchAll(literals)]
    .map(([, key]) => key)
    .filter((key) => areas.has(key.split('.', 1)[0]) && !key.includes('.persistedData')); // a path of the store
  return {
    texts: [...code.matchAll(calls)].map(([, key, template]) => key ?? fill(template)).concat(shortened),
    // Keys also travel as data, and so do the first halves of keys.
    textsOrGroups: named,
  };
}

const exists = (keys, key, rest = '') => {
  const pattern = key.split('*').map((part) => part.replace(/[.+?^$()|[\]\\{}]/g, '\\$&'));
  const expression = new RegExp(`^${pattern.join('.+')}${rest}$`);
  return keys.some((one) => expression.test(one));
};

const missing = [...codeOf.keys()].flatMap((name) => {
  const { texts, textsOrGroups } = askedBy(name);
  const absent = [
    ...texts.filter((key) => !exists(danish, key)),
    ...textsOrGroups.filter((key) => !texts.includes(key) && !exists(danish, key, '(\\..+)?')),
  ].map((key) => `${key}: no Danish text (${name})`);
  const untranslated = texts
    .filter((key) => key.includes('.gtDemo.') && !exists(english, key))
    .map((key) => `${key}: no English text (${name})`);
  return [...absent, ...untranslated];
});

/** Where two brands of a template put a thing differently, each of its brands does. What one has alone is its own. */
function unsaidByBrands() {
  const asked = tenantIds.filter((id) => !server || id === Number(brand));
  const saidBy = {};
  for (const key of danish) {
    const [, text, template, id] = /^(shopComponents\.(\w+)\..+)\.tid(\d+)(?:\.|$)/.exec(key) ?? [];
    if (text) (saidBy[text] ??= { template, brands: new Set() }).brands.add(Number(id));
  }
  return Object.entries(saidBy).flatMap(([text, { template, brands }]) =>
    asked
      .filter((id) => brands.size > 1 && !brands.has(id) && templatesOf(id).includes(template))
      .map((id) => `${text}.tid${id}: no Danish text (server/texts)`),
  );
}
missing.push(...unsaidByBrands());

for (const line of new Set(missing)) console.error(line);
if (missing.length) process.exitCode = 1;
