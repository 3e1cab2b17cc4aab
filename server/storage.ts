/**
 * JSON documents kept in an embedded SQLite file; reads come from memory, every write is on disk before it is
 * answered. Each collection lies apart for each tenant, so no request can reach another tenant's records.
 */
import Database from 'libsql';
import { randomUUID } from 'node:crypto';
import { existsSync, renameSync } from 'node:fs';
import { run, toQuery } from './query';
import type { Collections } from './data';
import type { Doc, Page } from './query';

/** Records of the seed follow it until somebody changes or removes them; those that users made are their own. */
type Origin = 'seed' | 'changed' | 'removed' | 'own';

export interface Records<T extends object = Doc> {
  /** Grows with every write. */
  readonly revision: number;
  all(): T[];
  /** Answers a request's query. */
  find(query: Doc): Page;
  get(id: string | number): T | undefined;
  /** Stores a record as it is, in place of one with its id. */
  put<R extends T>(record: R): R;
  /** Stores a record with an id of its own and the time; a number where ids are numbers. None is given twice. */
  create(data: Partial<T>, ids?: 'number'): T;
  /** From now on new records get higher numbers only. */
  reserve(number: number): void;
  /** Lays the given fields over the stored ones. */
  patch(id: string | number, data: Partial<T>): T | undefined;
  remove(id: string | number): T | undefined;
  /** Writes the seed's records anew, except those that somebody changed or removed. */
  reseed(seeds: Doc[]): void;
}

interface Row {
  id: string;
  doc: string;
  origin: Origin;
}

export function openStorage(file: string) {
  const db = openSound(file);
  const select = db.prepare('SELECT id, doc, origin FROM record WHERE collection = ? AND tenant = ? ORDER BY position');
  const upsert = db.prepare(
    `INSERT INTO record (collection, tenant, id, doc, origin) VALUES (?, ?, ?, ?, ?)
     ON CONFLICT (collection, tenant, id) DO UPDATE SET doc = excluded.doc, origin = excluded.origin`,
  );
  const forget = db.prepare('DELETE FROM record WHERE collection = ? AND tenant = ? AND id = ?');
  const highest = db.prepare('SELECT number FROM highest WHERE collection = ? AND tenant = ?');
  const keepHighest = db.prepare('INSERT OR REPLACE INTO highest (collection, tenant, number) VALUES (?, ?, ?)');
  const open = new Map<string, Records>();
  const readers: (() => void)[] = [];
  let isTogether = false;

  function load(collection: string, tenant: number): Records {
    const docs = new Map<string, Doc>();
    const origins = new Map<string, Origin>();
    let revision = 0;
    /** The highest number that a record has or had. */
    let last = 0;
    const count = (id: string | number): boolean => {
      const isHigher = Number.isSafeInteger(Number(id)) && Number(id) > last;
      if (isHigher) last = Number(id);
      return isHigher;
    };
    const keepLast = () => keepHighest.run(collection, tenant, last);
    const read = () => {
      revision++;
      docs.clear();
      origins.clear();
      last = (highest.get(collection, tenant) as { number: number } | undefined)?.number ?? 0;
      for (const { id, doc, origin } of select.all(collection, tenant) as Row[]) {
        count(id);
        origins.set(id, origin);
        if (origin !== 'removed') docs.set(id, JSON.parse(doc) as Doc);
      }
    };
    read();
    readers.push(read);
    const write = (id: string, doc: Doc, origin: Origin): Doc => {
      revision++;
      upsert.run(collection, tenant, id, JSON.stringify(doc), origin);
      count(id);
      origins.set(id, origin);
      if (origin === 'removed') docs.delete(id);
      else docs.set(id, doc);
      return doc;
    };
    const put = (doc: Doc) => {
      const id = String(doc['id']);
      return write(id, doc, (origins.get(id) ?? 'own') === 'own' ? 'own' : 'changed');
    };
    const erase = (id: string) => {
      revision++;
      // What belonged to the record would else belong to the next one.
      if (Number(id) === last) keepLast();
      forget.run(collection, tenant, id);
      origins.delete(id);
      docs.delete(id);
    };
    const now = () => new Date().toISOString();

    return {
      get revision() {
        return revision;
      },
      all: () => [...docs.values()],
      find: (query) => run(docs.values(), toQuery(query)),
      get: (id) => docs.get(String(id)),
      put: put as Records['put'],
      create(data, ids) {
        const id = data['id'] ?? (ids === 'number' ? last + 1 : randomUUID());
        return put({ createdAt: now(), updatedAt: now(), ...data, tenantId: tenant, id });
      },
      reserve: (number) => void (count(number) && keepLast()),
      patch(id, data) {
        const old = docs.get(String(id));
        return old && put({ ...old, ...data, id: old['id'], updatedAt: now() });
      },
      remove(id) {
        const old = docs.get(String(id));
        if (origins.get(String(id)) === 'own') erase(String(id));
        else if (old) write(String(id), {}, 'removed');
        return old;
      },
      reseed(seeds) {
        const ids = new Set(seeds.map(({ id }) => String(id)));
        for (const [id, origin] of origins) if (origin === 'seed' && !ids.has(id)) erase(id);
        for (const seed of seeds) {
          const id = String(seed['id']);
          const origin = origins.get(id) ?? 'seed';
          if (origin === 'seed' && JSON.stringify(docs.get(id)) !== JSON.stringify(seed)) write(id, seed, 'seed');
        }
      },
    };
  }

  return {
    close(): void {
      // The file stays locked until the next access in the other mode, closed or not.
      db.exec('PRAGMA locking_mode = NORMAL; SELECT 1 FROM record LIMIT 1');
      db.close();
    },
    /** Stores all that the work writes or, when it fails, nothing; much faster than one by one. */
    together<T>(work: () => T): T {
      if (isTogether) return work();
      isTogether = true;
      db.exec('BEGIN');
      try {
        const result = work();
        db.exec('COMMIT');
        return result;
      } catch (error) {
        if (db.inTransaction) db.exec('ROLLBACK'); // a full disk has ended it already
        for (const read of readers) read();
        throw error;
      } finally {
        isTogether = false;
      }
    },
    records<Name extends keyof Collections>(collection: Name, tenant: number): Records<Collections[Name]> {
      const key = `${collection}/${tenant}`;
      const records = open.get(key) ?? load(collection, tenant);
      open.set(key, records);
      return records as unknown as Records<Collections[Name]>;
    },
  };
}
export type Storage = ReturnType<typeof openStorage>;

