/*
 * Tests order validation from end to end, with a real manager over a small menu and the clock
 * fixed at noon in Copenhagen. `validate` fills in a sound order, so a case states only what
 * differs from it, and gives back either the error code or the order itself. Tables of refused and
 * accepted orders run through it, followed by the customer rules of another tenant. The last group
 * asks the same manager about products and departments without validating anything.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { tenantDataFactory } from '@/config/tenants';
import { catalog, choose, discount, from, group, product } from '@/domain/catalog/testCatalog';
import type { CustomerDetails } from '@/domain/records/order';
import type { ProductSelectionData } from '@/domain/records/selection';
import { OrderMgr } from './orderMgr';
import type { OrderToValidate, ValidationInput } from './orderValidation';

/** Noon in the shop, on a device of its zone. */
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: Date.UTC(2024, 2, 4, 11) }));
// Without this the fixed date would leak into later tests.
afterEach(() => void vi.useRealTimers());

/**
 * Each product stands for one rule: burger is two for one for everybody, pizza only with voucher
 * v1, soup needs a bread, roll can't be ordered by itself and old is switched off. Department 3 is
 * the only one that the catalog lists, which the department tests below rely on.
 */
const menu = catalog(
  [
    product('burger', 50, { departmentId: 1, discount: discount('twoForOne', NaN) }),
    product('pizza', 50, { departmentId: 1, discount: discount('twoForOne', NaN, {}, ['v1']) }),
    product('soup', 40, { departmentId: 2, groups: [group('bread', ['roll'], { minQuantity: 1 })] }),
    product('roll', 5, { departmentId: 3, canBeInRootOfProductSelection: false }),
    product('old', 5, { isActive: false }),
  ],
  { pickupTimeZone: 'Europe/Copenhagen', departments: [{ id: 3, name: 'Bakery' }] },
);
const manager = OrderMgr(menu);
/**
 * Sound as it stands: its one roll meets the group's minimum of 1.
 */
const soup = choose('soup', 1, { groups: [from('bread', 'roll')] });
const customer = { name: 'Ida', email: 'ida@example.com', telephone: '12 34 56 78' };

/**
 * The default pickup at 13:00 is an hour after the fixed clock. Fields in `order` replace whole
 * defaults, so `customerDetails` has to be given complete.
 */
const validate = (order: Partial<OrderToValidate>, input: Partial<ValidationInput> = {}, tenantId = 6) => {
  const tenantData = tenantDataFactory(tenantId).getTenantData();
  const complete: OrderToValidate = {
    tenantId,
    shopId: 'shop',
    pickupDate: '2024-03-04',
    pickupTime: '13:00',
    pickupTimeZone: 'Europe/Copenhagen',
    productSelections: [soup],
    customerDetails: { ...customer },
    ...order,
  };
  const shopData = { id: 'shop', shopTimeZone: 'Europe/Copenhagen', shopWorkingHours: null };
  try {
    manager.validateOrderOrFail({
      order: complete,
      tenantData,
      shopData,
      pickupDateTimeRules: [],
      assortmentRules: [],
      ...input,
    });
    // The very object that was validated, so that a test can see what validation changed in it.
    return complete;
  } catch (error) {
    // An error without a code is returned whole, so an unexpected failure shows up in the
    // comparison instead of passing for a refusal.
    return (error as { errorCode?: string }).errorCode ?? error;
  }
};

