/** From a basket that was sent to an order that the shop sees: checked, priced, paid once. */
import { randomUUID } from 'node:crypto';
import type { TenantId } from '@/config/tenants/tenantIds';
import { AppError } from '@/domain/errors/appError';
import type { OrderPayload } from '@/domain/records/order';
import type { Caller } from '../caller';
import type { Context } from '../context';
import type { StoredOrder } from '../data';
import { dayOf, homeZone } from '../days';
import { Refusal, friendlyRefusal } from '../refusal';
import type { StoredShop } from '../seed/collections';
import { isCapacityReached } from './capacity';
import { createOrderDomain } from './domain';
import type { Priceable } from './domain';
import { ordersBeingPaid } from './holds';
import type { Asker } from './holds';
import { forgetOrderedPrizes, keepPrizesAgain, sharesPrize, takesLostPrize } from './keptPrizes';
import { pickupTerms } from './pickupCheck';
import { giftsIn, punch, takesHeldGift } from './punchCards';
import { bringsFreeMeal, hasFreeMeal, orderTagsOf, setFreeMeal } from './tags';
import { paymentStatusOf } from './till';
import { checkVoucher, refuseUsedUp } from './vouchers';

export interface Sender extends Pick<Caller, 'browser' | 'customer'> {
  tenantId: TenantId;
  /** The signed-in shop, where staff send. */
  staff?: StoredShop;
  /** The order is made to try the shop with: on any day, by none of its rules. */
  isTrial?: boolean;
}

type OrderContent = Priceable & Pick<StoredOrder, 'shopId' | 'pickupDate' | 'pickupTime' | 'customerDetails'>;

/** What the order numbers of a tenant begin with. */
const letters: Record<TenantId, string> = { 1: 'BA', 2: 'MA', 3: 'LU', 5: 'KE', 6: 'BX', 100: 'VO' };

