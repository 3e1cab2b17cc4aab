import { computed, nextTick, onMounted, readonly, ref, shallowRef, watch } from 'vue';
import type { Component, ComputedRef, Ref, ShallowRef } from 'vue';
import { currentRoute, isOn } from '@/platform/navigation';
import { untilThere } from '@/services/untilThere';
import { useStore } from '@/store/core';

type SubFlow = 'SHOW_SUBSCRIPTION_SUB_FLOW' | 'SHOW_FEEDBACK_SUB_FLOW' | 'SHOW_USER_DATA_SUB_FLOW';
const subFlows: SubFlow[] = ['SHOW_SUBSCRIPTION_SUB_FLOW', 'SHOW_FEEDBACK_SUB_FLOW', 'SHOW_USER_DATA_SUB_FLOW'];

export interface SideMenu {
  hasMenu: ComputedRef<boolean>;
  menu: Readonly<ShallowRef<Component | undefined>>;
  isOpen: Readonly<Ref<boolean>>;
  /** Shows the menu's list, or what is asked for in its place. */
  open: (subFlow?: SubFlow) => Promise<void>;
  /** Closes it for good. */
  close: () => void;
  /** Closes it while the customer goes to another page. */
  hide: () => void;
}

/** The customer's side menu. Other pages open it, too: for feedback, and after a new card was given. */
export function useSideMenu(): SideMenu {
  const { commit, getters } = useStore();
  const menu = shallowRef<Component>();
  const isOpen = ref(false);
  const hasMenu = computed(() => Boolean(getters.featureToggles['enableNavigationBar']));

  async function open(subFlow?: SubFlow): Promise<void> {
    menu.value ??= (await untilThere(() => import('./Profile/MenuBar-gt3.vue'))).default;
    isOpen.value = true;
    if (!subFlow) return;
    // The menu begins with its list.
    await nextTick();
    commit(subFlow, true);
  }
  const hide = () => void (isOpen.value = false);
  function close(): void {
    hide();
    for (const subFlow of subFlows) commit(subFlow, false);
  }

  onMounted(() => {
    const { authorization, paymentid } = currentRoute().query;
    const isCardReturn = isOn('Home', 'PendingOrder') && authorization && paymentid;
    if (isCardReturn) void open('SHOW_SUBSCRIPTION_SUB_FLOW');
  });
  watch(
    () => getters.feedbackInitiator,
    (initiator) => {
      if (!initiator) return;
      // The same page may ask again.
      commit('SET_FEEDBACK_INITIATOR', null);
      void open('SHOW_FEEDBACK_SUB_FLOW');
    },
  );
  return { hasMenu, menu, isOpen: readonly(isOpen), open, close, hide };
}
