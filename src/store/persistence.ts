/**
 * Keeps chosen values of the state in the browser's storage, each under a key of its own. Tabs may write at the same
 * moment, and hear of each other a little later: whoever writes only what they have changed takes nothing back.
 */
import { nextTick } from 'vue';
import { isRecord } from '@/domain/values/tree';
import type { Tree } from '@/domain/values/tree';
import type { Plugin } from './core';
import { moduleOf, parsed, stateTexts } from './stateTexts';
import type { StateTextsOptions, Texts } from './stateTexts';

export interface PersistenceOptions extends StateTextsOptions {
  /** Holds the version. The values' keys begin with it, as in "shopState6.cart.persistedData.discount". */
  key: string;
  /** To be raised when a saved field gets another meaning: pages of the version before, still open, then save nothing. */
  version?: number;
  /** More paths: what all tabs have in common. */
  shared?: readonly string[];
  /** After this mutation the page saves nothing more: it is about to leave. */
  lastMutation?: string;
  storage?: Storage;
}

export function persistence(options: PersistenceOptions): Plugin {
  const { key, version = 2, shared = [], lastMutation } = options;
  const paths = [...options.paths, ...shared];
  const { textsOf, restore } = stateTexts({ ...options, paths });
  // Asked for each time: the page gets another one when the browser begins to refuse.
  const place = () => options.storage ?? localStorage;
  const lastChange = `${key}.change`;
  const writer = () => (parsed(place().getItem(key)) as { version?: number } | undefined)?.version ?? 1;

  function stored(): Texts {
    // Whoever empties the storage removes the version before the values: those that are still there don't count.
    const keys = place().getItem(key) === null ? [] : valueKeys(key, place());
    const all = keys.map((one) => [one.slice(key.length + 1), place().getItem(one)!] as const);
    // An earlier version may have saved more.
    return new Map(all.filter(([name]) => !options.neverSaved?.includes(name)));
  }
  const values = {
    set: (name: string, text: string) => place().setItem(`${key}.${name}`, text),
    delete: (name: string) => place().removeItem(`${key}.${name}`),
  };
  function write(names: readonly string[], texts: Texts): void {
    copy(names, texts, values);
    // Pages that have stood open since before version 2 take staff for signed out where they find no token.
    place().setItem(key, JSON.stringify({ version, jwtToken: '' }));
    // Other tabs wait for this one: by then all of the change is there.
    place().setItem(lastChange, `${Math.random()}`);
  }

  /** Before version 2, one record under the key held everything, each part by its path. */
  function takeApart(): void {
    const parts = parsed(place().getItem(key));
    if (!isRecord(parts) || writer() > 1) return;
    const state: Tree = {};
    for (const path of Object.keys(parts).filter((one) => paths.some((path) => path.startsWith(one)))) {
      const names = path.split('.');
      const field = names.pop()!;
      names.reduce((node, name) => (node[name] ??= {}) as Tree, state)[field] = parts[path];
    }
    forgetValues(key, place());
    const texts = textsOf(state, Object.keys(state));
    write([...texts.keys()], texts);
  }

  return (store) => {
    takeApart();
    /** The storage and the state as this tab knows them: what differs was changed since, by another tab or here. */
    let seen = stored();
    const known: Texts = new Map();

    function take(names: readonly string[]): void {
      const modules = [...new Set(names.map(moduleOf))];
      const initial = Object.fromEntries(modules.map((name) => [name, store.initialState(name)]));
      store.patchState((state) => restore(names, seen, state, initial));
      copy(names, textsOf(store.state, modules), known);
    }
    function open(module: string): void {
      textsOf(store.state, [module]).forEach((text, name) => known.set(name, text));
      take([...seen.keys()].filter((name) => moduleOf(name) === module));
    }
    Object.keys(store.state).forEach(open);
    store.onModule(open);

    let isOver = false;
    /** Also once the shop was updated while this page stood open: what it knows of the values no longer holds. */
    const savesNoMore = () => (isOver ||= writer() > version);

    let isFollowing = false;
    function follow(): void {
      if (savesNoMore()) return;
      const before = seen;
      seen = stored();
      const isShared = (name: string) => shared.some((path) => name.startsWith(path.replace('*', '')));
      // What the screens make of it is no change of the customer's. It is saved with their next one, if at all.
      isFollowing = true;
      take(differences(before, seen).filter((name) => isShared(name) && moduleOf(name) in store.state));
      void nextTick(() => (isFollowing = false));
    }
    // Without a key, all of the storage was emptied.
    addEventListener('storage', (event) => [key, lastChange, null].includes(event.key) && follow());
    // The browser's "back" may show the page as it was left, with a basket that has been paid since.
    addEventListener('pageshow', ({ persisted }) => persisted && follow());

    store.subscribe(({ type, modules }, state) => {
      isOver ||= type === lastMutation;
      if (isFollowing || savesNoMore()) return;
      const texts = textsOf(state, modules);
      // What another tab has removed meanwhile, such as a dish that was paid for, stays away.
      const isGone = (name: string) => seen.has(name) && place().getItem(`${key}.${name}`) === null;
      const changes = differences(known, texts).filter((name) => modules.includes(moduleOf(name)) && !isGone(name));
      if (!changes.length) return;
      copy(changes, texts, known);
      copy(changes, texts, seen);
      try {
        write(changes, texts);
      } catch {
        // Full or forbidden: the page goes on in memory.
        isOver = true;
      }
    });
  };
}

export const valueKeys = (key: string, storage: Storage): string[] =>
  Object.keys(storage).filter((one) => one.startsWith(`${key}.`));

/** All of them, or those whose names are meant, such as "cart.persistedData.discount". */
export const forgetValues = (key: string, storage: Storage, isMeant: (name: string) => boolean = () => true): void =>
  valueKeys(key, storage)
    .filter((one) => isMeant(one.slice(key.length + 1)))
    .forEach((one) => storage.removeItem(one));

const differences = (one: Texts, other: Texts): string[] =>
  [...new Set([...one.keys(), ...other.keys()])].filter((name) => one.get(name) !== other.get(name));

function copy(
  names: readonly string[],
  from: Texts,
  to: { set: (name: string, text: string) => unknown; delete: (name: string) => unknown },
): void {
  for (const name of names) {
    const text = from.get(name);
    if (text === undefined) to.delete(name);
    else to.set(name, text);
  }
}
