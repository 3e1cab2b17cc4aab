/*
 * Checks that questions and notices stand one at a time, through the module-wide refs that
 * `useConfirm` and `useNotice` write. Two of the tests mount `OpenMessages` and act on its buttons
 * or its snackbar; the one on ownership needs no page. The refs outlive a test, so each test ends
 * with them empty.
 */
import { enableAutoUnmount, flushPromises } from '@vue/test-utils';
import { afterEach, expect, it, vi } from 'vitest';
import { VSnackbar } from 'vuetify/components';
import { openBackOffice } from '../../testBackOffice';
import OpenMessages from './OpenMessages.vue';
import { useConfirm } from './useConfirm';
import { openNotice, useNotice } from './useNotice';

// Hoisted above the imports, so that `TENANT_ID` stands on `window` before any imported module
// runs.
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
  // `other` has shown nothing yet, so it holds no notice to close.
  other.hide();
  expect(openNotice.value?.text).toBe('Slettet');
  void other.show('Gemt');
  await flushPromises();
  expect(gone).toHaveBeenCalled();
  // `mine` still holds "Slettet", but closing it again leaves "Gemt" alone, as `close` clears only
  // its own notice.
  mine.hide();
  expect(openNotice.value?.text).toBe('Gemt');
  other.hide();
  expect(openNotice.value).toBeUndefined();
});

it('leaves a notice four seconds on the screen, however late it is drawn, and though the one before said the same', async () => {
  const { page } = await openBackOffice(OpenMessages, {});
  vi.useFakeTimers();
  const { show } = useNotice();
  for (const text of ['Gemt', 'Gemt']) {
    void show(text);
    // The time before `afterEnter` must not count: 9000 ms pass first, then 3900 with the notice
    // still up.
    await vi.advanceTimersByTimeAsync(9000);
    page.getComponent(VSnackbar).vm.$emit('afterEnter');
    await vi.advanceTimersByTimeAsync(3900);
    expect(openNotice.value?.text).toBe(text);
  }
  await vi.advanceTimersByTimeAsync(100);
  expect(openNotice.value).toBeUndefined();
  vi.useRealTimers();
});
