import type { HttpOptions } from './http';
import { httpClient } from './httpClient';

export interface Download {
  data: Blob;
  /** The name that the server gives it. */
  fileName: string;
}

/** Some names hold a quote; none may lead into another folder. */
const nameIn = (disposition: string | null): string | undefined =>
  /filename="(.*)"/.exec(disposition ?? '')?.[1]?.replace(/^.*[\\/]/, '');

export async function download(url: string, options: HttpOptions = {}): Promise<Download> {
  const { data, headers } = await httpClient.get<Blob>(url, { ...options, responseType: 'blob' });
  const fileName = nameIn(headers.get('content-disposition'));
  if (!fileName) throw new Error(`The server gave no name for the file at ${url}.`);
  return { data, fileName };
}
