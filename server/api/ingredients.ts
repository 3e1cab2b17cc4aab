/** The tenant's ingredients, and how much of them the products take. */
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { validateInputs } from '@/domain/validation/validateInputs';
import type { Ingredient, ProductIngredient } from '@/domain/records/ingredient';
import { staffOf, tenantOf } from '../caller';
import type { Context } from '../context';
import type { Doc } from '../query';
import { linkId } from '../recipes';
import { Refusal, found } from '../refusal';
import { must, refuseInvalid, serveCollection } from './collections';

/**
 * The most ingredients that one request for the list gets.
 */
const pageSize = 100;

export function serveIngredients(api: FastifyInstance, context: Context): void {
  const { storage } = context;
  const ingredientsOf = (request: FastifyRequest) => storage.records('ingredients', tenantOf(request));
  const linksOf = (request: FastifyRequest) => storage.records('productsIngredients', tenantOf(request));

  // The limit is spread last, so a `$limit` in the query can not raise it. The answer is the whole
  // page that `find` gives, which is why `serveCollection` below is told to leave the list out.
  api.get<{ Querystring: Doc }>('/ingredients', (request) =>
    ingredientsOf(request).find({ ...request.query, $limit: pageSize }),
  );
  serveCollection(api, context, {
    path: '/ingredients',
    collection: 'ingredients',
    listFor: 'everybody',
    ownList: true,
    ids: 'number',
    fields: { name: ['required', 'string'], unit: ['string'], foodCategoryId: ['integer'] },
  });

  // The kitchen sorts its sheets by department.
  api.get<{ Querystring: { id?: string } }>('/food-categories', (request) => {
    const { id } = request.query;
    const all = storage.records('departments', tenantOf(request)).all();
    // Ids are compared as text, since the query holds text. Without an id all departments come,
    // each cut down to id and name.
    return { data: all.flatMap((one) => (!id || String(one.id) === id ? [{ id: one.id, name: one.name }] : [])) };
  });

  api.get<{ Querystring: Doc }>('/products-ingredients', (request) => linksOf(request).find(request.query).data);

  type Link = { Body: Partial<ProductIngredient>; Params: { productId?: string } };
  api.post<Link>('/products-ingredients', (request) => {
    staffOf(request);
    const link = linkIn(request, request.body);
    // The id is made from the link itself, so looking it up tells whether this product already has
    // this ingredient. `linkId` must not depend on the amount, or the same pair could be stored
    // twice and PUT would miss it.
    if (linksOf(request).get(linkId(link))) throw new Refusal(409, 'Exists', 'The product has this ingredient');
    return linksOf(request).put({ ...link, id: linkId(link) });
  });
  api.put<Link>('/products-ingredients/:productId', (request) => {
    staffOf(request);
    // The product in the address wins over one in the body.
    const link = linkIn(request, { ...request.body, productId: request.params.productId });
    // Only the amount can change. A pair that was not linked before is refused as not found, not
    // created.
    return found(linksOf(request).patch(linkId(link), { amount: link.amount }));
  });
  type Filter = { Querystring: { ingredientId?: string; productId?: string } };
  api.delete<Filter>('/products-ingredients', (request) => {
    staffOf(request);
    const { ingredientId, productId } = request.query;
    // Without this the filter below would not be limited to one ingredient, and a whole recipe or
    // more could be removed.
    if (!ingredientId) throw new Refusal(400, 'InvalidDataError', 'Which ingredient?');
    // `productId` narrows the removal to one product; left out, the ingredient goes from all that
    // the search finds.
    const links = linksOf(request).find({ ingredientId, ...(productId && { productId }) }).data;
    return storage.together(() => links.map(({ id }) => linksOf(request).remove(id as string)));
  });

  function linkIn(request: FastifyRequest, body: Partial<ProductIngredient>): ProductIngredient {
    // Turns a body into a link that can be stored. It does not check who asks, so callers run
    // `staffOf` first. An amount may come as text: "0.5" passes and is stored as 0.5, while a
    // negative one is refused.
    refuseInvalid(
      validateInputs(body, {
        productId: ['required'],
        ingredientId: ['required'],
        amount: ['required', must('must be a number from 0.', (amount: unknown) => Number(amount) >= 0)],
      }),
    );
    const tenantId = tenantOf(request);
    // Both ids are taken from the records found, not from the body. This refuses an unknown
    // product or ingredient, and stores the ids in the form that the records have.
    const { id: productId } = found(storage.records('products', tenantId).get(body.productId!));
    const { id: ingredientId } = found<Ingredient>(ingredientsOf(request).get(body.ingredientId!));
    return { productId, ingredientId, tenantId, amount: Number(body.amount) };
  }
}
