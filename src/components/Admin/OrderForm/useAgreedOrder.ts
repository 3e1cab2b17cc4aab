import { computed, ref, watch } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import { toOere } from '@/domain/money/amounts';
import { formatPrice } from '@/domain/money/formatPrice';
import type { OrderSendResult } from '@/domain/records/order';
import { expiredIn } from '@/domain/selections/expiry';
import { lacksForStaff } from '@/domain/selections/lacksForStaff';
import { listSwitchedOff } from '@/domain/selections/switchedOff';
import { delay } from '@/domain/values/values';
import { danishOr, i18n } from '@/services/i18n';
import type { NamesIn } from '@/services/i18n';
import { isUncertain } from '@/services/isUncertain';
import { priceRuleService } from '@/services/priceRuleService';
import { useStore } from '@/store/core';
import { SaveProblem } from '../kit/form/useDraft';
import { useNotice } from '../kit/messages/useNotice';
import { nameIn, receiptOf } from './orderReceipt';
import type { OrderReceipt } from './orderReceipt';
import { useShopMenu } from './useShopMenu';

export interface AgreedOrder {
  /** What the order costs in the shop as the page knows it. */
  receipt: ComputedRef<OrderReceipt>;
  /** An answer has been lost: the shop may have the order already. */
  mayBeMade: Ref<boolean>;
  /** Makes the order. Fails where staff have something to tell the customer first; who makes it again has done so. */
  make: () => Promise<OrderSendResult>;
}

/** Staff tell the customer what the page says, and colleagues change dishes and prices meanwhile. */
export function useAgreedOrder(shopId?: string): AgreedOrder {
  const { commit, dispatch, getters } = useStore();
  const notice = useNotice();
  const menuOf = useShopMenu();
  const text = (name: NamesIn<'admin.orderForm.orderFormMain'>, values?: Record<string, string>) =>
    i18n.t(`admin.orderForm.orderFormMain.${name}`, values);
  /** What the dishes of the order were called when they were still on the menu. */
  const names = new Map<string, string>();
  const nameOfGone = (productId: string) => names.get(productId) ?? i18n.t('admin.orderForm.orderFormProducts.gone');
  const receipt = computed(() => receiptOf(menuOf(shopId), getters.orderForm, nameOfGone));

  function look() {
    const { catalog } = menuOf(shopId);
    const { productSelections } = getters.orderForm;
    for (const selection of productSelections) {
      names.set(selection.productId, nameIn(catalog, selection) ?? nameOfGone(selection.productId));
    }
    const { gone, totalPrice } = receipt.value;
    return {
      totalPrice,
      lost: [...gone, ...expiredIn(productSelections)],
      switchedOff: listSwitchedOff(catalog, productSelections),
    };
  }
  /** As it was when staff last changed the order: that is what they have told. */
  let told: ReturnType<typeof look> | undefined;
  watch(
    () => {
      const { mustBeHeated, productSelections, vouchersRedeemed } = getters.orderForm;
      return JSON.stringify([mustBeHeated, productSelections, vouchersRedeemed]);
    },
    () => (told = look()),
  );

  async function readMenu(): Promise<void> {
    const [rules] = await Promise.all([priceRuleService.findAll(), dispatch('refreshProductCatalog')]);
    commit('SET_PRICE_RULES', rules.data);
  }
  // Without an answer the page goes on with what it has: the menu is read again before the order is made.
  void readMenu().then(
    () => (told ??= look()),
    () => undefined,
  );

  /** What the customer doesn't know yet. */
  function newsSince(before: ReturnType<typeof look>, now: ReturnType<typeof look>): string {
    const lost = now.lost.map(({ productId }) => nameOfGone(productId));
    const known = before.switchedOff.map(({ id }) => id);
    const switchedOff = now.switchedOff.filter(({ id }) => !known.includes(id)).map(({ name }) => name);
    const isDearer = toOere(now.totalPrice) > toOere(before.totalPrice);
    const news = [
      lost.length && text('lost', { names: lost.join(', ') }),
      switchedOff.length && text('switchedOff', { names: switchedOff.join(', ') }),
      isDearer && text('dearer', { before: formatPrice(before.totalPrice), now: formatPrice(now.totalPrice) }),
      !lost.length && (switchedOff.length || isDearer) && text('tellCustomer'),
    ];
    return news.filter(Boolean).join(' ');
  }

  /** The order stands, at another price than was told. */
  function tellPrice(before: number, now: number): void {
    const friendlyMessage = text('otherPrice', { before: formatPrice(before), now: formatPrice(now) });
    // Nobody minds paying less; what is more must not go by unread.
    if (now > before) commit('ADD_GLOBAL_ERROR', { friendlyMessage });
    else void notice.show(friendlyMessage, 'pending');
  }

  /** The kitchen couldn't make it. */
  function refuseIncomplete(): void {
    const { productMap } = menuOf(shopId).catalog.mapperWithDisabled;
    const lacks = getters.orderForm.productSelections.flatMap((selection) => {
      const product = productMap[selection.productId];
      const choices = product ? lacksForStaff(product, selection) : [];
      return choices.map(({ name, sentence }) => `${product!.name}, ${danishOr(`${name}: ${sentence}`, name)}`);
    });
    // The text ends with a full stop of its own.
    if (lacks.length) throw new SaveProblem(text('lacks', { choices: lacks.join('; ').replace(/[.!]$/, '') }));
  }

  const mayBeMade = ref(false);
  async function make(): Promise<OrderSendResult> {
    const before = told ?? look();
    await Promise.race([readMenu(), delay(20_000, new Error('No answer'), { fails: true })]);
    const news = newsSince(before, (told = look()));
    if (news) throw new SaveProblem(news);
    refuseIncomplete();
    const order = await dispatch('orderFormSubmitOrder').catch((failure: unknown) => {
      mayBeMade.value ||= isUncertain(failure);
      throw isUncertain(failure) ? new SaveProblem(text('noAnswer')) : failure;
    });
    const { totalAmountCents = toOere(before.totalPrice) } = order;
    if (totalAmountCents !== toOere(before.totalPrice)) tellPrice(before.totalPrice, totalAmountCents / 100);
    return order;
  }
  return { receipt, mayBeMade, make };
}
