/*
 * Picks the one target group whose cards a customer gets. The getter passes the groups kept with
 * the cart and the customer's flags to a function that first looks for a preview named in the
 * address and then tests the expressions of each group. An expression that throws counts as not
 * holding, and its failure is logged once.
 */
import type { TargetGroup } from '@/domain/records/rules';
import { loggerService } from '@/services/loggerService';
import { getUrlParameter } from '@/services/utils/pages';
import type { CustomerEvaluationData } from '../audienceFlags';
import { defineModule } from '../core';
import { evaluateTargetingExpression } from '../targetingExpression';

const adHoc = 'Ad Hoc Target Group';

/** A part of the store that comes with the home page, which alone shows the cards. */
export const marketing = defineModule<object>({
  state: () => ({}),
  getters: {
    marketingCard: (_state, { customerEvaluationData }, { cart }) =>
      marketingCard(cart.persistedData.targetGroupData, customerEvaluationData),
  },
});

/** The group whose cards this customer sees. */
function marketingCard(groups: TargetGroup[] = [], flags: CustomerEvaluationData | null): TargetGroup | undefined {
  const previewed = getUrlParameter('targetGroup', location.href);
  // The address gives text, so an id of 12 is found by "12". A previewed group needs neither flags
  // nor a matching expression.
  const preview = groups.find(({ id }) => String(id) === previewed);
  if (preview) return { ...preview, isPreview: true };
  if (!flags) return undefined;

  // One expression that holds is enough, and a group without expressions never matches.
  const matching = groups.filter(({ expressions }) => expressions.some((expression) => holds(expression, flags)));
  const adHocGrid = matching.filter(({ name }) => name === adHoc).flatMap(({ options }) => options.grid ?? []);
  // Filtering has made a new array, so sorting leaves the stored groups in their order. Of
  // priorities 5 and 9, the 9 wins; equal ones keep the order of the list.
  const [first] = matching.filter(({ name }) => name !== adHoc).sort((a, b) => b.priority - a.priority);
  // Ad hoc cards only go in front of another group's: when nothing but ad hoc groups match, there
  // is no card at all.
  return first && { ...first, options: { ...first.options, grid: [...adHocGrid, ...(first.options.grid ?? [])] } };
}

/**
 * Lives as long as the page does, outside the store's state.
 */
const reported = /* @__PURE__ */ new Set<string>();

function holds(expression: string, flags: CustomerEvaluationData): boolean {
  try {
    return evaluateTargetingExpression(flags, expression);
  } catch (failure) {
    reportOnce(expression, failure as Error);
    return false;
  }
}

/** The cards are chosen again at every change of the basket. */
function reportOnce(expression: string, { message, name }: Error): void {
  if (reported.has(expression)) return;
  reported.add(expression);
  loggerService
    .logEvent({
      message: '|TARGETING GROUPS| *Frontend*: Expression validation failed',
      eventName: 'TargetingGroupExpressionFailed',
      eventCategory: 'TargetingGroups',
      eventDomain: 'TargetingGroups',
      data: { message, name },
    })
    .catch(() => undefined);
}
