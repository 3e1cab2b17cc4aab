/*
 * Checks "back" and "forward" with the browser's history and a real router. Tests raise or lower
 * one number, which stands for things that are open, then press a button and compare the address
 * and the number that is left. Each test opens its page afresh, but history and the list of what
 * is open are shared by them all.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { effectScope, nextTick, ref } from 'vue';
import type { Ref } from 'vue';
import { createRouter, createWebHistory } from 'vue-router';
import { goTo, startNavigation, withSteps } from '.';
import { useBackSteps } from './backSteps';

/** A page on which things are opened and closed, and the browser's own buttons. */
async function openPage(close = (open: Ref<number>) => void open.value--) {
  const router = createRouter({
    history: withSteps(createWebHistory()),
    routes: [{ path: '/:any(.*)*', component: {} }],
  });
  // Must come before `useBackSteps`: its watch runs at once and asks for the current route, which
  // throws without a router.
  startNavigation(router);
  await router.push('/menu');
  await router.push('/checkout');
  const open = ref(0);
  const scope = effectScope();
  scope.run(() =>
    useBackSteps(
      () => open.value,
      () => close(open),
    ),
  );
  // Otherwise the old count would add to the next test's total, and the old router would still
  // hear the buttons.
  onTestFinished(() => {
    scope.stop();
    router.options.history.destroy();
  });
  return {
    router,
    async set(count: number) {
      open.value = count;
      // The watch makes its entries in Vue's flush; a press before that would find none.
      await nextTick();
    },
    async press(button: 'back' | 'forward') {
      history[button]();
      // One press may lead over several entries. Turns, not time: on a busy machine each takes longer.
      for (let turn = 0; turn < 50; turn += 1) await new Promise((resolve) => setTimeout(resolve, 1));
      return [router.currentRoute.value.path, open.value];
    },
  };
}

it('closes what is open, the last first, before it leaves the page', async () => {
  const { press, set } = await openPage();
  await set(1);
  await set(2);
  expect(await press('back')).toEqual(['/checkout', 1]);
  // The entry of depth 2 is shown again, but nothing reopens. The next press therefore passes over
  // depth 1 and closes at depth 0.
  expect(await press('forward')).toEqual(['/checkout', 1]);
  expect(await press('back')).toEqual(['/checkout', 0]);
  expect(await press('back')).toEqual(['/menu', 0]);
});

it('passes over what was closed in another way', async () => {
  const { press, set } = await openPage();
  await set(3);
  await set(1);
  // One press leaves three entries: at depths 2 and 1 the total of 1 is not exceeded, so it goes
  // on, and at 0 it closes.
  expect(await press('back')).toEqual(['/checkout', 0]);
  await set(1);
  await set(0);
  expect(await press('back')).toEqual(['/menu', 0]);
});

it('finds the same steps again after a visit to another page', async () => {
  const { press, set } = await openPage();
  await set(1);
  await goTo('/terms');
  expect(await press('back')).toEqual(['/checkout', 1]);
  expect(await press('back')).toEqual(['/checkout', 0]);
  expect(await press('back')).toEqual(['/menu', 0]);
});

it('keeps the page under what asks before it closes', async () => {
  const { press, set } = await openPage(() => undefined);
  await set(1);
  // Nothing closes, so the total stays 1 and the entry just left is made again for the next press.
  expect(await press('back')).toEqual(['/checkout', 1]);
  expect(await press('back')).toEqual(['/checkout', 1]);
  await set(0);
  expect(await press('back')).toEqual(['/menu', 0]);
});

it('returns to a page that stays, however often "back" was pressed while it asked', async () => {
  const { press, router } = await openPage();
  await router.push('/payment');
  let stay = () => {};
  router.beforeEach(() => new Promise<boolean>((answer) => (stay = () => answer(false))));
  await press('back');
  await press('back');
  // Answers the second question only. The browser is two entries back by then, so the router must
  // go forward by two; one would end at /checkout.
  stay();
  await vi.waitFor(() => expect(location.pathname).toBe('/payment'));
});

it('lets a page ask in a dialog whether it may be left, and go on as it was', async () => {
  const { press, router, set } = await openPage();
  const stop = router.beforeEach(async () => {
    // The browser already stands at /menu while the guard runs. An entry made now would cut off
    // /checkout, to which the router must return.
    await set(1);
    await set(0);
    return false;
  });
  expect(await press('back')).toEqual(['/checkout', 0]);
  stop();
  expect(await press('back')).toEqual(['/menu', 0]);
  expect(await press('forward')).toEqual(['/checkout', 0]);
});
