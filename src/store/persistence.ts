/**
 * Keeps chosen parts of the state in local storage, as one record under one key: read back when the store is made,
 * brought up to date after every mutation that changed one of them, and read again when another tab has written them.
 * A tab writes only what it has changed, over the record as it stands at that moment.
 */
import { isReactive, markRaw, toRaw } from 'vue';
import type { Plugin, StoreState } from './core';
import { rebase } from './rebase';
import { isObject, isRecord } from './tree';
import type { Tree } from './tree';

export interface PersistenceOptions {
  key: string;
  /** To be raised when a saved field gets another meaning: pages of the version before, still open, then save nothing. */
  version?: number;
  /** Such as "cart.persistedData": a module, or a part of its state. */
  paths: readonly string[];
  /** What all tabs have in common, at or below those paths. In the rest each tab goes on with its own work. */
  shared?: readonly string[];
  /** Fields below those paths that live in memory only, such as "cart.persistedData.orderEditMode". */
  neverSaved?: readonly string[];
  /** Whether a saved value of this field can be used; for a list, each of its entries. What cannot is left out. */
  fits?: Readonly<Record<string, (value: unknown) => boolean>>;
  /** After this mutation the page saves nothing more: it is about to leave. */
  lastMutation?: string;
  storage?: Storage;
}

export function persistence(options: PersistenceOptions): Plugin {
  const { key, version = 1, paths, shared = [], neverSaved = [], fits = {}, lastMutation } = options;
  return (store) => {
    // Asked for each time: the page gets another one when the browser begins to refuse.
    const place = () => options.storage ?? localStorage;
    const savable = (path: string, value: unknown): unknown =>
      neverSaved
        .filter((field) => field.startsWith(`${path}.`))
        .reduce((part, field) => without(part, field.slice(path.length + 1).split('.')), value);
    const textOf = (path: string, value: unknown): string => JSON.stringify(savable(path, value)) ?? 'null';
    const isThere = (path: string) => moduleOf(path) in store.state;

    /** The record as last seen: its text, its values, and the text of each of its parts. */
    let record: string | null;
    let saved: Tree;
    let parts: Map<string, string>;
    /** The version that wrote it. */
    let writer: number;
    /** The text of each part as this tab had it after its last change. */
    const known = new Map<string, string>();

    function see(text: string | null): void {
      record = text;
      saved = parsed(text);
      writer = Number(saved['version'] ?? 0);
      parts = new Map(paths.filter((path) => path in saved).map((path) => [path, textOf(path, saved[path])]));
    }
    const savedAt = (path: string): unknown => {
      const whole = paths.find((one) => `${path}.`.startsWith(`${one}.`))!;
      return read(saved[whole], path.slice(whole.length + 1));
    };
    function take(wanted: readonly string[]): void {
      const present = wanted.filter(isThere);
      store.patchState((state) => {
        for (const path of present) {
          const [name, inner] = splitModule(path);
          write(state, path, merge(read(store.initialState(name), inner), savable(path, savedAt(path)), fits));
        }
      });
      const modules = present.map(moduleOf);
      for (const path of paths) {
        if (modules.includes(moduleOf(path))) known.set(path, textOf(path, read(store.state, path)));
      }
    }
    see(place().getItem(key));
    take(paths);
    store.onModule((name) => take(paths.filter((path) => moduleOf(path) === name)));

    const life = new AbortController();
    /** Whether another tab has written since. */
    function lookAgain(): boolean {
      const text = place().getItem(key);
      if (text === record) return false;
      const before = writer;
      see(text);
      // The shop was updated while this page stood open, and what it knows of the record no longer holds.
      if (writer > version && before <= version) life.abort();
      return !life.signal.aborted;
    }
    const takeShared = () =>
      take(
        shared.filter((path) => isThere(path) && textOf(path, savedAt(path)) !== textOf(path, read(store.state, path))),
      );
    const follow = () => void (lookAgain() && takeShared());
    addEventListener('storage', (event) => event.key === key && follow(), life);
    // The browser's "back" may show the page as it was left, with a basket that has been paid since.
    addEventListener('pageshow', ({ persisted }) => persisted && follow(), life);

    const unsubscribe = store.subscribe(({ type, modules }, state) => {
      if (type === lastMutation) return life.abort();
      const changes = paths
        .filter((path) => modules.includes(moduleOf(path)))
        .map((path) => ({ path, before: known.get(path)!, now: textOf(path, read(state, path)) }))
        .filter(({ before, now }) => before !== now);
      if (!changes.length) return;
      const hasNews = lookAgain();
      if (life.signal.aborted) return;
      for (const { path, before, now } of changes) {
        const theirs = parts.get(path);
        known.set(path, now);
        if (theirs === undefined || theirs === before) {
          parts.set(path, now);
          saved[path] = JSON.parse(now);
        } else {
          saved[path] = rebase(JSON.parse(before), JSON.parse(now), saved[path], read(state, path));
          parts.set(path, textOf(path, saved[path]));
        }
      }
      writer = version;
      record = `{"version":${version}${[...parts].map(([path, text]) => `,${JSON.stringify(path)}:${text}`).join('')}}`;
      try {
        place().setItem(key, record);
      } catch {
        // Full or forbidden: the page goes on in memory, and an old record beats half of a new one.
        return life.abort();
      }
      if (hasNews) takeShared();
    });
    life.signal.addEventListener('abort', unsubscribe);
  };
}

