import { HttpError } from './http';

/** Nobody knows what became of the request: no answer came, or one of a server in trouble. It may have been done. */
export const isUncertain = (failure: unknown): boolean =>
  failure instanceof HttpError && (!failure.response || failure.response.status >= 500);
