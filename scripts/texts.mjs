/**
 * Names every translation key that the code asks for and that has no text: in Danish, and in English for the
 * template that speaks English. Of a key with a changing part, `common.days.day${n}`, one text must exist;
 * a part that the same file names, `const keys = 'admin.orders'`, is put in.
 *
 * `npm run texts -- https://shop.example/api 6` asks a deployment's server instead, for the brand of that number.
 */
import { readFileSync, readdirSync } from 'node:fs';
import { register } from 'tsx/esm/api';

register();
const { readTexts } = await import('../server/texts.ts');

const keysOf = (catalog, path = '') =>
  Object.entries(catalog).flatMap(([name, text]) =>
    typeof text === 'string' ? [path + name] : keysOf(text, `${path}${name}.`),
  );
const [server, brand] = process.argv.slice(2);
const textsOf = async (language) =>
  server
    ? (await fetch(`${server}/localization/${language}`, { headers: { 'X-Tenant-Id': brand } })).json()
    : readTexts(language);
const danish = keysOf(await textsOf('da'));
const english = keysOf(await textsOf('en'));
const areas = new Set(danish.map((key) => key.split('.', 1)[0]));

const calls = /(?<![\w.])(?:i18n\.|\$)?tc?\(\s*(?:'([^']+)'|`([^`]+)`)/g;
const literals = /'(\w+(?:\.\w+)+)'/g;
const constants = /const (\w+) = '([\w.]+)'/g;

/** The keys that a file asks for, with "*" for their changing parts. */
function askedBy(code) {
  const known = Object.fromEntries([...code.matchAll(constants)].map(([, name, value]) => [name, value]));
  const fill = (template) => template.replace(/\$\{([^}]*)\}/g, (_all, name) => known[name] ?? '*');
  const named = [...code.matchAll(literals)]
    .map(([, key]) => key)
    .filter((key) => areas.has(key.split('.', 1)[0]) && !key.includes('.persistedData')); // a path of the store
  return {
    texts: [...code.matchAll(calls)].map(([, key, template]) => key ?? fill(template)),
    // Keys also travel as data, and so do the first halves of keys.
    textsOrGroups: named,
  };
}

const exists = (keys, key, rest = '') => {
  const pattern = key.split('*').map((part) => part.replace(/[.+?^$()|[\]\\{}]/g, '\\$&'));
  const expression = new RegExp(`^${pattern.join('.+')}${rest}$`);
  return keys.some((one) => expression.test(one));
};

const files = readdirSync('src', { recursive: true }).filter((name) => /(?<!\.test)\.(ts|vue)$/.test(name));
const missing = files.flatMap((name) => {
  const { texts, textsOrGroups } = askedBy(readFileSync(`src/${name}`, 'utf8'));
  const absent = [
    ...texts.filter((key) => !exists(danish, key)),
    ...textsOrGroups.filter((key) => !texts.includes(key) && !exists(danish, key, '(\\..+)?')),
  ].map((key) => `${key}: no Danish text (src/${name})`);
  const untranslated = texts
    .filter((key) => key.includes('.gtDemo.') && !exists(english, key))
    .map((key) => `${key}: no English text (src/${name})`);
  return [...absent, ...untranslated];
});

for (const line of new Set(missing)) console.error(line);
if (missing.length) process.exitCode = 1;
