/** The pages of the menu, as staff write them. */
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { ProductCatalog } from '@/domain/catalog/productCatalog';
import type { CatalogRecord } from '@/domain/records/catalog';
import { validateInputs } from '@/domain/validation/validateInputs';
import { staffOf, tenantOf } from '../caller';
import type { Context } from '../context';
import { Refusal, found } from '../refusal';
import { refuseInvalid } from './collections';

/**
 * Both writing routes wrap the page in `data`, so the record is read from `body.data`, not from
 * the body itself.
 */
type Writing = { Params: { id: string }; Body: { data: Partial<CatalogRecord> } };

export function serveCatalogs(api: FastifyInstance, { storage }: Context): void {
  // The staff check sits in front of the records, so a route that gets its pages here needs no
  // check of its own. Reading `storage.records` directly in a new route would skip it.
  const pagesOf = (request: FastifyRequest) => {
    staffOf(request);
    return storage.records('categories', tenantOf(request));
  };

  function writtenPage(request: FastifyRequest<Writing>): Partial<CatalogRecord> {
    // Only the wrapper is checked here. Whether the page itself fits is decided by `refuseBroken`,
    // which builds a menu with it.
    refuseInvalid(validateInputs(request.body, { data: ['required', 'object'] }));
    return request.body.data;
  }

  /** Every shop of the tenant builds its menu of these records: one that is broken would leave them all without. */
  function refuseBroken(request: FastifyRequest, page: CatalogRecord): void {
    // The stored form of the page is left out so that the new form takes its place instead of
    // standing beside it.
    const others = pagesOf(request)
      .all()
      .filter(({ id }) => id !== page.id);
    try {
      const catalog = new ProductCatalog({
        products: storage.records('products', tenantOf(request)).all(),
        categories: [...others, page],
      });
      // Shops show both views.
      void catalog.categoriesWithDisabled;
    } catch {
      throw new Refusal(400, 'InvalidDataError', 'The menu can not be built with this page');
    }
  }

  api.get<{ Params: { id: string }; Querystring: { extId?: string } }>('/catalog/:id', (request) => {
    const { id } = request.params;
    const pages = pagesOf(request);
    const isKey = request.query.extId === 'true';
    // The address holds text, so `extId` is compared as text: a stored 12 is found by "12".
    return found(isKey ? pages.all().find(({ extId }) => String(extId) === id) : pages.get(id));
  });

  api.post<Writing>('/catalog', (request) => {
    const pages = pagesOf(request);
    const stored = pages.all();
    // Values that are no finite number are passed over, and 0 is the floor. Stored 3, undefined
    // and 7 give 7, so the new page gets 8; with no pages it gets 1.
    const highest = (name: 'extId' | 'menuPosition') =>
      Math.max(0, ...stored.map((page) => Number(page[name])).filter(Number.isFinite));
    // What stands before the body is a default that the body may replace; `extId` comes after it
    // and can not be chosen.
    const page = {
      objType: 'Category',
      globalTemplate: stored.find(({ globalTemplate }) => globalTemplate)?.globalTemplate,
      menuPosition: highest('menuPosition') + 1,
      isActive: true,
      elements: [],
      ...writtenPage(request),
      extId: highest('extId') + 1,
    } as Partial<CatalogRecord>;
    // An id in the body is dropped, so a copied page does not claim the id of its source, and
    // `refuseBroken` leaves no stored page out.
    delete page.id;
    refuseBroken(request, page as CatalogRecord);
    return pages.create(page);
  });

  api.put<Writing>('/catalog/:id', (request) => {
    const pages = pagesOf(request);
    // `extId` and `createdAt` are spread before the body and fill in where it lacks them; `id` and
    // `tenantId` come after it and win.
    const { id, extId, createdAt } = found(pages.get(request.params.id));
    // The whole record: what it lacks is gone. Its keys stay.
    const page = { extId, createdAt, ...writtenPage(request), id, tenantId: tenantOf(request) } as CatalogRecord;
    refuseBroken(request, page);
    return pages.put(page);
  });
}