/** "cart.persistedData" -> "cart" and "persistedData" */
const splitModule = (path: string): [module: string, inner: string] => {
  const name = path.split('.', 1)[0]!;
  return [name, path.slice(name.length + 1)];
};
const moduleOf = (path: string): string => splitModule(path)[0];
const read = (from: unknown, path: string): unknown =>
  path ? path.split('.').reduce<unknown>((node, part) => (node as Tree | undefined)?.[part], from) : from;

/** A copy that lacks the field at the end of these names, if it has it. */
function without(value: unknown, [field = '', ...inner]: readonly string[]): unknown {
  if (!isRecord(value) || !(field in value)) return value;
  const { [field]: left, ...others } = value;
  return inner.length ? { ...others, [field]: without(left, inner) } : others;
}

/** A record that cannot be read counts as none. */
function parsed(text: string | null): Tree {
  try {
    const saved: unknown = JSON.parse(text ?? '{}');
    return isRecord(saved) ? saved : {};
  } catch {
    return {};
  }
}

function write(state: StoreState, path: string, value: unknown): void {
  const last = path.lastIndexOf('.');
  (read(state, path.slice(0, Math.max(last, 0))) as Tree)[path.slice(last + 1)] = value;
}

const unsafe = ['__proto__', 'constructor', 'prototype'];

/**
 * Saved fields lie over the initial ones, lists whole: a record of an earlier version lacks fields that are read today,
 * and has others in another shape, which stay as they are initially.
 * What starts as nothing or as a raw record is replaced whole by its mutations; it comes back raw, else every later
 * mutation would walk through all of it.
 */
function merge(initial: unknown, saved: unknown, fits: NonNullable<PersistenceOptions['fits']>): unknown {
  if (saved === undefined) return initial;
  // What starts as false may be none of something.
  if (!isObject(saved))
    return initial == null || initial === false || typeof initial === typeof saved ? saved : initial;
  if (!isReactive(initial)) return isObject(initial) || initial == null ? markRaw(saved) : initial;
  if (!isRecord(initial) || !isRecord(saved)) return Array.isArray(initial) === Array.isArray(saved) ? saved : initial;
  const merged: Tree = { ...toRaw(initial) };
  for (const [field, value] of Object.entries(saved)) {
    if (unsafe.includes(field)) continue;
    const isUsable = fits[field] ?? (() => true);
    const usable = Array.isArray(value) ? value.filter(isUsable) : value;
    if (!Array.isArray(value) && !isUsable(value)) continue;
    merged[field] = field in initial ? merge(initial[field], usable, fits) : usable;
  }
  return merged;
}
