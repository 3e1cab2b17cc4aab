/*
 * Serves the languages of a tenant and their texts, and lets staff add and change them. A stored
 * record holds a language's name, its isDisabled flag and the changes made to its texts, not the
 * whole catalog. Reading merges those changes into what textsOf gives, and writing stores what
 * changesOf makes of the sent texts against that same catalog, so both sides must start from the
 * same one. The list of languages is put together from the tenant's own languages and the records,
 * and the handler that adds a language uses it to find out what is there already.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { validateInputs } from '@/domain/validation/validateInputs';
import type { Rules } from '@/domain/validation/validateInputs';
import { staffOf, tenantOf } from '../caller';
import type { Context } from '../context';
import { Refusal } from '../refusal';
import { changesOf, merge, readTexts, withoutBlanks } from '../texts';
import type { Catalog } from '../texts';
import { refuseInvalid } from './collections';

/** Danish stands in for what another language lacks. */
const textsOf = (code: string): Catalog => readTexts('da', ...(code === 'da' ? [] : [code]));

interface Language {
  language: string;
  isDisabled: boolean;
}
const languageFields: Rules = { language: ['required', 'string'], isDisabled: ['boolean'] };

function refuseUnknown(code: string): void {
  // Two or three letters in either case pass, such as 'da' or 'DAN', while 'da-DK' gets 400. The
  // code is used as the id of the record and to read the catalog.
  if (!/^[a-z]{2,3}$/i.test(code)) throw new Refusal(400, 'InvalidDataError', 'This is no code of a language');
}

type OfLanguage<Body = unknown> = { Params: { code: string }; Body: Body };

export function serveLocalization(api: FastifyInstance, { storage }: Context): void {
  const stored = (request: FastifyRequest) => storage.records('texts', tenantOf(request));
  // A language that nobody has changed has no record and gives {}, so that callers can merge or
  // store it without asking first.
  const changed = (request: FastifyRequest, code: string) => (stored(request).get(code)?.changes ?? {}) as Catalog;
  /** The brand's own languages are always there, also before anybody has changed them. */
  const danish = { id: 'da', language: 'Dansk' };
  const ownLanguages = (request: FastifyRequest) =>
    tenantOf(request) === 1 ? [{ id: 'en', language: 'English' }, danish] : [danish];
  function languagesOf(request: FastifyRequest) {
    const own = ownLanguages(request);
    const records: ({ id: string } & Partial<Language>)[] = stored(request).all();
    // Own languages are left out here because they come in through known below. A record without a
    // name is left out too, as PUT leaves one for a code that was never added by POST.
    const others = records.filter(({ id, language }) => language && !own.some((one) => one.id === id));
    // The record is laid over the default, so a stored name or isDisabled wins. Without a record
    // the spread adds nothing and the default stays.
    const known = own.map((one) => ({ ...one, ...records.find(({ id }) => id === one.id) }));
    return [...known, ...others].map(({ id, language, isDisabled = false }) => ({
      languageCode: id,
      language: language ?? own.find((one) => one.id === id)?.language ?? id,
      isDisabled,
    }));
  }

  api.get('/localization', languagesOf);

  api.get<OfLanguage>('/localization/:code', (request) => {
    const { code } = request.params;
    const changes = changed(request, code);
    // Who empties a text gets the first one back. In a further language it waits for its translation.
    const isOwn = ownLanguages(request).some(({ id }) => id === code);
    return merge(textsOf(code), isOwn ? withoutBlanks(changes) : changes);
  });

  api.post<{ Body: Language & { languageCode: string; data: Catalog } }>('/localization', (request) => {
    staffOf(request);
    refuseInvalid(validateInputs({ ...request.body }, { ...languageFields, data: ['object'] }));
    const { languageCode: id, data, language, isDisabled } = request.body;
    refuseUnknown(id);
    // Own languages count without a record, so adding 'da' gets 409 for each tenant, and 'en' for
    // tenant 1.
    if (languagesOf(request).some(({ languageCode }) => languageCode === id)) {
      throw new Refusal(409, 'LocalizationExists', 'The tenant has this language already');
    }
    stored(request).put({ id, changes: changesOf(textsOf(id), data), language, isDisabled });
    return {};
  });

  api.put<OfLanguage<Catalog>>('/localization/:code', (request) => {
    staffOf(request);
    const { code: id } = request.params;
    refuseUnknown(id);
    // The old record is spread first, so its name and isDisabled survive. The changes are replaced
    // as a whole, not merged with the earlier ones.
    stored(request).put({ ...stored(request).get(id), id, changes: changesOf(textsOf(id), request.body) });
    return {};
  });

  api.patch<OfLanguage<Language>>('/localization/:code', (request) => {
    staffOf(request);
    const { code: id } = request.params;
    refuseUnknown(id);
    refuseInvalid(validateInputs({ ...request.body }, languageFields));
    const { language, isDisabled } = request.body;
    // The stored changes are carried along because the record is built anew from these four
    // fields; without them a new name would cost the language its texts.
    stored(request).put({ id, changes: changed(request, id), language, isDisabled });
    return {};
  });
}
