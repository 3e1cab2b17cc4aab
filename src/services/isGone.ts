import { HttpError } from './http';

/** The server has no such record any more: a colleague was faster, or the answer to an earlier try was lost. */
export const isGone = (failure: unknown): boolean => failure instanceof HttpError && failure.response?.status === 404;

/** For deletions: what is gone already is as good as deleted. */
export const unlessGone = (failure: unknown): void => {
  if (!isGone(failure)) throw failure;
};
