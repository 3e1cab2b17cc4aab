/*
 * Turns the code of a failure into a text for the user, and tells whether a failure already
 * carries such a text. The Danish table decides which codes are shown at all; the English one only
 * replaces its texts. `errorText` does the lookup, `explainError` puts the shop's own closure text
 * before it for refused pickup times, and `isExplained` uses the same lookup, so that both agree
 * on what counts as told.
 */
import { danishOr } from '@/services/i18n';
import { closureText } from './closureText';
import type { GlobalError } from './contracts/main';
import type { ActionContext } from './core';

/** What the user reads for a failure's code; other codes are not shown. The name is that of the dish it is about. */
const errorCodeMessages: Readonly<Record<string, string>> = {
  OrderCustomerDetailsUndefinedError: 'Kundedata udefineret',
  CapacityRulesInvalidInput: 'Invalid input',
  CapacityRulesShopUndefined: 'Du mangler at vælge udleveringsbutik.',
  CapacityRulesDepartmentUndefined: 'Department undefined',
  CapacityRulesProductUndefined: 'Product undefined',
  PickupRulesInvalidInput: 'Invalid input',
  PickupRulesShopUndefined: 'Du mangler at vælge udleveringsbutik.',
  PickupRulesProductUndefined: 'Product undefined',
  PickupRulesDuplicateRule: 'A rule with the same values already exists',
  ProductInvalidEan: 'Dette er ikke et gyldigt EAN nummer',
  TwoForOneOddProductNumberError:
    '{name} er 2 for 1 og sælges parvis, som minimum to. Læg én mere i kurven: af to betaler du kun for den ene.',
  OrderCustomerNameUndefinedError: 'Du mangler at indtaste et navn',
  OrderCustomerEmailUndefinedError: 'Ugyldig email',
  OrderCustomerDataUndefinedError: 'Du skal enten udfylde navn, email eller telefonnummer for at oprette ordren.',
  OrderCustomerTelUndefinedError: 'Du mangler at indtaste et telefonnummer',
  OrderShopUndefinedError: 'Du mangler at vælge udleveringsbutik.',
  ShopUndefinedError: 'Du mangler at vælge udleveringsbutik.',
  OrderPickupTimeUndefinedError: 'Du skal vælge leveringstidspunktet',
  OrderPickupTimeInvalidError: 'Du kan ikke bestille på dette tidspunkt',
  OrderEmptyError: 'Ordren må ikke være tom',
  OrderPickupDateUndefinedError: 'Du mangler at vælge udleveringsdato',
  OrderPickupDateInvalidError:
    'Du har valgt en ugyldig udleveringsdato, enten fordi den givne vare ikke sælges på den ønskede dag eller fordi bestillingsfristen ikke er overholdt.',
  ProductCannotBeHeatedError: 'This product cannot be heated!!!',
  OrderCapacityLimitReachedError:
    'Butikken har desværre ikke mulighed for at modtage din ordre grundet kapacitetsproblemer.',
  InvalidProductDeleteError:
    'Only products that are not root, and not listed on admin and not in pending orders can be deleted',
  ResendEmailFailedError: 'Email re-sending failed',
  PrepaidPaymentsDisabledForShop: 'Butikken tager ikke imod betaling på forhånd.',
  PostpaidPaymentsDisabledForShop: 'Butikken tager ikke imod ordrer, der først betales ved afhentning.',
};

