/** The translation instance: dotted keys, {parameters}, "one | many" texts, a fallback locale, catalogs set at run time. */
import { markRaw, ref, shallowReactive } from 'vue';
import type { App } from 'vue';
import type { Texts } from '../../server/texts/keys';
import { appconfig } from '@/config/appconfig';

/** A nested record from key segments to texts. */
export interface Catalog {
  [key: string]: string | Catalog;
}
export type Params = Record<string, string | number | null | undefined>;

/** A part of a key that ends in a number takes any: the running brand's, a day's, a month's. */
type Part<Name> = Name extends `tid${number}`
  ? `tid${number}`
  : Name extends `day${number}`
    ? `day${number}`
    : Name extends `month${number}`
      ? `month${number}`
      : Name;
type KeysOf<Group> = {
  [Name in keyof Group & string]: Group[Name] extends string ? Part<Name> : `${Part<Name>}.${KeysOf<Group[Name]>}`;
}[keyof Group & string];
/** Each text that there is. */
export type TextKey = KeysOf<Texts>;
type NamesOf<Group extends string, Key = TextKey> = Key extends `${Group}.${infer Name}` ? Name : never;
/** The names of a group's texts: what is left of their keys. Of several groups those that each of them has. */
export type NamesIn<Group extends string> = (Group extends string ? (name: NamesOf<Group>) => void : never) extends (
  name: infer Name extends string,
) => void
  ? Name
  : never;

export type Translate = (key: TextKey, params?: Params) => string;

export const missingText = 'Translation missing!';

export function createI18n<Key extends string = TextKey>(fallbackLocale: string, missing = missingText) {
  const catalogs = shallowReactive<Record<string, Catalog>>({});
  const locale = ref(fallbackLocale);

  const find = (code: string, key: string): string | undefined => {
    const text = key
      .split('.')
      .reduce<string | Catalog | undefined>(
        (node, part) => (typeof node === 'object' ? node[part] : undefined),
        catalogs[code],
      );
    return typeof text === 'string' ? text : undefined;
  };
  // A new language begins with empty texts: what nobody has translated yet shows in the shop's own.
  const text = (key: string): string => {
    const own = find(locale.value, key);
    return own?.trim() ? own : (find(fallbackLocale, key) ?? missing);
  };
  // A name that nobody gave stays as it stands: texts may hold braces of their own.
  const fill = (text: string, params: Params): string =>
    text.replace(/\{(\w+)\}/g, (all, name: string) => String(params[name] ?? all));

  const t = (key: Key, params: Params = {}): string => fill(text(key), params);
  /** The form of an amount: "one | many" or "none | one | many". */
  const tc = (key: Key, count: number, params: Params = {}): string => {
    const forms = text(key)
      .split('|')
      .map((form) => form.trim());
    const form = forms.length > 2 ? Math.min(Math.abs(count), 2) : count === 1 ? 0 : 1;
    return fill(forms[form] ?? forms[0]!, { count, n: count, ...params });
  };

  return {
    locale,
    getCatalog: (code: string): Catalog => catalogs[code] ?? {},
    setCatalog: (code: string, catalog: Catalog): void => void (catalogs[code] = markRaw(catalog)),
    t,
    tc,
    install(app: App): void {
      Object.assign(app.config.globalProperties, { $t: t, $tc: tc });
    },
  };
}
export type I18n = ReturnType<typeof createI18n>;

export const i18n = createI18n(appconfig.tenantConfig.locale);

/** For the few texts that need no catalog: what went wrong must be told also when it could not be had. */
export const danishOr = <Danish, English>(danish: Danish, english: English): Danish | English =>
  i18n.locale.value === 'en' ? english : danish;

declare module 'vue' {
  interface ComponentCustomProperties {
    $t: I18n['t'];
    $tc: I18n['tc'];
  }
}
