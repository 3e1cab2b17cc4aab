import { computed, ref } from 'vue';
import type { ComputedRef } from 'vue';
import type { Department } from '@/domain/records/catalog';
import { capacityRuleService } from '@/services/capacityRuleService';
import { i18n } from '@/services/i18n';
import { useStore } from '@/store/core';
import { useDraft } from '../kit/form/useDraft';
import type { Form } from '../kit/form/useDraft';
import { insertOnce } from './insertOnce';
import { readRestriction } from './readRestriction';
import type { Restriction, RestrictionType } from './restriction';
import { keptDays, mergeRestrictions, toCapacityRule, toDraft, toStopRules } from './restrictionDraft';
import type { RestrictionDraft, Source } from './restrictionDraft';
import { stepOf } from './restrictionSteps';
import { storeStops } from './storeStops';
import type { StoredStop } from './storeStops';

export interface RestrictionForm {
  form: Form<RestrictionDraft>;
  departments: readonly Department[];
  /** What the dialog has begun with. */
  opened: RestrictionDraft;
  /** The days of the stored rule, while nobody has changed them: the dialog can't show all that a rule can name. */
  kept: ComputedRef<ReturnType<typeof keptDays>>;
  /** A stored rule stays of its kind. */
  fixedType: ComputedRef<RestrictionType | undefined>;
}

/** The form over a new restriction, a copy of one, or one that is stored; a stop may be stored as several rules. */
export function useRestriction(restriction: Restriction | null, isCopy: boolean): RestrictionForm {
  const { getters } = useStore();
  const { t } = i18n;
  const catalog = getters.productCatalog;
  const departments = catalog?.getDepartments() ?? [];
  const zone = catalog?.getPickupTimeZone();
  const dishes = new Set(catalog?.getAllProducts({ includeDisabled: true }).map(({ id }) => id));
  function draftOf(rule: Restriction | null): RestrictionDraft {
    const draft = toDraft(rule, departments, zone);
    // A dish that was deleted since can't be unticked here, and no new rule may name it.
    return { ...draft, products: draft.products.filter((id) => dishes.has(id)) };
  }
  const opened = draftOf(restriction);
  const source: Source = {
    departments,
    ownShop: getters.adminDetails?.shopId ?? '',
    rule: restriction,
    opened,
    ...(zone && { zone }),
  };

  const edited = isCopy ? null : restriction;
  const stops = ref<StoredStop[]>(edited?.type === 'StopProduction' ? [edited] : []);
  const stopInserts: Parameters<typeof storeStops>[2] = [];
  const insertLimit = insertOnce(capacityRuleService);

  const form: Form<RestrictionDraft> = useDraft<RestrictionDraft>({
    fields: () => [],
    async read() {
      // Nobody else knows a new one, nor what a save that stopped half-way has stored.
      if (!edited || stops.value.some(({ sent }) => sent)) return form.stored;
      source.rule = await readRestriction(edited);
      return (source.opened = draftOf(source.rule));
    },
    merge: mergeRestrictions,
    bothChangedText(paths) {
      const steps = paths.map((path) => `“${t(`admin.capacityRules.capacityRulesAddLimit.${stepOf(path)}`)}”`);
      return t('admin.kit.bothChanged', { what: [...new Set(steps)].join(', ') });
    },
    save: async (draft) => {
      if (draft.type === 'StopProduction') return storeStops(stops.value, toStopRules(draft, source), stopInserts);
      const rule = toCapacityRule(draft, source);
      return edited ? capacityRuleService.update(edited.id, { ...rule, tenantId: edited.tenantId }) : insertLimit(rule);
    },
  });
  form.open(opened);

  return {
    form,
    departments,
    opened,
    kept: computed(() => keptDays(form.draft!, source)),
    fixedType: computed(() => edited?.type ?? (stops.value.length ? 'StopProduction' : undefined)),
  };
}
