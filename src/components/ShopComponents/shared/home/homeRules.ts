import type { IconName } from '@/components/ui/AppIcon.vue';
import { publicDomain } from '@/platform/publicSite';

/** What the home pages of the brands do differently, beside the switches of the tenant's configuration. */
export interface HomeRules {
  /** Visitors who are not signed in get the page with the log-in form. */
  readonly asksForSignIn: boolean;
  /** The brand's own web site, to which the welcome leads. */
  readonly webSite?: string;
  readonly orderIcon?: IconName;
  readonly hasGame: boolean;
  /** Cards for the customer's target group may stand in place of the welcome. */
  readonly hasMarketingCards: boolean;
}

const vorlen: HomeRules = { asksForSignIn: false, hasGame: false, hasMarketingCards: true };
const brixo: HomeRules = {
  asksForSignIn: true,
  webSite: `https://${publicDomain(6)}`,
  orderIcon: 'basket',
  hasGame: true,
  hasMarketingCards: false,
};

/** Every brand but tenant 100 follows the rules of tenant 6. */
export const homeRulesOf = (tenantId: number): HomeRules => (tenantId === 100 ? vorlen : brixo);
