/*
 * Steps back through real browser history while the leave guard's question is open.
 * `useLeaveGuard(() => true)` always has something to lose, so each step asks, and the answer must
 * settle both the route and the address bar.
 */
import { mount } from '@vue/test-utils';
import { expect, it, onTestFinished } from 'vitest';
import { createRouter, createWebHistory } from 'vue-router';
import { startNavigation, withSteps } from '@/platform/navigation';
import '@/platform/navigation/backSteps';
import { openQuestion } from '../messages/useConfirm';
import { useLeaveGuard } from './useLeaveGuard';

/** Not time: on a busy machine each turn takes longer. */
async function turns(): Promise<void> {
  for (let turn = 0; turn < 50; turn += 1) await new Promise((resolve) => setTimeout(resolve, 1));
}

it.each([
  ['leads as far back as staff have pressed', true, '/products'],
  ['stays', false, '/vouchers'],
])('%s when they step back twice before they answer', async (_what, isYes, shown) => {
  const history = withSteps(createWebHistory());
  const router = createRouter({ history, routes: [{ path: '/:any(.*)*', component: {} }] });
  startNavigation(router);
  for (const page of ['/products', '/rules', '/vouchers']) await router.push(page);
  const page = mount({ setup: () => useLeaveGuard(() => true), render: () => null }, { global: { plugins: [router] } });
  onTestFinished(() => {
    page.unmount();
    history.destroy();
  });
  for (let times = 0; times < 2; times += 1) {
    window.history.back();
    await turns();
  }
  // Only the second question is open, since asking it answered the first with no. The first step
  // does not pass that no on: its turn 1 differs from `asked`, now 2.
  openQuestion.value!.answer(isYes);
  await turns();
  expect([router.currentRoute.value.path, location.pathname]).toEqual([shown, shown]);
});
