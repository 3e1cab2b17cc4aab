import type { TenantConfig } from '@/config/tenants/tenantConfig';
import { createNewError, errorFactory } from '@/domain/errors/appError';
import { isPossibleAtOnce } from '@/domain/pickup/orderTaking';
import type { PickupQuestion } from '@/domain/pickup/pickupArguments';
import type { AssortmentRule } from '@/domain/records/catalog';
import type { Order } from '@/domain/records/order';
import type { PickupDateTimeRule } from '@/domain/records/rules';
import type { Shop } from '@/domain/records/shop';
import { productsAndQuantities } from '@/domain/selections/orderProducts';
import { listSwitchedOff } from '@/domain/selections/switchedOff';
import { appClock } from '@/domain/time/appClock';
import { createTimeBoxImpl, type TimeBoxAlternative } from '@/domain/time/timeBox';
import { validateInputs } from '@/domain/validation/validateInputs';
import { deepClone } from '@/domain/values/values';
import { isSameDish } from './agreedTerms';
import { ProductSelection } from './productSelection';
import { lacksPartner } from './soldInPairs';
import type { CompleteOrderMgr } from './orderMgr';
import { tenantOrderValidators } from './tenantOrderValidators';

/** The fields of an order that are tested; a new order has no others yet. */
export type OrderToValidate = Pick<Order, 'tenantId' | 'pickupDate' | 'pickupTime' | 'productSelections'> &
  Partial<
    Pick<Order, 'shopId' | 'pickupTimeZone' | 'customerDetails' | 'paymentStatus' | 'orderOptions' | 'redeemedVouchers'>
  > & { channel?: string };

/** What decides about the pickup beside shop, basket and rules. */
export interface PickupTerms {
  featureToggles?: PickupQuestion['featureToggles'];
  /** From the order to the food, where customers may want it as soon as possible. */
  asapWaitingTime?: { minutes: number };
}

export interface ValidationInput extends PickupTerms {
  order: OrderToValidate;
  tenantData: TenantConfig;
  shopData: Pick<Shop, 'id'> & Partial<Shop>;
  pickupDateTimeRules: PickupDateTimeRule[];
  assortmentRules: AssortmentRule[];
  isEditMode?: boolean;
  /** What an order had before staff changed it. That may have been sold out or taken off the menu since. */
  before?: OrderToValidate['productSelections'] | undefined;
  isAdmin?: boolean;
  logger?: {
    logEvent(message: string, name: string, category: string, domain: string, data: unknown): unknown;
  } | null;
}

/** What an order always has, whoever sends it. */
export const validateBasicData = (
  order: OrderToValidate,
  isAdmin: boolean,
  timeboxAltImpl?: Partial<TimeBoxAlternative>,
): void => {
  const { tenantId, shopId, pickupDate, pickupTime, pickupTimeZone, productSelections } = order;
  if (!shopId && !isAdmin) throw errorFactory.OrderShopUndefinedError();
  if (!pickupDate) throw errorFactory.OrderPickupDateUndefinedError();
  if (!pickupTime) throw errorFactory.OrderPickupTimeUndefinedError();
  const { box } = createTimeBoxImpl({ tenantId }, timeboxAltImpl);
  if (!box.fromDateTimeString(pickupDate, pickupTime, pickupTimeZone).valid().exec()) {
    throw errorFactory.OrderPickupTimeInvalidError();
  }
  if (!productSelections?.length) throw errorFactory.OrderEmptyError();
};

/** Raises the first thing that is wrong with an order. */
export const validateOrder = (
  manager: CompleteOrderMgr,
  input: ValidationInput,
  timeboxAltImpl?: Partial<TimeBoxAlternative>,
): void => {
  const { order, tenantData, isEditMode = false, isAdmin = false, before = [] } = input;
  manager.validateOrderBasicDataOrFail({ order, isAdmin });
  const known = new Set(before.map((selection) => JSON.stringify(selection)));
  const chosen = order.productSelections.filter((selection) => !known.has(JSON.stringify(selection)));
  // Of a dish that was ordered there may be more or less, whatever it is sold as by now.
  const added = chosen.filter((selection) => !before.some((one) => isSameDish(one, selection)));
  checkProducts(manager, added, isAdmin);
  if (!order.customerDetails) throw errorFactory.OrderCustomerDetailsUndefinedError();
  // A change pays for nothing: the shop may have other rules by now.
  if (!isEditMode) checkPayment(input);
  checkTwoForOne(manager, input, chosen);
  checkEmployeeNumber(order.customerDetails);
  if (!isEditMode && !isAdmin) checkOffer(manager, input, timeboxAltImpl);
  const checks = tenantOrderValidators({ order, isAdmin, timeboxAltImpl })[`tid${tenantData.tenantId}`];
  checks.forEach((check) => check());
};

type Selections = OrderToValidate['productSelections'];

const checkProducts = (manager: CompleteOrderMgr, productSelections: Selections, isAdmin: boolean): void => {
  // Reservations run by the device's own clock, also while the application's is pinned.
  const now = appClock.realNowTimestamp();
  if (productSelections.some(({ expiration }) => expiration?.expirationTime && expiration.expirationTime < now)) {
    throw createNewError('ProductSelectionExpiredError');
  }
  const catalog = manager.getProductCatalog()!;
  const products = productSelections.map((selection) => catalog.getProduct(selection, { includeDisabled: true }));
  const switchedOff = isAdmin ? [] : listSwitchedOff(catalog, productSelections);
  if (switchedOff.length) throw errorFactory.ProductIsInactive(switchedOff.map(({ name }) => name).join(', '));
  if (products.some((product) => product.canBeInRootOfProductSelection !== true)) {
    throw errorFactory.ProductCannotBeRootProductSelection();
  }
};