describe('an order', () => {
  const selling = (...productSelections: ProductSelectionData[]) => ({ productSelections });
  // The fixed `productSelectionId` lets selections with different quantities be recognised as the
  // same dish before and after a change.
  const again = (id: string, quantity: number) => choose(id, quantity, { productSelectionId: id });
  // One minute before the fixed clock, which stands at 11:00 UTC.
  const expired = { expiration: { expirationTime: Date.UTC(2024, 2, 4, 10, 59), expirationReason: 'x' } };
  // The two switches for prepaid and postpaid count only while the bypass is true; without it
  // `checkPayment` returns at once.
  const closedOptions = { shopPaymentOptionBypass: true, prepaidOrdersEnabled: false, postpaidOrdersEnabled: true };
  const shopData = { id: 'shop', shopWorkingHours: null, shopOptions: { paymentOptions: closedOptions } };

  // Validation stops at the first fault, so each row must be sound in everything tested earlier.
  // Burgers of 1 and 2 make 3, which leaves one without a partner. The rule against roll is broken
  // by the bread inside the soup. Tomorrow's date is refused for staff as well, and as they skip
  // `checkOffer`, that refusal comes from the tenant's own checks.
  it.each<[code: string, Partial<OrderToValidate>, Partial<ValidationInput>?]>([
    ['ShopUndefinedError', { shopId: undefined }],
    ['OrderPickupDateUndefinedError', { pickupDate: '' }],
    ['OrderPickupTimeUndefinedError', { pickupTime: '' }],
    ['OrderPickupTimeInvalidError', { pickupTime: '25:00' }],
    ['OrderEmptyError', selling()],
    ['ProductSelectionExpiredError', selling({ ...soup, ...expired }), { isAdmin: true }],
    ['ProductIsInactive', selling(choose('old'))],
    [
      'ProductIsInactive',
      selling(choose('soup', 1, { groups: [from('bread', { productId: 'roll', groups: [from('fill', 'old')] })] })),
    ],
    ['ProductCannotBeRootProductSelection', selling(choose('roll'))],
    ['OrderCustomerDetailsUndefinedError', { customerDetails: undefined }],
    ['PrepaidPaymentsDisabledForShop', { paymentStatus: 'prepaid' }, { shopData }],
    ['TwoForOneOddProductNumberError', selling(choose('burger', 1), choose('burger', 2))],
    ['TwoForOneOddProductNumberError', { ...selling(choose('pizza', 1)), redeemedVouchers: ['v1'] }],
    [
      'OrderEmployeeDiscountNumberInvalidError',
      { customerDetails: { ...customer, employeeDiscountNumber: '293112345678' } },
    ],
    ['OrderAssortmentRuleBrokenError', {}, { assortmentRules: [{ shopId: 'shop', tenantId: 6, productId: 'soup' }] }],
    ['OrderAssortmentRuleBrokenError', {}, { assortmentRules: [{ shopId: 'shop', tenantId: 6, productId: 'roll' }] }],
    ['OrderPickupDateInvalidError', { pickupDate: '2024-03-03' }],
    ['OrderPickupTimeInvalidError', { pickupTime: '11:59' }],
    ['ProductCannotBeHeatedError', { orderOptions: { mustBeHeated: true } }],
    ['OrderInvalidProductSelection', selling(choose('soup', 1, { groups: [from('bread')] }))],
    ['OrderPickupTimeInvalidError', { pickupDate: '2024-03-05' }],
    ['OrderPickupTimeInvalidError', { pickupDate: '2024-03-05' }, { isAdmin: true }],
    ['OrderCustomerEmailUndefinedError', { customerDetails: { name: 'Ida' } }],
  ])('is refused with %s: %o', (code, order, input) => {
    expect(validate(order, input)).toBe(code);
  });

  // In Auckland, 13 hours ahead of UTC, the fixed 11:00 UTC is already midnight of 5 March, so
  // that date is today there. The three burgers pass although the number is odd: the earlier order
  // had one, which lacked a partner too. Pickup at 11:00 is an hour past, which only customers
  // with a new order are refused.
  it.each<[why: string, Partial<OrderToValidate>, Partial<ValidationInput>?]>([
    ['in order', {}],
    ['with pairs of a two-for-one product', selling(choose('burger', 1), choose('burger', 1))],
    ['with one unit, when the voucher for two is not redeemed', selling(choose('pizza', 1))],
    [
      'for today in the shop, where it may be tomorrow already',
      { pickupDate: '2024-03-05', pickupTimeZone: 'Pacific/Auckland' },
      { shopData: { id: 'shop', shopTimeZone: 'Pacific/Auckland', shopWorkingHours: null } },
    ],
    [
      'with more of what was ordered before it was sold in menus only, or two for one',
      selling(again('roll', 2), again('burger', 3)),
      { isAdmin: true, isEditMode: true, before: [again('roll', 1), again('burger', 1)] },
    ],
    ['that staff change later', { pickupTime: '11:00' }, { isEditMode: true }],
    ['that staff take without a shop', { shopId: undefined, pickupTime: '11:00' }, { isAdmin: true }],
  ])('%s passes', (_why, order, input) => {
    expect(validate(order, input)).toMatchObject({ tenantId: 6 });
  });

  // The soup is cloned first; if the shared object went in, a change to it would alter both sides
  // of the comparison and stay unnoticed.
  it('loses an empty employee number and nothing else', () => {
    const { customerDetails, productSelections } = validate({
      customerDetails: { ...customer, employeeDiscountNumber: '' },
      productSelections: [structuredClone(soup)],
    }) as OrderToValidate;
    // Strict equality also fails on a key that is present but undefined, so the number must really
    // be deleted.
    expect(customerDetails).toStrictEqual(customer);
    expect(productSelections).toStrictEqual([soup]);
  });

  // Staff may leave out contact details, and a name alone will do, but a telephone number that
  // they do enter is still tested.
  it.each<[customer: CustomerDetails, isAdmin: boolean, answer: unknown]>([
    [{ email: customer.email, telephone: customer.telephone }, false, 'OrderCustomerNameUndefinedError'],
    [{ ...customer, email: 'ida' }, false, 'OrderCustomerEmailUndefinedError'],
    [{ ...customer, telephone: '' }, false, 'OrderCustomerTelUndefinedError'],
    [{ name: 'Ida' }, true, expect.objectContaining({ tenantId: 2 })],
    [{ name: '', email: '' }, true, 'OrderCustomerDataUndefinedError'],
    [{ name: 'Ida', telephone: '12' }, true, 'OrderCustomerTelUndefinedError'],
  ])('of tenant 2 names the customer: %o (staff: %s)', (customerDetails, isAdmin, answer) => {
    // `toEqual` serves both kinds of answer, a plain code and the matcher for an accepted order.
    expect(validate({ customerDetails, pickupDate: '2024-03-08' }, { isAdmin }, 2)).toEqual(answer);
  });
});

