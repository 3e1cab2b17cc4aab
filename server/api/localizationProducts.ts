/** The texts of products in further languages: one record for each product and language. */
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { validateInputs } from '@/domain/validation/validateInputs';
import type { Rules } from '@/domain/validation/validateInputs';
import { staffOf, tenantOf } from '../caller';
import type { Context } from '../context';
import { Refusal, found } from '../refusal';
import { refuseInvalid } from './collections';

/**
 * The ids are numbers, and read compares them strictly: a languageId sent as the text '2' finds no
 * language.
 */
const languages = [
  { id: 1, nativeName: 'English' },
  { id: 2, nativeName: 'Deutsch' },
  { id: 3, nativeName: 'Svenska' },
  { id: 4, nativeName: 'Polski' },
];

/**
 * Both the type ProductTexts and the loop in read are built from this list, so a field added here
 * is typed and stored at once.
 */
const textFields = [
  'name',
  'shortName',
  'displayName',
  'unit',
  'description',
  'descriptionShort',
  'descriptionTitle',
  'details',
  'metaDescription',
  'metaKeywords',
] as const;
export type ProductTexts = Partial<Record<(typeof textFields)[number], string>> & {
  id: string;
  productId: string;
  languageId: number;
};
type Body = Partial<ProductTexts>;

const keys: Rules = { productId: ['required'], languageId: ['required'] };
/**
 * Joins both keys into the id of the record: product '201' in language 2 gives '201 2'. Numbers
 * and texts give the same id, which DELETE needs, since its keys come from the address as text.
 */
const idOf = (productId: unknown, languageId: unknown): string => `${String(productId)} ${String(languageId)}`;

export function serveLocalizationProducts(api: FastifyInstance, { storage }: Context): void {
  const recordsOf = (request: FastifyRequest) => storage.records('productTexts', tenantOf(request));
  // The common first step of POST and PATCH: asks for staff, then for both keys, then for a
  // product of this tenant and a listed language. It returns a whole record, not only what was
  // sent.
  function read(request: FastifyRequest, body: Body): ProductTexts {
    staffOf(request);
    refuseInvalid(validateInputs(body, keys));
    const { productId, languageId } = body as ProductTexts;
    found(storage.records('products', tenantOf(request)).get(productId));
    found(languages.find(({ id }) => id === languageId));
    // A text that was not sent becomes '', also for PATCH, so a client sends along each text it
    // wants to keep. Fields outside textFields are dropped.
    const texts = Object.fromEntries(textFields.map((name) => [name, String(body[name] ?? '')]));
    return { ...texts, productId, languageId, id: idOf(productId, languageId) };
  }

  api.get('/languages', () => languages);

  api.get<{ Querystring: { productId?: string; languageId?: string } }>('/localizationProducts', (request) => {
    // Both filters are optional, and without them the whole tenant is listed. The query holds
    // text, so the number in the record is turned into text before it is compared.
    const { productId, languageId } = request.query;
    return recordsOf(request)
      .all()
      .filter((texts) => productId === undefined || texts.productId === productId)
      .filter((texts) => languageId === undefined || String(texts.languageId) === languageId);
  });
  api.post<{ Body: Body }>('/localizationProducts', (request) => {
    const texts = read(request, request.body);
    const records = recordsOf(request);
    // Keeps the rule of one record for each product and language; an existing one is changed by
    // PATCH.
    if (records.get(texts.id)) throw new Refusal(409, 'AlreadyThere', 'The product has texts in this language');
    return records.create(texts);
  });
  // The path names the tenant; which record it is stands in the body.
  api.patch<{ Body: Body }>('/localizationProducts/:tenantId', (request) => {
    const texts = read(request, request.body);
    return found(recordsOf(request).patch(texts.id, texts));
  });
  api.delete<{ Params: { productId: string }; Querystring: { languageId?: string } }>(
    '/localizationProducts/:productId',
    (request) => {
      staffOf(request);
      // Without a languageId the id ends in 'undefined'. No record has such an id, because read
      // admits listed languages only, so nothing is removed.
      return found(recordsOf(request).remove(idOf(request.params.productId, request.query.languageId)));
    },
  );
}
