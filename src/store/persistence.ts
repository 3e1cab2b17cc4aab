/**
 * Keeps chosen parts of the state in local storage, as one record under one key: read back when the store is made,
 * written after every mutation that changed one of them.
 */
import { isReactive, markRaw, toRaw } from 'vue';
import type { Plugin, StoreState } from './core';

type Tree = Record<string, unknown>;

export interface PersistenceOptions {
  key: string;
  /** Such as "cart.persistedData": a module, or a part of its state. */
  paths: readonly string[];
  /** Fields that live in memory only, wherever they stand. */
  neverSaved?: readonly string[];
  /** After this mutation the page saves nothing more: it is about to leave. */
  lastMutation?: string;
  storage?: Storage;
}

export function persistence({ key, paths, neverSaved = [], lastMutation, storage }: PersistenceOptions): Plugin {
  return (store) => {
    const place = storage ?? localStorage;
    const withoutSecrets = (field: string, value: unknown) => (neverSaved.includes(field) ? undefined : value);
    const entry = (path: string, value: unknown): string =>
      `${JSON.stringify(path)}:${JSON.stringify(value, withoutSecrets) ?? 'null'}`;
    const textOf = (state: StoreState, path: string): string => entry(path, read(state, path));

    const saved = savedRecord(place, key);
    const texts = new Map<string, string>();
    const take = (present: readonly string[]): void => {
      store.patchState((state) => {
        for (const path of present) if (Object.hasOwn(saved, path)) restore(state, path, saved[path], neverSaved);
      });
      for (const path of present) texts.set(path, textOf(store.state, path));
    };
    // What belongs to a module that comes later stays in the record as it is.
    const isThere = (path: string) => moduleOf(path) in store.state;
    for (const path of paths) {
      if (!isThere(path) && Object.hasOwn(saved, path)) texts.set(path, entry(path, saved[path]));
    }
    take(paths.filter(isThere));
    store.onModule((name) => take(paths.filter((path) => moduleOf(path) === name)));

    const stop = store.subscribe(({ type, modules }, state) => {
      if (type === lastMutation) return stop();
      let changed = false;
      for (const path of paths) {
        if (!modules.includes(moduleOf(path))) continue;
        const text = textOf(state, path);
        changed ||= text !== texts.get(path);
        texts.set(path, text);
      }
      if (!changed) return;
      try {
        place.setItem(key, `{${[...texts.values()].join()}}`);
      } catch {
        // Full or forbidden: the page goes on in memory, and an old record beats half of a new one.
        stop();
      }
    });
  };
}

const moduleOf = (path: string): string => path.split('.', 1)[0]!;
const isObject = (value: unknown): value is object => typeof value === 'object' && value !== null;
const isRecord = (value: unknown): value is Tree => isObject(value) && !Array.isArray(value);
const read = (state: unknown, path: string): unknown =>
  path.split('.').reduce<unknown>((node, part) => (node as Tree)[part], state);

/** A record that cannot be read counts as none. */
function savedRecord(storage: Storage, key: string): Tree {
  try {
    const saved: unknown = JSON.parse(storage.getItem(key) ?? '{}');
    return isRecord(saved) ? saved : {};
  } catch {
    return {};
  }
}

function restore(state: StoreState, path: string, saved: unknown, neverSaved: readonly string[]): void {
  const last = path.lastIndexOf('.');
  const owner = last < 0 ? (state as unknown as Tree) : (read(state, path.slice(0, last)) as Tree);
  const name = path.slice(last + 1);
  owner[name] = merge(owner[name], saved, ['__proto__', 'constructor', 'prototype', ...neverSaved]);
}

/**
 * Saved fields lie over the initial ones, lists whole: a record of an earlier version lacks fields that are read today.
 * What starts as nothing or as a raw record is replaced whole by its mutations; it comes back raw, else every later
 * mutation would walk through all of it.
 */
function merge(initial: unknown, saved: unknown, skipped: readonly string[]): unknown {
  if (!isObject(saved)) return isObject(initial) ? initial : saved;
  if (!isReactive(initial)) return isObject(initial) || initial == null ? markRaw(saved) : initial;
  if (!isRecord(initial) || !isRecord(saved)) return Array.isArray(initial) === Array.isArray(saved) ? saved : initial;
  const merged: Tree = { ...toRaw(initial) };
  for (const [field, value] of Object.entries(saved)) {
    if (!skipped.includes(field)) merged[field] = field in initial ? merge(initial[field], value, skipped) : value;
  }
  return merged;
}
