import type { StartupStorage } from '@/config/startupGlobals';

/** The browser's storage, or a stand-in for the life of the page where the browser refuses to write. */
export function openStorage(browser: () => Storage): StartupStorage {
  try {
    browser().setItem('testingLocalStorage', '1');
    return browser();
  } catch {
    return standIn(browser);
  }
}

/** It begins with what can still be read. As in the browser's own, each entry is a field of it. */
function standIn(browser: () => Storage): StartupStorage {
  const entries = Object.create({
    getItem: (key) => (Object.hasOwn(entries, key) ? entries[key]! : null),
    setItem: (key, value) => void (entries[key] = String(value)),
    removeItem: (key) => void delete entries[key],
    clear: () => Object.keys(entries).forEach((key) => delete entries[key]),
  } satisfies StartupStorage) as StartupStorage & Record<string, string>;
  try {
    Object.assign(entries, browser());
  } catch {
    // Reading is forbidden too.
  }
  return entries;
}

type Name = 'sessionStorage' | 'localStorage';
const replace = (name: Name, value: StartupStorage) =>
  Object.defineProperty(window, name, { value, configurable: true });

/** Some browsers refuse it to all, others to pages in a partner's frame. The whole application then gets the stand-in. */
export function openStorages(): StartupStorage {
  const opened = new Map<unknown, Name>();
  for (const name of ['sessionStorage', 'localStorage'] as const) {
    const storage = openStorage(() => window[name]);
    if (storage instanceof Storage) opened.set(storage, name);
    else replace(name, storage);
  }
  // A storage may also be full, or be refused later on: no write of a screen may stop the customer then.
  const { setItem } = Storage.prototype;
  Storage.prototype.setItem = function (key, value) {
    try {
      setItem.call(this, key, value);
    } catch (failure) {
      const name = opened.get(this);
      if (!name) throw failure;
      if (window[name] === this)
        replace(
          name,
          standIn(() => this),
        );
      window[name].setItem(key, value);
    }
  };
  return window.localStorage;
}

const letters = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789';

export const drawLetters = (length: number): string =>
  Array.from({ length }, () => letters[Math.floor(Math.random() * letters.length)]).join('');

/** The same eight characters in every load, until the storage is cleared. */
export function clientTraceId(storage: StartupStorage): string {
  const stored = storage.getItem('clientTraceId');
  if (stored) return stored;
  const drawn = drawLetters(8);
  storage.setItem('clientTraceId', drawn);
  return drawn;
}