const checkPayment = ({ order: { paymentStatus }, shopData }: ValidationInput): void => {
  const options = shopData.shopOptions?.paymentOptions;
  if (!options?.shopPaymentOptionBypass) return;
  if (paymentStatus === 'prepaid' && !options.prepaidOrdersEnabled) {
    throw errorFactory.PrepaidPaymentsDisabledForShop();
  }
  if (paymentStatus === 'postpaid' && !options.postpaidOrdersEnabled) {
    throw errorFactory.PostpaidPaymentsDisabledForShop();
  }
};

const checkTwoForOne = (
  manager: CompleteOrderMgr,
  { order: { productSelections, redeemedVouchers: vouchers }, before = [], isAdmin = false }: ValidationInput,
  chosen: Selections,
): void => {
  const productIds = new Set(manager.getProductIds({ productSelections: chosen, includeDisabled: isAdmin }));
  for (const productId of productIds) {
    const product = manager.getProductCatalog()!.getProduct(productId, isAdmin);
    // One that was ordered without a partner was sold without the offer.
    if (lacksPartner(product, productSelections, { vouchers }) && !lacksPartner(product, before, { vouchers }))
      throw errorFactory.TwoForOneOddProductNumberError().addData({ name: product.name });
  }
};

const checkEmployeeNumber = (details: NonNullable<OrderToValidate['customerDetails']>): void => {
  const { employeeDiscountNumber } = details;
  if (employeeDiscountNumber === '') delete details.employeeDiscountNumber;
  const broken = validateInputs({ employeeDiscountNumber }, { employeeDiscountNumber: ['employeeDiscountNumber'] });
  if (Object.keys(broken).length > 0) throw errorFactory.OrderEmployeeDiscountNumberInvalidError();
};

/** Customers get what the pages promise them: both ask the same question. */
const checkPickup = (
  manager: CompleteOrderMgr,
  { order, tenantData, shopData: shop, pickupDateTimeRules, featureToggles, asapWaitingTime }: ValidationInput,
  timeboxAltImpl?: Partial<TimeBoxAlternative>,
): void => {
  const { productSelections, pickupDate, pickupTime, pickupTimeZone } = order;
  const { box } = createTimeBoxImpl({ tenantId: tenantData.tenantId }, timeboxAltImpl);
  const dayOf = (date?: string) =>
    manager.getPickupDay({ date, shop, productSelections, tenantData, pickupDateTimeRules, featureToggles });
  const moment = box.fromDateTimeString(pickupDate, pickupTime, pickupTimeZone);
  // Food that is wanted at once is begun now: the shop may close, or the day end, before it is ready. The customer's
  // clock may be a little ahead.
  const isWantedAtOnce =
    asapWaitingTime &&
    moment.gte(box.now()).exec() &&
    moment.lte(box.now().add({ minutes: asapWaitingTime.minutes + 1 })).exec();
  const now = box.now().convertTimezones(pickupTimeZone).exec();
  const attempt = { now, tenantData, isAtKiosk: order.channel === 'kiosk', isSent: true };
  if (isWantedAtOnce && isPossibleAtOnce(dayOf(), attempt)) return;

  const day = dayOf(pickupDate);
  if (!day.isOpen) throw errorFactory.OrderPickupDateInvalidError().addData('requested pickup date', pickupDate);
  if (!day.isPossibleAt(moment)) {
    throw errorFactory
      .OrderPickupTimeInvalidError()
      .addData('requested pickup date/time', `${pickupDate} ${pickupTime}`);
  }
};

/** What the shop offers at that time. */
const checkOffer = (
  manager: CompleteOrderMgr,
  input: ValidationInput,
  timeboxAltImpl?: Partial<TimeBoxAlternative>,
): void => {
  const { order, tenantData, shopData, assortmentRules, logger } = input;
  const { productSelections, orderOptions } = order;
  const { tenantId } = tenantData;
  const brokenRule = manager.assortmentRuleValidation({
    assortmentRules,
    // Nor can a menu be made of what the shop doesn't have.
    productSelections: productsAndQuantities(productSelections),
    shopId: shopData.id,
    tenantId,
  });
  if (brokenRule !== true) throw errorFactory.OrderAssortmentRuleBrokenError().addData({ brokenRule });

  checkPickup(manager, input, timeboxAltImpl);
  if (orderOptions?.mustBeHeated && shopData.offersHeatableFood !== true) {
    throw errorFactory.ProductCannotBeHeatedError();
  }
  // The test writes its warnings into the selection, so it gets a copy.
  const isInvalid = (selection: (typeof productSelections)[number]): boolean =>
    ProductSelection.validate(
      manager.getProductCatalog()!.getProduct(selection, { includeDisabled: true }),
      deepClone(selection),
    );
  if (productSelections.some(isInvalid)) {
    logger?.logEvent(
      'OrderInvalidProductSelection',
      'OrderValidation',
      'OrderValidation',
      'OrdersDomain',
      productSelections,
    );
    throw errorFactory.OrderInvalidProductSelection().addData('productSelection', productSelections);
  }
};
