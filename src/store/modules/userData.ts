/*
 * Holds up to three records of contact data and decides which one is read and written. An order
 * being edited comes first, then the remembered record or the temporary one, depending on
 * isPersisted. Reading and setting both ask the same function, so they can't land on different
 * records.
 */
import type { UserContactData } from '@/domain/records/person';
import type { UserDataState } from '../contracts/customer';
import { defineModule } from '../core';

/** The record that is in use: what is typed goes where it is read. */
function recordInUse({ editModeData, isPersisted }: UserDataState): 'editModeData' | 'persistedData' | 'tempData' {
  // The record itself decides, not userEditMode: even an empty object counts as editing.
  if (editModeData !== null) return 'editModeData';
  return isPersisted ? 'persistedData' : 'tempData';
}

/** The contact data of the checkout. */
export const userData = defineModule<UserDataState>({
  state: () => ({ isPersisted: false, persistedData: {}, tempData: {}, editModeData: null, userEditMode: false }),
  getters: {
    getUserData: (state) => state[recordInUse(state)] as UserContactData,
    // False while an order is edited, even if the customer has chosen to be remembered.
    getUserDataIsPersisted: (state) => recordInUse(state) === 'persistedData',
  },
  mutations: {
    USER_DATA_SET(state, fields) {
      const record = recordInUse(state);
      state[record] = { ...state[record], ...fields };
    },
    // Empties the records but leaves isPersisted and userEditMode as they are.
    REMOVE_USER_DATA(state) {
      state.editModeData = null;
      state.persistedData = {};
      state.tempData = {};
    },
    USER_DATA_PERSIST_TOGGLE(state, remember) {
      // The data moves to the other record and leaves an empty one behind, so it is never in both.
      state.isPersisted = remember;
      // The kiosk relies on a second "remember" emptying the record: its next customer is another person.
      if (remember) [state.persistedData, state.tempData] = [state.tempData, {}];
      else [state.tempData, state.persistedData] = [state.persistedData, {}];
    },
    ENABLE_USER_EDIT_MODE(state, customer) {
      // Enabling again adds to what is being edited; spreading null the first time adds nothing.
      state.editModeData = { ...state.editModeData, ...customer };
      state.userEditMode = true;
    },
    // Edits are dropped, and the customer's own record, untouched meanwhile, is in use again.
    DISABLE_USER_EDIT_MODE(state) {
      state.editModeData = null;
      state.userEditMode = false;
    },
  },
  actions: {
    USER_DATA_SET: ({ commit }, fields) => commit('USER_DATA_SET', fields),
    REMOVE_USER_DATA: ({ commit }) => commit('REMOVE_USER_DATA'),
    USER_DATA_PERSIST_TOGGLE: ({ commit }, remember) => commit('USER_DATA_PERSIST_TOGGLE', remember),
  },
});
