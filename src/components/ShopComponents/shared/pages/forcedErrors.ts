/** For developer pages: errors that try out the application's error reporting, and a fresh start. */
import { createNewError } from '@/domain/errors/appError';

export const forcedErrors = Object.freeze({
  plain(): never {
    throw new Error('ForcedError1');
  },
  type(): unknown {
    const missing = undefined as unknown as { field: { value: unknown } };
    return missing.field.value;
  },
  application(): never {
    throw createNewError('ForcedError3', new Error('InnerForcedError3')).addData({ someKey: 'someValue' });
  },
});

export function clearLocalStorage(): void {
  localStorage.clear();
  location.reload();
}