/** Opens the file; one that is damaged is set aside, never deleted, and a new one takes its place. */
function openSound(file: string): Database.Database {
  try {
    return prepareTables(file);
  } catch (error) {
    if (!/SQLITE_(NOTADB|CORRUPT)/.test(String((error as { code?: string }).code))) throw error;
    console.error(`The data file ${file} is damaged: it was set aside as ${setAside(file, 'damaged')}.`);
    return prepareTables(file);
  }
}

/** Makes room for a new data file: the old one gets another name, which comes back. */
function setAside(file: string, why: string): string {
  const aside = `${file}.${why}-${new Date().toISOString().replace(/\D/g, '').slice(0, 14)}`;
  for (const part of ['', '-journal', '-wal', '-shm'])
    if (existsSync(file + part)) renameSync(file + part, aside + part);
  return aside;
}

/** Begins anew: the data so far are kept under another name. Fails while a server uses them. */
export function startAfresh(file: string): void {
  if (file === ':memory:' || !existsSync(file)) return;
  openStorage(file).close();
  console.log(`The data so far are kept in ${setAside(file, 'old')}.`);
}

function prepareTables(file: string): Database.Database {
  const db = new Database(file);
  db.exec('PRAGMA locking_mode = EXCLUSIVE'); // what one server keeps in memory, a second would not see
  const [state] = db.prepare('PRAGMA quick_check(1)').all() as { quick_check: string }[];
  if (state?.quick_check !== 'ok') {
    db.close();
    throw Object.assign(new Error(state?.quick_check), { code: 'SQLITE_CORRUPT' });
  }
  db.exec(
    `CREATE TABLE IF NOT EXISTS record (
       position INTEGER PRIMARY KEY, collection TEXT NOT NULL, tenant INTEGER NOT NULL, id TEXT NOT NULL,
       doc TEXT NOT NULL, origin TEXT NOT NULL, UNIQUE (collection, tenant, id));
     CREATE TABLE IF NOT EXISTS highest (
       collection TEXT NOT NULL, tenant INTEGER NOT NULL, number INTEGER NOT NULL, PRIMARY KEY (collection, tenant))`,
  );
  return db;
}
