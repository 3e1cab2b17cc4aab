/**
 * A failure that the client is told of: the answer's status, and the body `{ errorCode, message }`.
 * The client shows a text of its own for the codes it knows, and nothing for others.
 */
export class Refusal extends Error {
  constructor(
    readonly statusCode: number,
    readonly errorCode: string | undefined,
    message: string,
    /** Further fields of the body. */
    readonly details: Record<string, unknown> = {},
    /** What customers or staff read, by the language of their page. */
    readonly friendlyMessage?: { da: string; en: string },
  ) {
    super(message);
  }
}

export const friendlyRefusal = (statusCode: number, da: string, en: string): Refusal =>
  new Refusal(statusCode, undefined, en, {}, { da, en });

/** Sends the back office to its sign-in page. */
export const signInFirst = (): Refusal => new Refusal(401, undefined, 'Sign in first', { code: 401 });

export function found<T>(record: T | undefined): T {
  if (record === undefined) throw new Refusal(404, 'NotFound', 'No such record');
  return record;
}
