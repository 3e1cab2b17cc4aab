import type { Store } from '@/store/core';

/** An order that begins with its shop begins with an empty basket, at the top of the menu. */
export async function beginOrder({ commit, dispatch }: Store): Promise<void> {
  await dispatch('PURGE_CART');
  commit('SET_SELECTED_MENU_POSITION', 0);
}
