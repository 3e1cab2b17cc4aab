/*
 * Mounts the option editor over a ref that takes every update back in, types into the first input,
 * empties it and compares the whole options object.
 */
import { expect, it } from 'vitest';
import { h, ref } from 'vue';
import { openBackOffice } from '../../testBackOffice';
import OptionEditor from './OptionEditor.vue';

it.each([
  ['stores 0 for a number that is emptied', { freeQuantity: 3, maxQuantity: null }, 0],
  ['stores nothing where a number was typed and taken back', { maxQuantity: null }, undefined],
])('%s, once the field is left', async (_what, stored, freeQuantity) => {
  const options = ref<object>(stored);
  const { page } = await openBackOffice(
    () =>
      h(OptionEditor, {
        keyTypes: { number: ['freeQuantity', 'maxQuantity'] },
        modelValue: options.value,
        'onUpdate:modelValue': (changed) => (options.value = changed!),
      }),
    {},
  );
  const field = page.find('input');
  await field.trigger('focus');
  await field.setValue('5');
  await field.setValue('');
  await field.trigger('blur');
  // Only what was stored at first tells the cases apart. `toEqual` takes an undefined key for a
  // missing one.
  expect(options.value).toEqual({ freeQuantity, maxQuantity: null });
});
