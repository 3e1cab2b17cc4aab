/*
 * Builds, for one order, a frozen table that holds a list of checks under each tenant key.
 * Building the table checks nothing: a check runs when a caller calls it and reports by throwing,
 * so a normal return means that the order passed. The customer checks go through `passes`, which
 * turns the result of `validateInputs` into yes or no; the same-day check reads the clock as well.
 */
import type { TenantId } from '@/config/tenants/tenantIds';
import { errorFactory } from '@/domain/errors/appError';
import type { CustomerDetails } from '@/domain/records/order';
import { createTimeBoxImpl, Formats, type TimeBoxAlternative } from '@/domain/time/timeBox';
import { validateInputs, type Rules } from '@/domain/validation/validateInputs';
import type { OrderToValidate } from './orderValidation';

interface TenantOrder {
  order: OrderToValidate;
  isAdmin?: boolean;
  timeboxAltImpl?: Partial<TimeBoxAlternative>;
}

type Check = () => void;

const passes = (values: Record<string, unknown>, rules: Rules): boolean =>
  Object.keys(validateInputs(values, rules)).length === 0;

const checkEmail = (details: CustomerDetails = {}): void => {
  if (!passes({ ...details }, { email: ['required', 'email'] })) throw errorFactory.OrderCustomerEmailUndefinedError();
};

const checkCustomer = (details: CustomerDetails = {}): void => {
  if (!passes({ ...details }, { name: ['required'] })) throw errorFactory.OrderCustomerNameUndefinedError();
  // Name, email, telephone, in this order: the first that fails decides the error, so wholly empty
  // details are reported as a missing name.
  checkEmail(details);
  if (!passes({ ...details }, { telephone: ['required', 'phone'] }))
    throw errorFactory.OrderCustomerTelUndefinedError();
};

/** Staff may take an order from a customer who gives only one of the three. */
const checkCustomerOfStaff = ({ email, name, telephone }: CustomerDetails = {}): void => {
  // The three go in as one value under one key, because this rule judges them together.
  if (!passes({ customer: { email, name, telephone } }, { customer: ['atLeastOneRequired'] })) {
    throw errorFactory.OrderCustomerDataUndefinedError();
  }
  if (!passes({ email }, { email: ['email'] })) throw errorFactory.OrderCustomerEmailUndefinedError();
  if (!passes({ telephone }, { telephone: ['phone'] })) throw errorFactory.OrderCustomerTelUndefinedError();
};

/** What single tenants ask of an order beyond the common checks, by "tid" and the tenant's id. */
export const tenantOrderValidators = ({
  order,
  isAdmin = false,
  timeboxAltImpl,
}: TenantOrder): Readonly<Record<`tid${TenantId}`, readonly Check[]>> => {
  const { customerDetails, pickupDate, pickupTimeZone } = order;
  const customer = [() => (isAdmin ? checkCustomerOfStaff(customerDetails) : checkCustomer(customerDetails))];
  const sameDay = (): void => {
    // The shop's day: the server may stand where it is still yesterday.
    const now = createTimeBoxImpl({ tenantId: 6 }, timeboxAltImpl).box.now().convertTimezones(pickupTimeZone);
    const currentDate = now.format(Formats.YYYY_MM_DD).exec();
    // Compares texts, so pickupDate has to be written in the same format as currentDate.
    if (currentDate !== pickupDate) {
      throw errorFactory
        .OrderPickupTimeInvalidError('Pickup day of the order must be same day as ordering day')
        .addData({ currentDate, pickupDate });
    }
    // Comes after the day, so a wrong day is reported before a missing email.
    checkEmail(customerDetails);
  };
  return Object.freeze({ tid1: [], tid2: customer, tid3: customer, tid5: customer, tid6: [sameDay], tid100: [] });
};
