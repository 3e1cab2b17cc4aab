/** What a member sees of their membership, worked out of what the server tells. */
import type { SubscriptionCustomerDetails } from '@/domain/records/person';
import { MEMBERSHIP_PLAN_DETAILS } from './planDetails';
import { SubscriptionStatus } from './subscriptionHelpers';

export interface MembershipView {
  state: 'running' | 'paused' | 'ending';
  planName: string;
  /** "4571 XXXX XXXX 1234" */
  cardNumber: string;
  /** The last payment has failed. */
  hasPaymentProblem: boolean;
  /** The day, for a card that runs out soon. */
  cardExpires?: string;
  /** Full names of the plans to which the customer can change. */
  upgradesTo?: string;
  downgradesTo?: string;
  canChangeCard: boolean;
}

const warnBefore = 15;

export function membershipView(
  { subscriptionDetails: details, meta }: SubscriptionCustomerDetails,
  toggles: Readonly<Record<string, unknown>>,
): MembershipView {
  const { statusText, subscriptionPlanName: planName = '', cardDetails } = details ?? {};
  const state =
    statusText === SubscriptionStatus.pendingEnding
      ? 'ending'
      : statusText === SubscriptionStatus.paused
        ? 'paused'
        : 'running';
  const canChangeCard = Boolean(toggles['subscriptionPaymentUpdate']) && state !== 'ending';
  const canSwitch = Boolean(toggles['subscriptionUpgradeDowngrade']) && state === 'running';
  const offered = (names?: string[]) =>
    canSwitch ? names?.find((name) => name in MEMBERSHIP_PLAN_DETAILS) : undefined;
  const { upgradesTo, downgradesTo } = MEMBERSHIP_PLAN_DETAILS[planName] ?? {};
  return {
    state,
    planName,
    cardNumber: inBlocks(cardDetails?.cardNumber),
    hasPaymentProblem: state !== 'ending' && Object.keys(meta?.subscription?.errors ?? {}).length > 0,
    cardExpires: canChangeCard && runsOutSoon(cardDetails?.expiryDate) ? cardDetails?.expiryDate : undefined,
    upgradesTo: offered(upgradesTo),
    downgradesTo: offered(downgradesTo),
    canChangeCard,
  };
}

/** Digits after the last whole block are not shown. */
const inBlocks = (cardNumber = ''): string => (cardNumber.match(/.{4}/g) ?? []).join(' ').replaceAll('*', 'X');

function runsOutSoon(expiryDate = ''): boolean {
  const [year, month, day] = expiryDate.slice(0, 10).split('-').map(Number);
  if (!year || !month || !day) return false;
  return new Date(year, month - 1, day - warnBefore).getTime() <= Date.now();
}

/** What lies on the card's plate. */
export function cardPicture({ planName, state }: MembershipView): 'burger' | 'double' | 'cover' | 'finished' {
  if (state === 'ending') return 'finished';
  if (state === 'paused') return 'cover';
  return MEMBERSHIP_PLAN_DETAILS[planName]?.popular ? 'double' : 'burger';
}
