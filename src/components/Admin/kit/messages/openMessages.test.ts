import { enableAutoUnmount, flushPromises } from '@vue/test-utils';
import { afterEach, expect, it, vi } from 'vitest';
import { openBackOffice } from '../../testBackOffice';
import OpenMessages from './OpenMessages.vue';
import { useConfirm } from './useConfirm';
import { openNotice, useNotice } from './useNotice';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 100 }));
enableAutoUnmount(afterEach);

it.each([
  ['the yes button', '.save-btn', true],
  ['the no button', '.Cancel-btn', false],
  ['closing', '.close-button', false],
])('answers a question with %s', async (_name, button, answer) => {
  const { page } = await openBackOffice(OpenMessages, {});
  const answered = useConfirm()({ text: 'Vil du lukke?', yes: 'Luk', no: 'Bliv' });
  await flushPromises();
  expect(page.get('.modal-footer').text()).toMatch(/Bliv\s*Luk/);
  await page.get(button).trigger('click');
  expect(await answered).toBe(answer);
  expect(page.find('.modal-mask').exists()).toBe(false);
});

it('takes away a notice for whoever showed it, and no other', async () => {
  const [mine, other] = [useNotice(), useNotice()];
  const gone = vi.fn();
  void mine.show('Slettet').then(gone);
  other.hide();
  expect(openNotice.value?.text).toBe('Slettet');
  void other.show('Gemt');
  await flushPromises();
  expect(gone).toHaveBeenCalled();
  mine.hide();
  expect(openNotice.value?.text).toBe('Gemt');
  other.hide();
  expect(openNotice.value).toBeUndefined();
});