/** What customers and staff of a shop that speaks English can meet. */
const englishMessages: typeof errorCodeMessages = {
  OrderCustomerNameUndefinedError: 'Please enter your name',
  OrderCustomerEmailUndefinedError: 'Invalid e-mail',
  OrderCustomerTelUndefinedError: 'Please enter your phone number',
  OrderShopUndefinedError: 'Please choose a restaurant.',
  ShopUndefinedError: 'Please choose a restaurant.',
  OrderPickupDateUndefinedError: 'Please choose a date',
  OrderPickupTimeUndefinedError: 'Please choose a time',
  OrderPickupTimeInvalidError: 'The restaurant takes no orders for that time',
  OrderEmptyError: 'There is nothing in your order',
  OrderPickupDateInvalidError: 'Something in your order can’t be had on that day, or it is too late to order it.',
  OrderCapacityLimitReachedError: 'The restaurant is too busy to take your order.',
  PrepaidPaymentsDisabledForShop: 'This restaurant does not take payment in advance.',
  PostpaidPaymentsDisabledForShop: 'This restaurant does not take orders that are paid on pickup.',
  CapacityRulesShopUndefined: 'Please choose a restaurant.',
  PickupRulesShopUndefined: 'Please choose a restaurant.',
  ProductInvalidEan: 'This is not a valid EAN number',
  TwoForOneOddProductNumberError:
    '{name} is two for one and sold in pairs, at least two. Please add one more: of two you pay for only one.',
};

export function errorText({ errorCode, data }: GlobalError): string | undefined {
  // Validation failures have no entry in the table; their texts come with the failure. `{ name:
  // ['Required', 'Too short'], email: ['Invalid'] }` becomes 'Required; Invalid', and without a
  // validation result there is one general sentence.
  if (errorCode === 'InvalidDataError') return invalidDataText(data?.validationResult);
  // `hasOwn` keeps a code such as 'toString' from finding what every object inherits. Undefined
  // tells the caller that there is nothing to show for this code.
  if (!errorCode || !Object.hasOwn(errorCodeMessages, errorCode)) return undefined;
  const danish = errorCodeMessages[errorCode]!;
  // Only a missing or null name gets the general word; other values are turned into text as they
  // are.
  const name = String(data?.['name'] ?? danishOr('Retten', 'The dish'));
  // A code without an English text keeps its entry from the first table, as ResendEmailFailedError
  // does. The name is given by a function because `replace` would read signs such as `$&` in a
  // plain replacement string as patterns. Only the first `{name}` is filled in, so a text can hold
  // just one.
  return danishOr(danish, englishMessages[errorCode] ?? danish).replace('{name}', () => name);
}

/** Staff may have closed the shop while the customer was choosing: their words tell more than the refusal. */
export async function explainError(
  { dispatch, getters }: ActionContext,
  error: GlobalError,
): Promise<string | undefined> {
  // What staff order for a customer has nothing to do with the basket in their browser.
  const isCustomers = !location.pathname.startsWith('/admin');
  // Matches OrderPickupDateInvalidError and OrderPickupTimeInvalidError, but not the Undefined
  // codes: there the customer has chosen nothing yet, and a closure would not explain the failure.
  if (isCustomers && /^OrderPickup(Date|Time)Invalid/.test(error.errorCode ?? '')) {
    // Must be awaited before the getter is read, or the closure would be judged by the shop data
    // from before the refusal. If the renewal fails, so does the whole explanation.
    await dispatch('renewSelectedShop');
    const closure = closureText(getters.getShopData);
    if (closure) return closure;
  }
  // Also reached when the shop has no closure to tell of; the result may still be undefined.
  return errorText(error);
}

/** The user has read why: a screen need not say more. */
export function isExplained(failure: unknown): boolean {
  // Anything can be thrown, null included, and destructuring null would itself throw; hence the
  // empty object.
  const { friendlyMessage, response } = (failure ?? {}) as { friendlyMessage?: string; response?: { data?: unknown } };
  const told = (response?.data ?? {}) as GlobalError;
  // A message on the failure itself is enough. Otherwise a code outranks the server's message:
  // with an unknown code the answer is false even if `told.friendlyMessage` is set, and that
  // message counts only where there is no code. An empty text counts as not told.
  return Boolean(friendlyMessage || (told.errorCode ? errorText(told) : told.friendlyMessage));
}

/** The first message of each field. */
const invalidDataText = (messagesByField?: Record<string, string[]>): string =>
  messagesByField
    ? Object.values(messagesByField)
        .map(([first]) => first)
        .join('; ')
    : 'Invalid data submitted';
