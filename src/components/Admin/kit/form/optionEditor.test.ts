import { expect, it } from 'vitest';
import { h, ref } from 'vue';
import { openBackOffice } from '../../testBackOffice';
import OptionEditor from './OptionEditor.vue';

it('stores 0 for a number that is emptied, once the field is left', async () => {
  const options = ref<object>({ freeQuantity: 3, maxQuantity: null });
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
  await field.setValue('');
  await field.trigger('change');
  expect(options.value).toEqual({ freeQuantity: 0, maxQuantity: null });
});
