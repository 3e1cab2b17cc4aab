/** What a sign-in in progress keeps on the device, from leaving for the provider until the return. */
const keys = {
  verifier: 'appUserCodeVerifier',
  state: 'appUserAuthState',
  redirectUri: 'appUserRedirectUri',
} as const;

export const pending = {
  set: (name: keyof typeof keys, value: string): void => localStorage.setItem(keys[name], value),
  get: (name: keyof typeof keys): string | null => localStorage.getItem(keys[name]),
  /** Reads a value for the last time. */
  take(name: keyof typeof keys): string | null {
    const value = localStorage.getItem(keys[name]);
    localStorage.removeItem(keys[name]);
    return value;
  },
  clear: (): void => Object.values(keys).forEach((key) => localStorage.removeItem(key)),
};
