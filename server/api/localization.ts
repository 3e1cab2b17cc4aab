import type { FastifyInstance } from 'fastify';
import { staffOf, tenantOf } from '../caller';
import type { Context } from '../context';
import { changesOf, merge, readTexts } from '../texts';
import type { Catalog } from '../texts';

/** Danish stands in for what another language lacks. */
const textsOf = (code: string): Catalog => readTexts('da', ...(code === 'da' ? [] : [code]));

type OfLanguage = { Params: { code: string }; Body: Catalog };

export function serveLocalization(api: FastifyInstance, { storage }: Context): void {
  const changed = (tenantId: number, code: string) =>
    (storage.records('texts', tenantId).get(code)?.changes ?? {}) as Catalog;

  api.get('/localization', (request) => [
    tenantOf(request) === 1
      ? { languageCode: 'en', language: 'English', isDisabled: false }
      : { languageCode: 'da', language: 'Dansk', isDisabled: false },
  ]);

  api.get<OfLanguage>('/localization/:code', (request) => {
    const { code } = request.params;
    return merge(textsOf(code), changed(tenantOf(request), code));
  });

  api.put<OfLanguage>('/localization/:code', (request) => {
    staffOf(request);
    const { code } = request.params;
    const changes = changesOf(textsOf(code), request.body);
    storage.records('texts', tenantOf(request)).put({ id: code, changes });
    return {};
  });
}
