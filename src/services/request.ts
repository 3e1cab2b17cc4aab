/** What the service modules share: safe paths, token headers, the answer's body alone. */
import type { HttpResponse } from './http';
import { session } from './session';

/** Fills a path. Every value is encoded: an id can't change where a request goes. */
export const path = (texts: TemplateStringsArray, ...values: unknown[]): string =>
  String.raw({ raw: texts }, ...values.map((value) => encodeURIComponent(String(value))));

export const body = async <T>(answer: Promise<HttpResponse<T>>): Promise<T> => (await answer).data;

/** Read at each call: a token may come and go while the page lives. Nobody signed in: no header. */
export const asAdmin = (): { Authorization: string | null } => ({ Authorization: session.adminToken() });
export const asCustomer = (idToken: string | null | undefined): { Authorization2: string | null } => ({
  Authorization2: idToken || null,
});

/** The query syntax answers lists page by page; this asks for all records at once. */
export const everything = { $limit: '10000' };
