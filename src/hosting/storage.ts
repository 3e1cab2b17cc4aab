import type { StartupStorage } from '@/config/startupGlobals';

/** The browser's storage, or a stand-in for the life of the page where the browser refuses to write. */
export function openStorage(browser: () => Storage): StartupStorage {
  try {
    browser().setItem('testingLocalStorage', '1');
    return browser();
  } catch {
    const entries = new Map<string, string>();
    return {
      getItem: (key) => entries.get(key) ?? null,
      setItem: (key, value) => void entries.set(key, String(value)),
      removeItem: (key) => void entries.delete(key),
      clear: () => entries.clear(),
    };
  }
}

/** Some browsers refuse it to all, others to pages in a partner's frame. The whole application then gets the stand-in. */
export function openStorages(): StartupStorage {
  for (const name of ['sessionStorage', 'localStorage'] as const) {
    const storage = openStorage(() => window[name]);
    if (!(storage instanceof Storage)) Object.defineProperty(window, name, { value: storage, configurable: true });
  }
  return window.localStorage;
}

const letters = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789';

/** The same eight characters in every load, until the storage is cleared. */
export function clientTraceId(storage: StartupStorage): string {
  const stored = storage.getItem('clientTraceId');
  if (stored) return stored;
  const drawn = Array.from({ length: 8 }, () => letters[Math.floor(Math.random() * letters.length)]).join('');
  storage.setItem('clientTraceId', drawn);
  return drawn;
}
