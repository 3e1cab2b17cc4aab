import type { Settings } from './settings';
import type { Storage } from './storage';
import type { Tokens } from './tokens';

/** What every group of routes works with. */
export interface Context {
  storage: Storage;
  settings: Settings;
  tokens: Tokens;
}
