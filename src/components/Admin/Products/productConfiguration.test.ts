/*
 * Checks how changes to a list of choices are merged with a colleague's, when a change makes
 * another list of it, and what is then written to the server. Ticks are stored as places, so the
 * first tests follow them by name through lists that shift. The last two open the same list twice
 * over a fake server and compare the order of the requests.
 */
import { expect, it } from 'vitest';
import { h } from 'vue';
import { product } from '@/domain/catalog/testCatalog';
import type { ProductConfiguration } from '@/domain/records/catalog';
import { refused } from '@/services/fakeServer';
import { startupData } from '@/store/testStore';
import { openBackOffice } from '../testBackOffice';
import { isNewList, mergeConfigurations, toDraft } from './productConfiguration';
import { useStoredConfiguration } from './useStoredConfiguration';
import type { StoredConfiguration } from './useStoredConfiguration';

/**
 * The names make the list, and the numbers after them are the places ticked beforehand. The
 * choices have no ids, so they are known by name.
 */
const choices = (names: string[], ...defaultSelectedArray: number[]) =>
  toDraft({ name: 'Fyld', options: { options: names.map((name) => ({ name })), defaultSelectedArray } });

// We tick Løg at place 2 while the colleague puts Agurk in and takes Tomat out. Salat and Løg stay
// ticked, now at places 1 and 2.
it('keeps what is chosen beforehand when a colleague has put another choice before it', () => {
  const stored = choices(['Salat', 'Tomat', 'Løg'], 0);
  const { value, conflicts } = mergeConfigurations(
    stored,
    choices(['Salat', 'Tomat', 'Løg'], 0, 2),
    choices(['Agurk', 'Salat', 'Løg'], 1),
  );
  expect([value.options, conflicts]).toEqual([choices(['Agurk', 'Salat', 'Løg'], 1, 2).options, []]);
});

// Ticks that are not an array are passed on untouched instead of being read as places.
it('leaves it to the server to refuse what is no list', () => {
  const [stored, typed, theirs] = [choices(['Salat']), choices(['Salat']), choices(['Salat', 'Løg'])];
  typed.options.defaultSelectedArray = {} as number[];
  expect(mergeConfigurations(stored, typed, theirs).value.options.defaultSelectedArray).toEqual({});
});

// Salat and Løg are ticked, at 0 and 2, and the edited list still has those numbers. Without Salat
// its tick goes and Løg moves to 1; with Ost in front they become 1 and 3; Rucola is new at place
// 0, so it counts as Salat renamed and keeps the tick.
it.each([
  ['is taken out', ['Tomat', 'Løg', 'Agurk'], [1]],
  ['is put in', ['Ost', 'Salat', 'Tomat', 'Løg', 'Agurk'], [1, 3]],
  ['is renamed', ['Rucola', 'Tomat', 'Løg', 'Agurk'], [0, 2]],
])('leaves the same ingredients in the dish when one %s', (_what, names, ticked) => {
  const stored = choices(['Salat', 'Tomat', 'Løg', 'Agurk'], 0, 2);
  const { value } = mergeConfigurations(stored, choices(names, 0, 2), stored);
  expect(value.options.defaultSelectedArray).toEqual(ticked);
});

// Unlike defaultSelectedArray, defaultSelected holds an id: 1 stays 1 though the answer stands at
// place 0.
it('knows the answer that is chosen beforehand by its id, whatever its place', () => {
  const stored = toDraft({ name: 'Smag', options: { options: [{ id: 1, name: 'Jordbær' }], defaultSelected: 1 } });
  const { value } = mergeConfigurations(stored, { ...stored, name: 'Is' }, stored);
  expect(value.options.defaultSelected).toBe(1);
});

// The ids here are just the places, so they are dealt out anew when an answer goes. The names
// tell: Rosa moves from 1 to 0, which makes another list, while a new name in the same place or a
// missing last answer moves nothing.
it('knows that another answer has taken the number of the one that was chosen', () => {
  const cooked = (...names: string[]) => toDraft({ options: { options: names.map((name, id) => ({ id, name })) } });
  const stored = cooked('Rød', 'Rosa', 'Gennemstegt');
  const changes = [cooked('Rosa', 'Gennemstegt'), cooked('Rød', 'Medium', 'Gennemstegt'), cooked('Rød', 'Rosa')];
  expect(changes.map((changed) => isNewList(stored, changed))).toEqual([true, false, false]);
});