export function createOrders({ storage, settings }: Context) {
  const domain = createOrderDomain(storage);
  const ordersOf = (tenantId: number) => storage.records('orders', tenantId);
  const find = (tenantId: number, extId: string) =>
    ordersOf(tenantId)
      .all()
      .find((order) => order.extId === extId);

  /** A new order without content. Numbers run on within a tenant; what customers are called by is their end. */
  function start(tenantId: TenantId, createdAt = new Date().toISOString()) {
    const id =
      ordersOf(tenantId)
        .all()
        .reduce((last, order) => Math.max(last, order.id), 1000) + 1;
    return {
      id,
      extId: randomUUID(),
      tenantId,
      orderNumber: `${letters[tenantId]}${100_000 + id}`,
      status: 'pending' as const,
      aggregatePaymentStatus: 'notPaid' as const,
      changeStatusToken: randomUUID(),
      createdBy: 'customer',
      createdAt,
      pendingAt: null,
      confirmedAt: null,
      deletedAt: null,
      newOrderMessageFlag: false,
      orderHistoryData: [],
      orderCorrespondence: [],
    };
  }

  /** Refuses what the shop cannot deliver or the customer has no right to. */
  function check(
    payload: OrderPayload,
    content: OrderContent,
    shop: StoredShop,
    sender: Sender,
    old?: StoredOrder,
  ): void {
    const { staff, browser, customer, isTrial } = sender;
    const { tenantId } = shop;
    if (isTrial) {
      domain
        .of(tenantId, shop)
        .manager.validateOrderBasicDataOrFail({ order: { ...content, tenantId }, isAdmin: true });
      return;
    }
    const { isAdmin = false, isEditMode = false } = payload;
    const terms = pickupTerms({ storage, settings }, tenantId);
    domain.validate(
      tenantId,
      shop,
      { ...content, tenantId },
      { ...terms, isAdmin, isEditMode, before: isEditMode ? old?.productSelections : undefined },
    );
    if (staff) return;
    // Some have chosen it before it was switched off.
    if (!shop.shopIsActive) throw new Refusal(400, 'OrderPickupTimeInvalidError', 'The shop takes no orders any more');
    const { productSelections: selections } = content;
    const products = storage.records('products', tenantId);
    // Only of dishes that are counted in their groups: any other would cost nothing.
    if (selections.some((one) => one.quantity == null && !products.get(one.productId)?.options?.useProductsInGroup)) {
      const validationResult = { quantity: ["'quantity' is missing."] };
      throw new Refusal(400, 'InvalidDataError', 'A dish has no quantity', { data: { validationResult } });
    }
    for (const voucherId of content.redeemedVouchers ?? []) {
      checkVoucher(storage, tenantId, voucherId, { shopId: shop.id });
    }
    refuseTaken(content, shop, { order: old, browser, customer });
  }

  /** Refuses what others have got before: the last place of the day, a gift, a code. An order that has kept its place meanwhile came first. */
  function refuseTaken(
    content: Pick<OrderContent, 'pickupDate' | 'productSelections' | 'redeemedVouchers'>,
    shop: StoredShop,
    { order, browser, customer }: Asker,
    { hasKeptPlace } = { hasKeptPlace: false },
  ): void {
    const { tenantId } = shop;
    const { productSelections: selections } = content;
    const othersOf = (asker: Asker) => (hasKeptPlace ? [] : ordersBeingPaid(storage, tenantId, asker));
    const beingPaid = othersOf({ order, browser, customer, selections });
    for (const voucherId of content.redeemedVouchers ?? []) refuseUsedUp(storage, tenantId, voucherId, beingPaid);
    if (giftsIn(storage, tenantId, selections, customer?.id).unearned) {
      throw friendlyRefusal(
        400,
        'Din gave er allerede brugt. Fjern den fra kurven for at bestille.',
        'Your gift has been used already. Remove it from the basket to order.',
      );
    }
    // What was earned or won is the customer's on all their devices, and comes with one order.
    const elsewhere = othersOf({ order, browser });
    const ofCustomer = elsewhere.filter((one) => customer && one.customer?.id === customer.id);
    const isGift = takesHeldGift(storage, tenantId, selections, ofCustomer);
    const heldSelections = ofCustomer.map(({ productSelections }) => productSelections);
    if (isGift || sharesPrize(storage, tenantId, selections, heldSelections)) {
      throw friendlyRefusal(
        400,
        `Din ${isGift ? 'gave' : 'præmie'} er med i en anden ordre, som er ved at blive betalt. Fjern den fra kurven, eller prøv igen om fem minutter.`,
        `Your ${isGift ? 'gift' : 'prize'} is in another order that is being paid. Remove it from the basket, or try again in five minutes.`,
      );
    }
    if (takesLostPrize(storage, tenantId, selections, { customer: customer?.id, beingPaid: elsewhere })) {
      throw friendlyRefusal(
        400,
        'Præmien i kurven er allerede brugt, eller en anden har vundet den. Fjern den for at bestille.',
        'The prize in the basket has been used, or somebody else has won it. Remove it to order.',
      );
    }
    if (!hasKeptPlace && isCapacityReached(storage, domain, shop, content.pickupDate, { selections, beingPaid })) {
      throw new Refusal(400, 'OrderCapacityLimitReachedError', 'The shop takes no more orders for that day');
    }
  }

  /** Stores the order that a payload describes, in place of the content of `old`. Raises what is wrong with it. */
  function write(payload: OrderPayload, sender: Sender, old?: StoredOrder): StoredOrder {
    const { tenantId, staff } = sender;
    const { inPreparation, isEditMode } = payload;
    const shopId = payload.isAdmin && !isEditMode ? staff?.id : payload.shopId;
    const shop = storage.records('shops', tenantId).get(shopId ?? '');
    // A basket may ask for its price before a shop is chosen.
    if (!shop && (shopId || !inPreparation)) throw new Refusal(400, 'ShopUndefinedError', 'No shop was chosen');

    // Staff change what they send; all else stays as the customer has agreed to it.
    const agreed = isEditMode ? old : undefined;
    const content = {
      ...(agreed ?? termsOf(payload, sender, old)),
      shopId: shopId ?? '',
      pickupDate: day(payload.pickupDate),
      pickupTime: String(payload.pickupTime ?? '').replace(/^(\d):/, '0$1:'),
      pickupTimeZone: shop?.shopTimeZone ?? homeZone,
      productSelections: selectionsOf(payload),
      customerDetails: { ...agreed?.customerDetails, ...payload.customerDetails },
      orderOptions: payload.orderOptions ?? {},
      specialNotes: payload.specialNotes ?? '',
    };
    if (shop && !content.inPreparation) check(payload, content, shop, sender, old);

    const price = domain.price(tenantId, shop, content, agreed);
    const usedVouchers = content.redeemedVouchers?.filter((id) => {
      const redeemedVouchers = content.redeemedVouchers!.filter((other) => other !== id);
      const without = domain.price(tenantId, shop, { ...content, redeemedVouchers }, agreed);
      return without.totalAmountCents > price.totalAmountCents;
    });
    const order: StoredOrder = {
      ...(old ?? { ...start(tenantId), ...(staff && { createdBy: 'shop' }) }),
      ...content,
      ...price,
      // There may be nothing left that the shop heats. Staff know what they promise.
      ...(!staff &&
        price.warmDishes?.length === 0 && { orderOptions: { ...content.orderOptions, mustBeHeated: false } }),
      usedVouchers,
      updatedAt: new Date().toISOString(),
    };
    return ordersOf(tenantId).put<StoredOrder>({ ...order, aggregatePaymentStatus: paymentStatusOf(storage, order) });
  }

  /** On what terms a customer orders. */
  function termsOf(payload: OrderPayload, { tenantId, browser, customer }: Sender, old?: StoredOrder) {
    // The code comes with the first send only, and holds for what follows.
    const benefitCode = payload.devazuzezuOtp ?? old?.benefitCode;
    return {
      paymentStatus: payload.isPrepaid ? 'prepaid' : 'postpaid',
      userConsent: !!payload.userConsent,
      redeemedVouchers: payload.redeemedVouchers ?? null,
      orderTags: orderTagsOf(
        storage,
        tenantId,
        { ...payload, devazuzezuOtp: benefitCode },
        { customer, beingPaid: ordersBeingPaid(storage, tenantId, { order: old, browser }) },
      ),
      channel: payload.channel,
      inPreparation: !!payload.inPreparation,
      ...(benefitCode && { benefitCode }),
      ...(customer && { customer }),
      ...(browser && { browser }),
    };
  }

  /** From now on the shop sees it. */
  function accept(order: StoredOrder, { isPaid }: { isPaid: boolean }): StoredOrder {
    if (order.pendingAt) return order;
    const { tenantId } = order;
    const now = new Date().toISOString();
    return storage.together(() => {
      const { used: usedGifts } = giftsIn(storage, tenantId, order.productSelections, order.customer?.id);
      for (const { id } of usedGifts) storage.records('gifts', tenantId).remove(id);
      forgetOrderedPrizes(storage, order);
      if (bringsFreeMeal(order)) setFreeMeal(storage, order, { freeMeal: false });
      if (isPaid) {
        punch(storage, tenantId, order);
        storage.records('invoices', tenantId).create({ extId: randomUUID(), orderId: order.id }, 'number');
      }
      return ordersOf(tenantId).put({
        ...order,
        pendingAt: now,
        usedGifts,
        ...(isPaid && { paidAt: now, aggregatePaymentStatus: 'paid' }),
      });
    });
  }

  /** Whether an order that waits for its payment can still be made as it is. */
  function isStillFree(order: StoredOrder, terms: { hasKeptPlace: boolean }): boolean {
    const { tenantId, browser, usedVouchers = order.redeemedVouchers } = order;
    const shop = storage.records('shops', tenantId).get(order.shopId);
    if (!shop) return false;
    const beingPaid = terms.hasKeptPlace ? [] : ordersBeingPaid(storage, tenantId, { order, browser });
    if (bringsFreeMeal(order) && !hasFreeMeal(storage, order, beingPaid)) return false;
    try {
      // A code that took nothing off is nobody's loss.
      refuseTaken({ ...order, redeemedVouchers: usedVouchers }, shop, { ...order, order }, terms);
      return true;
    } catch (error) {
      if (error instanceof Refusal) return false;
      throw error;
    }
  }

  /** The shop doesn't make it: what the customer has used up for it is theirs again. */
  function giveBack(order: StoredOrder): void {
    for (const gift of order.usedGifts ?? []) storage.records('gifts', order.tenantId).put(gift);
    keepPrizesAgain(storage, order);
    if (bringsFreeMeal(order)) setFreeMeal(storage, order, { freeMeal: true });
  }

  return { domain, find, start, isStillFree, giveBack, write: translateFailures(write), accept };
}
export type Orders = ReturnType<typeof createOrders>;

/** A day, also where a date-time came. */
const day = (date: unknown): string => (/T/.test(String(date)) ? dayOf(new Date(String(date))) : String(date ?? ''));

function selectionsOf({ productSelections }: OrderPayload): OrderPayload['productSelections'] {
  const sound =
    Array.isArray(productSelections) && productSelections.every((one) => typeof one?.productId === 'string');
  if (!sound) throw new Refusal(400, 'InvalidDataError', 'productSelections must be a list of selections');
  return productSelections;
}

/** What the domain raises is the sender's mistake, and its code tells the client what to say. */
function translateFailures<Arguments extends unknown[], Result>(
  work: (...args: Arguments) => Result,
): (...args: Arguments) => Result {
  return (...args) => {
    try {
      return work(...args);
    } catch (error) {
      if (!(error instanceof AppError)) throw error;
      throw new Refusal(400, error.errorCode, error.message, { data: error.data, traceId: error.traceId });
    }
  };
}
