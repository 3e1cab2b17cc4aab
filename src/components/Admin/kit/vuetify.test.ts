/*
 * Clicks an idle and a loading button on a mounted page, and expects only the idle one to call its
 * handler.
 */
import { enableAutoUnmount } from '@vue/test-utils';
import { afterEach, expect, it, vi } from 'vitest';
import { h } from 'vue';
import { VBtn } from 'vuetify/components';
import { openBackOffice } from '../testBackOffice';

enableAutoUnmount(afterEach);

it('lets nobody press a button again that waits for its answer, also not with the keyboard', async () => {
  const press = vi.fn();
  const buttons = () => [false, true].map((loading) => h(VBtn, { loading, onClick: () => press(loading) }));
  const { page } = await openBackOffice(buttons, {});
  // `click()` needs no pointer, so styles that hold off the mouse cannot stop it.
  for (const button of page.findAll('button')) button.element.click();
  expect(press.mock.calls).toEqual([[false]]);
});
