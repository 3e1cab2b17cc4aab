/*
 * Holds the search, the date range, the columns and the other choices of the order console.
 * Getters read single fields, and one mutation merges whatever fields have changed, so a new field
 * needs a start value and a getter but no mutation of its own.
 */
import { Formats, TimeBox } from '@/domain/time/timeBox';
import type { OrderControlPanelState } from '../contracts/backOffice';
import { defineModule } from '../core';

const day = (time: TimeBox): string => time.format(Formats.YYYY_MM_DD).exec();

/** What support staff have chosen in their console. */
export const orderControlPanel = defineModule<OrderControlPanelState>({
  // The dates are worked out when the state is made, not at each reading: the range starts one
  // year back and ends today.
  state: () => ({
    orderControlPanel: {
      orderSearch: '',
      startDate: day(TimeBox.realNow().subtract({ years: 1 })),
      endDate: day(TimeBox.realNow()),
      refundPassword: '',
      visibleColumns: ['orderNumber', 'tenantId', 'shopName'],
      openedSection: { conditionsSection: true, orderNumberSection: false },
      tenantSelected: 0,
      paymentFilterSelected: 'all',
    },
  }),
  getters: {
    orderControlPanelSearch: (state) => state.orderControlPanel.orderSearch,
    orderControlPanelStartDate: (state) => state.orderControlPanel.startDate,
    orderControlPanelEndDate: (state) => state.orderControlPanel.endDate,
    orderControlPanelRefundPassword: (state) => state.orderControlPanel.refundPassword,
    orderControlPanelVisibleColumns: (state) => state.orderControlPanel.visibleColumns ?? [],
    orderControlPanelOpenedSection: (state) => state.orderControlPanel.openedSection,
    orderControlPanelTenantSelected: (state) => state.orderControlPanel.tenantSelected,
    orderControlPanelPaymentFilterSelected: (state) => state.orderControlPanel.paymentFilterSelected,
  },
  mutations: {
    // The merge is shallow: a changed openedSection replaces the whole object, so it must carry
    // the flags of both sections.
    UPDATE_ORDER_CONTROL_PANEL_DATA: (state, changes) => void Object.assign(state.orderControlPanel, changes),
  },
});
