import type { GlobalError } from './contracts/main';

/** What the user reads for a failure's code; other codes are not shown. */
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
  TwoForOneOddProductNumberError: 'Dette valg består som mimimum af to burgere - du betaler kun for én.',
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
  ProductIsInactive: 'kan ikke længere købes',
  OrderCapacityLimitReachedError:
    'Butikken har desværre ikke mulighed for at modtage din ordre grundet kapacitetsproblemer.',
  OrderAssortmentRuleBrokenError: 'Et eller flere af de valgte produkter føres desværre ikke i denne butik.',
  InvalidProductDeleteError:
    'Only products that are not root, and not listed on admin and not in pending orders can be deleted',
  ResendEmailFailedError: 'Email re-sending failed',
};

export function errorText({ errorCode, data }: GlobalError): string | undefined {
  if (errorCode === 'InvalidDataError') return invalidDataText(data?.validationResult);
  return errorCode && Object.hasOwn(errorCodeMessages, errorCode) ? errorCodeMessages[errorCode] : undefined;
}

/** The user has read why: a screen need not say more. */
export function isExplained(failure: unknown): boolean {
  const { friendlyMessage, response } = (failure ?? {}) as { friendlyMessage?: string; response?: { data?: unknown } };
  const told = (response?.data ?? {}) as GlobalError;
  return Boolean(friendlyMessage || (told.errorCode ? errorText(told) : told.friendlyMessage));
}

/** The first message of each field. */
const invalidDataText = (messagesByField?: Record<string, string[]>): string =>
  messagesByField
    ? Object.values(messagesByField)
        .map(([first]) => first)
        .join('; ')
    : 'Invalid data submitted';