// One more choice at the end moves nothing; it makes another list only when it is ticked as well,
// since the ticks then differ.
it.each([
  ['one is taken out', choices(['Tomat', 'Løg'], 0, 1), true],
  ['one more is in the dish', choices(['Salat', 'Tomat', 'Løg', 'Ost'], 0, 1, 2, 3), true],
  ['one more can be had', choices(['Salat', 'Tomat', 'Løg', 'Ost'], 0, 1, 2), false],
  ['its name is another', { ...choices(['Salat', 'Tomat', 'Løg'], 0, 1, 2), name: 'I burgeren' }, false],
])('knows whether what baskets have ticked means the same when %s', (_what, changed, isNew) => {
  expect(isNewList(choices(['Salat', 'Tomat', 'Løg'], 0, 1, 2), changed)).toBe(isNew);
});

/** Two of the staff have the same list open, over a server that refuses or breaks down as the test says. */
async function openLists() {
  const filling: ProductConfiguration = { id: 'old', ...choices(['Salat', 'Tomat', 'Løg']) };
  let stored = [filling];
  // A function, so that each request gets the list as it stands by then.
  const catalog = () => ({ products: [product('burger', 60, { configurations: stored })], categories: [] });
  const failures: Record<string, number> = {};
  /** The next request of that method fails. */
  const answered = (method: string, work: () => void) => {
    // The failure is used up by one request, and a refused request leaves the stored list as it
    // was.
    const status = failures[method];
    delete failures[method];
    if (status) return refused(status);
    work();
    return {};
  };
  let lists: StoredConfiguration[] = [];
  let made = 0;
  const remove = (id: string) => () => answered('DELETE', () => (stored = stored.filter((one) => one.id !== id)));
  const { page, sent } = await openBackOffice(
    {
      setup() {
        // Both start from the same configuration, so one of them can be overtaken by the other.
        lists = [filling, filling].map((one) => useStoredConfiguration('burger', one));
        return () => h('div');
      },
    },
    {
      data: startupData({ productCatalogData: catalog() }),
      answers: {
        'GET /api/product-catalog': catalog,
        'POST /api/product-configurations': ({ body }: { body: ProductConfiguration }) =>
          answered('POST', () => (stored = [{ ...body, id: `new ${++made}` }, ...stored])),
        'PUT /api/product-configurations/*': {},
        'DELETE /api/product-configurations/old': remove('old'),
        'DELETE /api/product-configurations/new%201': remove('new 1'),
      },
    },
  );
  const [ours, colleague] = lists as [StoredConfiguration, StoredConfiguration];
  // Leaves the writes in the order they were sent, as "PUT /new 1"; reading the catalog has
  // another path and drops out.
  const writes = () =>
    sent
      .map(({ line }) => decodeURI(line))
      .filter((line) => line.includes('/product-configurations'))
      .map((line) => line.replace('/api/product-configurations', ''));
  return { ours, colleague, failures, writes, close: () => page.unmount() };
}

it('goes on with another list that could not yet take the place of the old one, and finds it there', async () => {
  const { ours, colleague, failures, writes, close } = await openLists();
  await ours.read();
  // The new list is stored by then, but the old one cannot be deleted, so both stand in the
  // product.
  failures['DELETE'] = 500;
  await expect(ours.save(choices(['Tomat', 'Løg']))).rejects.toThrow();
  await ours.read();
  await ours.save(choices(['Løg', 'Tomat']));
  await ours.read();
  // The fake PUT changes nothing in the stored list, which is still Tomat, Løg. Against that Løg
  // moves from place 1 to 0, which counts as another list.
  await ours.save(choices(['Løg']));
  expect((await colleague.read())?.options.options).toEqual([{ name: 'Løg' }]);
  await colleague.save({ ...choices(['Løg']), name: 'Indhold' });
  // The second save reuses "new 1" and deletes the old list again, instead of making a third. The
  // colleague, who had opened "old", ends up writing to "new 2".
  expect(writes()).toEqual([
    ...['POST ', 'DELETE /old', 'PUT /new 1', 'DELETE /old'],
    ...['POST ', 'DELETE /new 1', 'PUT /new 2'],
  ]);
  close();
});

// After the refusal only the name differs from what is stored, so the old configuration is updated
// and nothing is deleted.
it('leaves the list in its place when another one was refused and is taken back', async () => {
  const { ours, failures, writes, close } = await openLists();
  failures['POST'] = 400;
  await expect(ours.save(choices(['Tomat', 'Løg']))).rejects.toThrow();
  await ours.read();
  await ours.save({ ...choices(['Salat', 'Tomat', 'Løg']), name: 'Indhold' });
  expect(writes()).toEqual(['POST ', 'PUT /old']);
  close();
});
