/*
 * Tests the storage against real files: what survives a restart, a newer seed, a failed piece of
 * work, a damaged file and a fresh start. Most tests write through one storage, close it and open
 * the file or its folder again, because reads within one storage come from memory and prove
 * nothing about the disk.
 */
import { mkdtempSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { openStorage, startAfresh } from './storage';

let folder: string;
let file: string;
// A folder for each test, since files that are set aside land next to the data file and some tests
// compare the whole folder.
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'storage-'));
  file = join(folder, 'data.sqlite');
});
afterEach(() => rmSync(folder, { recursive: true }));

const departments = (storage: ReturnType<typeof openStorage>) => storage.records('departments', 6);
const names = (storage: ReturnType<typeof openStorage>) => departments(storage).all().map(({ name }) => name); // prettier-ignore

it('keeps what people changed over a restart and a newer seed, and follows the seed in the rest', () => {
  // Record 1 is changed, 2 removed, 3 untouched, and 4 missing from the newer seed; "Slagter" gets
  // number 5. So 1 and 5 keep their names, 2 stays away although the seed still has it, 3 is
  // renamed and 4 goes.
  const first = openStorage(file);
  departments(first).reseed([1, 2, 3, 4].map((id) => ({ id, name: `Seed ${id}` })));
  departments(first).patch(1, { name: 'Bager' });
  departments(first).remove(2);
  departments(first).create({ name: 'Slagter' }, 'number');
  first.close();

  const second = openStorage(file);
  departments(second).reseed([1, 2, 3].map((id) => ({ id, name: `Newer ${id}` })));
  expect(names(second)).toEqual(['Bager', 'Newer 3', 'Slagter']);
  expect(second.records('departments', 100).all()).toEqual([]);
  second.close();
});

it('gives no number twice, also after a restart', () => {
  const add = (storage: ReturnType<typeof openStorage>) =>
    departments(storage).create({ name: 'Slagter' }, 'number').id;
  const first = openStorage(file);
  expect([add(first), add(first)]).toEqual([1, 2]);
  // Removing the highest number is the hard case: no record shows any more that 2 was taken, so
  // `remove` has to write it down. The same happens to 3 just before the restart.
  departments(first).remove(2);
  expect(add(first)).toBe(3);
  departments(first).remove(3);
  first.close();

  const second = openStorage(file);
  expect(add(second)).toBe(4);
  second.close();
});

it('stores one more where there are very many', () => {
  const storage = openStorage(file);
  const many = Array.from({ length: 130_000 }, (_, index) => ({ id: index + 1 }));
  // Reseeding inside `together` makes one transaction of 130,000 writes, which would be far slower
  // one by one.
  storage.together(() => departments(storage).reseed(many));
  expect(departments(storage).create({ name: 'Slagter' }, 'number').id).toBe(130_001);
  storage.close();
});

it('stores nothing of a work that failed half-way', () => {
  const storage = openStorage(file);
  // The record is already in memory when the error comes. `together` must therefore read the
  // collections anew besides rolling back, and pass the error on.
  const work = () => {
    departments(storage).put({ id: 1, name: 'Bager' });
    throw new Error('no more');
  };
  expect(() => storage.together(work)).toThrow('no more');
  expect(names(storage)).toEqual([]);
  storage.close();
});

it('sets a damaged file aside and says so', () => {
  const complaint = vi.spyOn(console, 'error').mockReturnValue();
  // Plain text has no SQLite header, so opening it fails as "not a database". The new file takes
  // the old name, and the 14 digits are the time down to the second.
  writeFileSync(file, 'This was once a data file. '.repeat(100));
  const storage = openStorage(file);
  departments(storage).put({ id: 1, name: 'Bager' });
  storage.close();
  expect(readdirSync(folder)).toEqual(['data.sqlite', expect.stringMatching(/^data\.sqlite\.damaged-\d{14}$/)]);
  expect(complaint).toHaveBeenCalledExactlyOnceWith(expect.stringMatching(/is damaged: it was set aside/));
});

it('keeps the old data when it begins afresh, and refuses while a server uses them', () => {
  vi.spyOn(console, 'log').mockReturnValue();
  const running = openStorage(file);
  departments(running).put({ id: 1, name: 'Bager' });
  // `startAfresh` opens the file before it renames it, so the lock of the running storage stops it
  // while nothing has been moved.
  expect(() => startAfresh(file)).toThrow(/locked/);
  running.close();

  startAfresh(file);
  // No new data file is made here; that is left to the next opening. The renamed one still opens
  // as a normal storage.
  expect(readdirSync(folder)).toEqual([expect.stringMatching(/^data\.sqlite\.old-\d{14}$/)]);
  const kept = openStorage(join(folder, readdirSync(folder)[0]!));
  expect(names(kept)).toEqual(['Bager']);
  kept.close();
});