describe('the products of an order', () => {
  // The roll has no quantity of its own and is expected twice, like the soup around it. The
  // burger's 3 stands as given and isn't doubled to 6.
  const nested = choose('soup', 2, { groups: [from('bread', 'roll', { productId: 'burger', quantity: 3 })] });

  it('are counted with what was chosen in their groups', () => {
    expect(manager.getOrderProductIdsAndQuantity([nested])).toEqual([
      { productId: 'soup', quantity: 2 },
      { productId: 'roll', quantity: 2 },
      { productId: 'burger', quantity: 3 },
    ]);
    // Departments come in the order in which the products are met: soup, roll, burger.
    expect(manager.getOrderDepartmentIds([nested])).toEqual([2, 3, 1]);
    expect(manager.getDepartmentIds({ productSelections: [nested] })).toEqual([2]);
  });

  it('tell whether a department or a product takes part', () => {
    const order = { productSelections: [nested] };
    // Department 3 takes part through the nested roll. 7 isn't in the catalog and null names none,
    // and both count as taking part.
    expect([3, 7, null].map((id) => manager.isInTheDepartment(order, id))).toEqual([true, true, true]);
    // Needs a department that the catalog lists, since an unknown one would give true.
    expect(manager.isInTheDepartment({ productSelections: [choose('burger')] }, 3)).toBe(false);
    expect(manager.isProductInOrder([nested], 'burger')).toBe(true);
    expect(manager.isProductInOrder([soup], 'burger')).toBe(false);
  });
});
