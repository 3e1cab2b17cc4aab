/*
 * Plays a form that is saved again after a failure and checks how many records the server ends up
 * with. `serve` keeps the records in memory and passes its own `find`, `create` and, if wanted,
 * `update` to `createOnce`. Through `next` a test decides whether the coming `create` stores its
 * record and whether it fails, two things that are independent of each other.
 */
import { expect, it } from 'vitest';
import { HttpError } from '@/services/http';
import { createOnce } from './createOnce';

interface Salt {
  id: number;
  name: string;
}
const config = { method: 'POST', url: '/api', headers: {}, timeout: 1 };
const failures = {
  'no answer': new HttpError('Network Error', config),
  'a server in trouble': new HttpError('502', config, {
    status: 502,
    statusText: '',
    headers: new Headers(),
    data: '',
  }),
  'a refusal': new HttpError('400', config, { status: 400, statusText: '', headers: new Headers(), data: '' }),
};

/** A server that stores or doesn't, and whose answers get lost as the test says. */
function serve(isUpdated = true) {
  // A record of the same name is there before the first try. `known` keeps `find` from returning
  // it, or a retry would take it for its own.
  const stored: Salt[] = [{ id: 1, name: 'Salt' }];
  const next: { failure?: HttpError; isStored?: boolean } = {};
  const known = new Set([1]);
  const save = createOnce<string, Salt>({
    find: (name) => Promise.resolve(stored.find((one) => one.name === name && !known.has(one.id))),
    create(name) {
      // The default also applies to `undefined`, so a test that resets both members gets a server
      // that stores and answers.
      const { failure, isStored = !failure } = next;
      const made = { id: stored.length + 1, name };
      // Storing comes before the failure, as when a server has done its work and the answer is
      // lost.
      if (isStored) stored.push(made);
      return failure ? Promise.reject(failure) : Promise.resolve(made);
    },
    ...(isUpdated && { update: (made: Salt, name: string) => Promise.resolve(void (made.name = name)) }),
  });
  // Leaves out the record that was there from the start.
  return { save, next, names: () => stored.slice(1).map(({ name }) => name) };
}

it.each([
  ['no answer', true, ['Salt']],
  ['no answer', false, ['Salt']],
  ['a server in trouble', true, ['Salt']],
  ['a refusal', false, ['Salt']],
] as const)('makes one record after %s (stored: %s)', async (failure, isStored, names) => {
  const server = serve();
  Object.assign(server.next, { failure: failures[failure], isStored });
  await expect(server.save('Salt')).rejects.toThrow();
  Object.assign(server.next, { failure: undefined, isStored: undefined });
  // The id is 2 either way: a stored record is found again, and one that never arrived is made as
  // the second.
  expect(await server.save('Salt')).toMatchObject({ id: 2 });
  expect(server.names()).toEqual(names);
});

it.each([
  ['changes the record that had arrived', true, ['Havsalt']],
  ['makes another where nothing can be changed', false, ['Salt', 'Havsalt']],
] as const)('with something else typed since, %s', async (_name, isUpdated, names) => {
  const server = serve(isUpdated);
  Object.assign(server.next, { failure: failures['no answer'], isStored: true });
  await expect(server.save('Salt')).rejects.toThrow();
  Object.assign(server.next, { failure: undefined, isStored: undefined });
  await server.save('Havsalt');
  // Saving the same once more adds nothing, since the try before it is remembered with its record.
  await server.save('Havsalt');
  expect(server.names()).toEqual(names);
});
