/** Yes or no as an argument, by its name: `{ onlyActive: false }`. Callers outside may give it bare. */
export type Flag<Name extends string> = boolean | Record<Name, boolean>;

export const isOn = <Name extends string>(flag: Flag<Name>, name: Name): boolean =>
  flag && typeof flag === 'object' ? flag[name] : flag;
