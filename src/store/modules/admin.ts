/*
 * Defines the back office's share of the store. Actions that need the server run through `server`
 * and commit their results once it has answered; the others hand their payload straight to a
 * mutation. Mutations are the place where the state changes, and those for forms and order lists
 * are functions from the two helper modules. Signing in stores the token first and reads the
 * shop's details second, because that read is made with the token.
 */
import { markRaw } from 'vue';
import { v4 } from 'uuid';
import { deepClone } from '@/domain/values/values';
import type { AdminState } from '../contracts/admin';
import { defineModule } from '../core';
import { onDemand } from '../onDemand';
import { addBulkOrder, editOrderData, editProductSelection, emptyOrderForm } from './admin/orderForm';
import { changeLoadedOrder, decide, removeOrder, upsertOrder } from './admin/orderLists';

/**
 * The dynamic import keeps the request code out of the first load. `server('confirmOrder')` names
 * the export to run, so an export and its name here must change together.
 */
const server = onDemand(() => import('./admin/serverActions'));

/** The back office: who is signed in, which orders are loaded, what the forms and editors hold. */
export const admin = defineModule<AdminState>({
  // Each call builds new forms, lists and a new key, so two stores don't share them.
  state: () => ({
    persistedData: {
      jwtToken: null,
      dateFilter: 'week',
      orderForm: emptyOrderForm(),
      orderFormKey: v4(),
      orderFormBulk: [],
      mayBulkBeMade: false,
      products: { selectedProductId: null },
      catalogs: { selectedCatalogId: null, tempCatalog: null },
      azureADLoginState: '',
    },
    redirectUrl: null,
    adminDetails: null,
    loadedOrders: markRaw([]),
    pendingOrders: markRaw([]),
    selectDepartmentId: null,
    catalogEditingState: false,
    productEditingState: false,
    indexOfEditingOrderFromBulk: 0,
  }),
  getters: {
    jwtToken: ({ persistedData }) => persistedData.jwtToken,
    dateFilter: ({ persistedData }) => persistedData.dateFilter,
    orderForm: ({ persistedData }) => persistedData.orderForm,
    orderFormBulk: ({ persistedData }) => persistedData.orderFormBulk,
    // Undefined when no entry stands at the index, as with an empty list and the initial index 0.
    editingOrderFormBulk: (state) => state.persistedData.orderFormBulk[state.indexOfEditingOrderFromBulk],
    selectedProductId: ({ persistedData }) => persistedData.products.selectedProductId,
    selectedCatalogId: ({ persistedData }) => persistedData.catalogs.selectedCatalogId,
    tempCatalog: ({ persistedData }) => persistedData.catalogs.tempCatalog,
    azureADLoginState: ({ persistedData }) => persistedData.azureADLoginState,
    redirectUrl: (state) => state.redirectUrl,
    adminDetails: (state) => state.adminDetails,
    // The same object as `adminDetails` under a second name.
    shopDetails: (state) => state.adminDetails,
    loadedOrders: (state) => state.loadedOrders,
    pendingOrders: (state) => state.pendingOrders,
    selectDepartmentId: (state) => state.selectDepartmentId,
    catalogEditingState: (state) => state.catalogEditingState,
    productEditingState: (state) => state.productEditingState,
  },
  mutations: {
    ADMIN_SET_JWT_TOKEN: ({ persistedData }, token) => void (persistedData.jwtToken = token),
    ADMIN_SET_ADMIN_DETAILS: (state, details) => void (state.adminDetails = details),
    // Clears token and details together, whereas committing null through ADMIN_SET_JWT_TOKEN
    // touches the token alone.
    ADMIN_REMOVE_JWT_TOKEN: (state) => void (state.persistedData.jwtToken = state.adminDetails = null),
    // Each commit draws a new random value, so one handed out before no longer equals it.
    ADMIN_REFRESH_AD_LOGIN_STATE: ({ persistedData }) => void (persistedData.azureADLoginState = v4()),
    ADMIN_SET_REDIRECT_URL: (state, url) => void (state.redirectUrl = url),

    ADMIN_ORDER_SET_DATE_FILTER: ({ persistedData }, filter) => void (persistedData.dateFilter = filter),
    ADMIN_SELECT_DEPARTMENT: (state, id) => void (state.selectDepartmentId = id),
    // Vue doesn't track what is inside a raw array. Screens follow the replacement of the list, so
    // pushing to it or changing a record in place would go unnoticed.
    ADMIN_ORDER_SET_ORDERS: (state, orders) => void (state.loadedOrders = markRaw(orders)),
    ADMIN_ORDER_TOTAL_PENDING_ORDERS: (state, orders) => void (state.pendingOrders = markRaw(orders)),
    ADMIN_ORDER_CONFIRM: (state, extId) => decide(state, extId, 'confirmed'),
    ADMIN_ORDER_REJECT: (state, extId) => decide(state, extId, 'rejected'),
    ADMIN_ORDER_REMOVE: removeOrder,
    ADMIN_ORDER_UPDATE: removeOrder,
    ADMIN_UPSERT_ORDER: upsertOrder,
    // `orderId` is compared with the `extId` of the loaded orders; an id that isn't among them
    // changes no record.
    ADMIN_UPDATE_NEW_ORDER_FLAG: (state, { orderId, flag }) =>
      changeLoadedOrder(state, orderId, { newOrderMessageFlag: flag }),

    ADMIN_ORDER_FORM_EDIT_PRODUCT_SELECTION: editProductSelection,
    ADMIN_ORDER_FORM_EDIT_ORDER_DATA: editOrderData,
    // Form and key must change together. The key goes out with the order as its idempotency key:
    // tries with one form share it, and the next form must not.
    ADMIN_ORDER_FORM_RESET_ORDER_DATA({ persistedData }) {
      persistedData.orderForm = emptyOrderForm();
      persistedData.orderFormKey = v4();
    },
    ADMIN_ORDER_BULK_FORM_NEW_ORDER_ADD: addBulkOrder,
    // Stores the position only. Edits of product selections with `allowBulkOrderAdd` and additions
    // in edit mode then go to the entry at this index.
    ADMIN_ORDER_BULK_FORM_EDIT_ORDER_DATA: (state, index) => void (state.indexOfEditingOrderFromBulk = index),
    ADMIN_ORDER_BULK_FORM_RESET_ORDER_DATA: ({ persistedData }) =>
      void Object.assign(persistedData, { orderFormBulk: [], mayBulkBeMade: false }),
    // Set to true just before the bulk is sent and to false on a definite refusal. It stays true
    // while the outcome is unknown.
    ADMIN_ORDER_BULK_FORM_MAY_BE_MADE: ({ persistedData }, mayBe) => void (persistedData.mayBulkBeMade = mayBe),
    ADMIN_ORDER_BULK_FORM_REMOVE_ORDER_DATA: ({ persistedData }, index) =>
      void persistedData.orderFormBulk.splice(index, 1),
    // The copy goes in at the index and moves the original one place down: duplicating 1 in [x, y]
    // gives [x, copy of y, y]. An index without an entry does nothing.
    ADMIN_ORDER_BULK_FORM_DUPLICATE_ORDER_DATA({ persistedData: { orderFormBulk } }, index) {
      const entry = orderFormBulk[index];
      // A deep copy, because entries are edited in place and a shared object would change in both.
      if (entry) orderFormBulk.splice(index, 0, deepClone(entry));
    },

    ADMIN_SET_SELECTED_PRODUCT: ({ persistedData }, { productId }) =>
      void (persistedData.products.selectedProductId = productId),
    ADMIN_SET_SELECTED_CATALOG: ({ persistedData }, { catalogId }) =>
      void (persistedData.catalogs.selectedCatalogId = catalogId),
    // Null passes through and clears the draft; a catalog is marked raw, so Vue doesn't make its
    // whole tree reactive.
    ADMIN_SET_TEMP_CATALOG: ({ persistedData }, { catalog }) =>
      void (persistedData.catalogs.tempCatalog = catalog && markRaw(catalog)),
    ADMIN_SET_CATALOG_EDITING_STATE: (state, { newStateValue }) => void (state.catalogEditingState = newStateValue),
    ADMIN_SET_PRODUCT_EDITING_STATE: (state, { newStateValue }) => void (state.productEditingState = newStateValue),
  },
  actions: {
    adminLogin: server('adminLogin'),
    adminADLogin: server('adminADLogin'),
    /** Every page of the back office asks for it before it opens. */
    async cacheAdminDetails(context, { force = false } = {}) {
      // Its pages need the catalog whatever the shop pages of the same visit have left out.
      if (!context.rootState.main.recomputeProductCatalog) context.commit('RECOMPUTE_PRODUCT_CATALOG_CACHE', true);
      // Details already held save the request, unless `force` asks for a new read after a sign-in.
      // `readAdminDetails` is no action of the store, so it is called directly with the context.
      if (!context.state.adminDetails || force) await server('readAdminDetails')(context);
    },
    confirmOrder: server('confirmOrder'),
    rejectOrder: server('rejectOrder'),
    deleteOrder: server('deleteOrder'),
    upsertOrder: ({ commit }, { order }) => commit('ADMIN_UPSERT_ORDER', order),
    // Action and mutation share a name but not a registry: `commit` reaches the mutation, so this
    // doesn't call itself.
    ADMIN_SELECT_DEPARTMENT: ({ commit }, id) => commit('ADMIN_SELECT_DEPARTMENT', id),
    sendOrderMessageToCustomer: server('sendOrderMessageToCustomer'),
    setOrderMessageAsRead: server('setOrderMessageAsRead'),

    orderFormEditProductSelection: ({ commit }, edit) => commit('ADMIN_ORDER_FORM_EDIT_PRODUCT_SELECTION', edit),
    orderFormEditData: ({ commit }, edit) => commit('ADMIN_ORDER_FORM_EDIT_ORDER_DATA', edit),
    orderFormResetData: ({ commit }) => commit('ADMIN_ORDER_FORM_RESET_ORDER_DATA'),
    orderFormSubmitOrder: server('orderFormSubmitOrder'),
    ADMIN_ORDER_BULK_FORM_NEW_ORDER_ADD: ({ commit }, entry) => commit('ADMIN_ORDER_BULK_FORM_NEW_ORDER_ADD', entry),
    ADMIN_ORDER_BULK_FORM_RESET_ORDER_DATA: ({ commit }) => commit('ADMIN_ORDER_BULK_FORM_RESET_ORDER_DATA'),
    ADMIN_ORDER_BULK_FORM_EDIT_ORDER_DATA: ({ commit }, index) =>
      commit('ADMIN_ORDER_BULK_FORM_EDIT_ORDER_DATA', index),
    removeOrderFromBulk: ({ commit }, index) => commit('ADMIN_ORDER_BULK_FORM_REMOVE_ORDER_DATA', index),
    duplicateOrderFormBulk: ({ commit }, index) => commit('ADMIN_ORDER_BULK_FORM_DUPLICATE_ORDER_DATA', index),
    sendBulkOrders: server('sendBulkOrders'),

    setSelectedProduct: ({ commit }, payload) => commit('ADMIN_SET_SELECTED_PRODUCT', payload),
    setSelectedCatalog: ({ commit }, payload) => commit('ADMIN_SET_SELECTED_CATALOG', payload),
    setTempCatalog: ({ commit }, payload) => commit('ADMIN_SET_TEMP_CATALOG', payload),
    setCatalogEditingState: ({ commit }, payload) => commit('ADMIN_SET_CATALOG_EDITING_STATE', payload),
    // Takes the bare value and wraps it, unlike `setCatalogEditingState`, whose payload must
    // already be `{ newStateValue }`.
    setProductEditingState: ({ commit }, newStateValue) => commit('ADMIN_SET_PRODUCT_EDITING_STATE', { newStateValue }),
  },
});
