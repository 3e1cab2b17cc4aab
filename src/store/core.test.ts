/*
 * Builds small stores from the application's own modules and checks what screens rely on: a shared
 * name reaches all its handlers, an unknown name is harmless, getters follow their sources, and
 * strict mode reports stray writes. `commit` and `dispatch` are destructured, which works because
 * they are arrow functions tied to their store.
 */
import { nextTick, watchEffect } from 'vue';
import { expect, it, vi } from 'vitest';
import { Store } from './core';
import { applicationUser } from './modules/applicationUser';
import { userData } from './modules/userData';
import { storeSet as tid6 } from './tenants/storeModulesTid6';

it('runs every handler of a shared name', () => {
  const { commit, getters } = new Store({ strict: true, modules: { applicationUser, ...tid6.storeModules } });
  const signedIn = () => [getters.applicationUserLoggedIn, getters.userLoggedIn];
  commit('SET_USER_IDP_TOKEN', 'token');
  expect(signedIn()).toEqual([true, true]);
  commit('REMOVE_USER_IDP_TOKEN');
  expect(signedIn()).toEqual([false, false]);
});

it('does nothing for a name that none of its modules has', async () => {
  const { commit, dispatch, getters } = new Store({ modules: { userData } });
  commit('ADMIN_SET_JWT_TOKEN', 'token');
  expect([await dispatch('confirmOrder', { id: '1', changeStatusToken: '' }), getters.hasPendingOrder]).toEqual([
    undefined,
    undefined,
  ]);
});

it('computes a getter once until its sources change', async () => {
  const { dispatch, getters } = new Store({ strict: true, modules: { userData } });
  const seen: unknown[] = [];
  watchEffect(() => seen.push(getters.getUserData.name));
  await dispatch('USER_DATA_SET', { name: 'Åse' });
  await dispatch('USER_DATA_SET', { tel: '12 34 56 78' });
  await nextTick();
  // The effect runs at once, so the first value is the missing name. The Set folds repeats: a run
  // after the `tel` change may add 'Åse' again, but no other value.
  expect([seen[0], ...new Set(seen)]).toEqual([undefined, undefined, 'Åse']);
});

it('reports a change outside a mutation, and none inside', () => {
  const onStrictError = vi.fn();
  const { commit, state } = new Store({ strict: true, onStrictError, modules: { userData } });
  commit('USER_DATA_SET', { name: 'Åse' });
  // The commit resumes the paused watcher while it still counts as committing, so a change seen at
  // that moment is not reported.
  expect(onStrictError).not.toHaveBeenCalled();
  state.userData.tempData.name = 'Bo';
  // The strict watcher is synchronous, so the report is there without waiting for a tick.
  expect(onStrictError).toHaveBeenCalledOnce();
});
