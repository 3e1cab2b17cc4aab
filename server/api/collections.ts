/**
 * Collections that staff read and write as they are stored. One description says all about a collection: its address, who
 * reads it, what a record is made of and what is refused. `serveCollection` gives it the five routes of a resource.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { validateInputs } from '@/domain/validation/validateInputs';
import type { RuleObject, Rules } from '@/domain/validation/validateInputs';
import { staffOf, tenantOf } from '../caller';
import type { Context } from '../context';
import type { Collections } from '../data';
import type { Doc } from '../query';
import { Refusal, found } from '../refusal';
import type { StoredShop } from '../seed/collections';
import type { Storage } from '../storage';

/** What a check may look at. */
export interface Writing {
  storage: Storage;
  tenantId: number;
  /** Whose staff write. */
  shop: StoredShop;
  /** Absent for a new record. */
  stored: Doc | undefined;
}

export interface Collection {
  path: string;
  collection: keyof Collections;
  /** The list comes as one page with its total. */
  paged?: true;
  /** Who may read the list; a single record and all writing are for staff. */
  listFor: 'everybody' | 'staff';
  /** Customers get what is in force. */
  inForce?: true;
  /** The list is asked for in a way of its own, and served elsewhere. */
  ownList?: true;

  /** Each field that can be written, with what must hold for it. What else a body says is dropped. */
  fields: Rules;
  /** What a new record has beside its fields. */
  added?: (writing: Writing) => Doc;
  /** Where a record is written in another form than it is read. */
  toStored?: (body: Doc) => Doc;
  /** Refuses what no single field shows. */
  check?: (record: Doc, writing: Writing) => void;
  /** Ids are numbers that grow, or random. */
  ids: 'number' | 'random';
}

type One = { Params: { id: string }; Body: Doc };

export function serveCollection(api: FastifyInstance, { storage }: Context, description: Collection): void {
  const { path, collection, paged, listFor, inForce, ownList, ids } = description;
  const recordsOf = (request: FastifyRequest) => storage.records(collection, tenantOf(request));
  const recordOf = (request: FastifyRequest<One>) => found(recordsOf(request).get(request.params.id)) as unknown as Doc;

  if (!ownList) {
    api.get<{ Querystring: Doc }>(path, (request) => {
      if (listFor === 'staff') staffOf(request);
      const query = inForce && !request.caller.shop ? { ...request.query, isActive: 'true' } : request.query;
      const page = recordsOf(request).find(query);
      return paged ? page : page.data;
    });
  }
  api.get<One>(`${path}/:id`, (request) => {
    staffOf(request);
    return recordOf(request);
  });
  api.post<One>(path, (request) => {
    const record = written(storage, request, description);
    return recordsOf(request).create(record as never, ids === 'number' ? 'number' : undefined);
  });
  api.put<One>(`${path}/:id`, (request) => {
    staffOf(request);
    const stored = recordOf(request);
    return recordsOf(request).patch(request.params.id, written(storage, request, description, stored) as never);
  });
  api.delete<One>(`${path}/:id`, (request) => {
    staffOf(request);
    return found(recordsOf(request).remove(request.params.id));
  });
}

/** What is to be stored of a body. Fields that it lacks stay as they are. */
function written(storage: Storage, request: FastifyRequest, description: Collection, stored?: Doc): Doc {
  const { fields, added, check, toStored = (body) => body } = description;
  const writing: Writing = { storage, tenantId: tenantOf(request), shop: staffOf(request), stored };
  const body = toStored((request.body ?? {}) as Doc);
  const given = Object.fromEntries(Object.keys(fields).flatMap((name) => (name in body ? [[name, body[name]]] : [])));
  const record = { ...(stored ?? added?.(writing)), ...given };
  refuseInvalid(validateInputs(record, fields));
  check?.(record, writing);
  return record;
}

/** The client marks the fields that are named, and shows their texts. */
export function refuseInvalid(validationResult: Record<string, string[]>): void {
  if (!Object.keys(validationResult).length) return;
  const texts = Object.values(validationResult).flat().join(' ');
  throw new Refusal(400, 'InvalidDataError', texts, { data: { validationResult } });
}

/** A rule of a collection's own. Nothing given is nothing wrong. */
export const must = (text: string, holds: (value: never) => boolean): RuleObject => ({
  name: 'custom',
  customValidator: (value, field) => value == null || holds(value as never) || `'${field}' ${text}`,
});

export const isListOf = (value: unknown, type: string): boolean =>
  Array.isArray(value) && value.every((one) => typeof one === type);
export const texts = must('must be a list of texts.', (value: unknown) => isListOf(value, 'string'));
