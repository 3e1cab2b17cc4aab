import { computed, ref, watch } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import { DeliveryMethod, getDeliveryMethodKey } from '@/domain/delivery/deliveryMethod';
import type { DeliveryMethodKey } from '@/domain/records/shop';
import { isOfferedFor } from '@/domain/tiles/tileItems';
import { danishOr, i18n } from '@/services/i18n';
import { useStore } from '@/store/core';
import { shouldEmptyCartOnDeliveryChoiceChange } from './emptiesBasket';

export interface DeliveryChoice {
  /** In the order in which they are offered. */
  methods: ComputedRef<readonly DeliveryMethodKey[]>;
  /** The basket follows it at once; it keeps its choice when this one is taken back. */
  choice: Ref<DeliveryMethodKey | undefined>;
  /** Empties the basket, or takes out of it what is not sold that way. */
  applyChoice: () => Promise<void>;
}

export interface DeliveryChoiceOptions {
  /** What the basket remembers: the method's number, as most brands do, or its place in the shop's list. */
  keeps?: 'method' | 'place';
  /** What is chosen at first: the earlier choice, that or the first method, or nothing. */
  preselects?: 'earlier' | 'first' | 'nothing';
  /** `applyChoice` may empty the basket: until then it keeps the choice that it was filled for. */
  empties?: boolean;
  /** Those that can be chosen here, if not all of the chosen shop. */
  offered?: () => readonly DeliveryMethodKey[];
}

/** How the food is had, chosen before the menu. */
export function useDeliveryChoice({
  keeps = 'method',
  preselects = 'first',
  empties = false,
  offered,
}: DeliveryChoiceOptions = {}): DeliveryChoice {
  const { commit, dispatch, getters } = useStore();
  const methods = computed(() => offered?.() ?? getters.deliveryMethods);
  const isOffered = (key: DeliveryMethodKey | undefined): key is DeliveryMethodKey =>
    !!key && methods.value.includes(key);

  const stored = getters.tenantSpecificData['deliveryChoice'];
  const storedKey = keeps === 'method' ? getDeliveryMethodKey(stored) : methods.value[Number(stored ?? -1)];
  const earlier = isOffered(storedKey) ? storedKey : undefined;
  const choice = ref({ earlier, first: earlier ?? methods.value[0], nothing: undefined }[preselects]);

  // A page that begins with a choice has replaced one that this shop lacks.
  const left = preselects === 'nothing' ? storedKey : earlier;
  const emptiesBasket = (key: DeliveryMethodKey | undefined): boolean =>
    shouldEmptyCartOnDeliveryChoiceChange(key && DeliveryMethod[key], left && DeliveryMethod[left]);

  const keepChoice = (key: DeliveryMethodKey | undefined): void => {
    if (!isOffered(key) || (empties && getters.cartProducts.length && emptiesBasket(key))) return;
    const value = keeps === 'method' ? DeliveryMethod[key] : methods.value.indexOf(key);
    commit('SET_TENANT_SPECIFIC_DATA', { key: 'deliveryChoice', value });
  };
  watch(choice, keepChoice, { immediate: true, flush: 'sync' });

  const tell = (danish: string, english: string): void =>
    commit('ADD_GLOBAL_ERROR', { friendlyMessage: danishOr(danish, english) });
  /** The customer reads what has left the basket. */
  async function applyChoice(): Promise<void> {
    if (getters.cartProducts.length && emptiesBasket(choice.value)) {
      await dispatch('CART_EMPTY');
      tell(
        'Vi har én menu til restauranten og en anden til at tage med. Derfor er din kurv tømt.',
        'Eating in and taking away have menus of their own, so your basket has been emptied.',
      );
    }
    keepChoice(choice.value);
    if (choice.value) await removeUnoffered(choice.value);
  }
  /** Single dishes are sold for some ways alone. */
  async function removeUnoffered(key: DeliveryMethodKey): Promise<void> {
    const products = getters.cartProducts.map(({ productId }) =>
      getters.productCatalog!.getProduct(productId, { includeDisabled: true }),
    );
    const lost = new Set(products.filter((product) => !isOfferedFor(product, DeliveryMethod[key])));
    if (!lost.size) return;
    await dispatch(
      'REMOVE_FROM_CART',
      [...lost].map(({ id }) => id),
    );
    const names = [...lost].map(({ name }) => name).join(', ');
    const way = i18n.t(`common.deliveryMethods.${key}`);
    tell(
      `${names} fås ikke med “${way}” og er taget ud af din kurv.`,
      `${names} can’t be had with “${way}” and has left your basket.`,
    );
  }
  return { methods, choice, applyChoice };
}
