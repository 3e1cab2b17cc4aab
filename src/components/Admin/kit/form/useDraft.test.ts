/*
 * Tests the form draft through its public calls: a record is opened, fields are set as a control
 * would set them, and `save` is awaited while a mock stands in for the request. The tests look at
 * what was sent, which fields are marked and what the draft holds afterwards, for wrong input, a
 * refusal by the server and a clash between two people.
 */
import { effectScope } from 'vue';
import { expect, it, vi } from 'vitest';
import { fakeServer } from '@/services/fakeServer';
import { HttpError } from '@/services/http';
import type { ActionContext } from '@/store/core';
import { reportError } from '@/store/modules/main/errorDisplay';
import type { Field, FormRecord } from './fields';
import { useDraft } from './useDraft';

const fields: Field[] = [
  { kind: 'text', path: 'name', label: 'Navn', rules: [(name) => !!name || 'Mangler'] },
  { kind: 'decimal', path: 'price', label: 'Pris', follow: (draft) => void (draft.options.isFree = !draft.price) },
  {
    kind: 'whole',
    path: 'options.days',
    label: 'Dage',
    refusedText: 'For mange dage',
    // At 120 the days are hidden, so a wrong text in them no longer holds up the save.
    hidden: ({ price }) => price > 100,
  },
];
const [name, price, days] = fields as [Field, Field, Field];

function open(save: (draft: FormRecord) => Promise<unknown>) {
  const form = effectScope().run(() => useDraft<FormRecord>({ fields: () => fields, save }))!;
  // The price is a text here on purpose: `open` turns it into 20.5 in both the draft and the
  // stored copy, so the form doesn't count as changed.
  form.open({ name: 'Cola', price: '20.50', options: { days: 2 } });
  return form;
}

it('sends nothing while a field is wrong, and names them all', async () => {
  const save = vi.fn<(draft: FormRecord) => Promise<void>>(() => Promise.resolve());
  const form = open(save);
  expect([form.isChanged, form.draft!['price']]).toEqual([false, 20.5]);
  form.set(name, '');
  form.set(days, 'to');
  expect(await form.save()).toBe(false);
  expect([Object.keys(form.errors), save.mock.calls]).toEqual([['name', 'options.days'], []]);

  form.set(name, 'Cola');
  form.set(price, 120); // hides the days
  expect(await form.save()).toBe(true);
  // The unreadable "to" is never sent: the hidden field gets its stored 2 back. `isFree` comes
  // from `follow` on the price.
  expect(save.mock.lastCall).toEqual([{ name: 'Cola', price: 120, options: { days: 2, isFree: false } }]);
  expect([form.errors, form.isChanged]).toEqual([{}, false]);
});

it('saves once at a time, and after a refusal keeps everything and marks what the server names', async () => {
  const body = { data: { validationResult: { options: ["'options' must be less."] } } };
  const response = { status: 400, statusText: '', headers: new Headers(), data: body };
  const config = { method: 'PUT', url: '/api', headers: {}, timeout: 1 };
  const save = vi.fn(() => Promise.reject(new HttpError('refused', config, response)));
  const form = open(save);
  form.set(price, 0);
  // The first call sets `isSaving` before it first waits, so the second returns false at once and
  // `save` runs a single time.
  expect(await Promise.all([form.save(), form.save()])).toEqual([false, false]);
  expect(save.mock.calls).toEqual([[{ name: 'Cola', price: 0, options: { days: 2, isFree: true } }]]);
  expect([form.errors, form.changes, form.isSaving]).toEqual([{ 'options.days': 'For mange dage' }, ['Pris'], false]);
  fakeServer({ 'POST /api/clientlogging': {} });
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  const commit = vi.fn();
  // The very object that the refusal carried is reported, as the form has handed that one to
  // `explainHere`.
  await reportError({ commit } as unknown as ActionContext, body);
  const quiet = expect.objectContaining({ suppressUserWarning: true }) as unknown;
  expect(commit.mock.calls, 'no dialog says it again').toEqual([['ADD_GLOBAL_ERROR', quiet]]);
});

it('stores no record that only the changes of two people together make wrong', async () => {
  const save = vi.fn<(draft: FormRecord) => Promise<void>>(() => Promise.resolve());
  // The rule looks at the whole record, so one switch can make the other wrong, and both get
  // marked.
  const takesOrders = { rules: [(_: unknown, shop: FormRecord) => shop['web'] || shop['phone'] || 'Vælg en'] };
  const [web, phone] = ['web', 'phone'].map((path): Field => ({ kind: 'switch', path, label: path, ...takesOrders }));
  const read = () => Promise.resolve({ web: true, phone: false });
  const form = effectScope().run(() => useDraft<FormRecord>({ fields: () => [web!, phone!], read, save }))!;
  form.open({ web: true, phone: true });
  form.set(web!, false);
  // Web is switched off here and phone by the colleague. Neither clashes with the other, but the
  // merged record has both off, so the broken rule counts as a conflict.
  expect([await form.save(), save.mock.calls]).toEqual([false, []]);
  expect([form.draft, form.errors]).toEqual([
    { web: false, phone: false },
    { web: 'Vælg en', phone: 'Vælg en' },
  ]);
  form.set(phone!, true);
  // The refused save has made the colleague's record the stored one, so phone is now a change of
  // one's own and goes through.
  expect([await form.save(), save.mock.lastCall]).toEqual([true, [{ web: false, phone: true }]]);
});
