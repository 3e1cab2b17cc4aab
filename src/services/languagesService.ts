import { httpClient } from './httpClient';
import { body } from './request';

/** A language in which products can have texts. */
export interface LanguageRecord {
  id: number | string;
  nativeName: string;
}

export const languagesService = Object.freeze({
  getLanguages: (): Promise<LanguageRecord[]> => body(httpClient.get('/languages', { expects: 'list' })),
});
