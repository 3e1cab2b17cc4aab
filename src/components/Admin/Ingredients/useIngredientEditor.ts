import { computed, reactive, ref, watch } from 'vue';
import { useRoute } from 'vue-router';
import { appconfig } from '@/config/appconfig';
import { replaceWith } from '@/platform/navigation';
import { i18n } from '@/services/i18n';
import type { Ingredient } from '@/domain/records/ingredient';
import { useStore } from '@/store/core';
import { useDraft } from '../kit/form/useDraft';
import type { Form } from '../kit/form/useDraft';
import { useDeletion } from '../kit/messages/useDeletion';
import { useLeaveGuard } from '../kit/page/useLeaveGuard';
import { readAmount, unitChoices } from './amounts';
import type { IngredientList } from './useIngredients';

/** A product that is to take the ingredient. The amount stands as it was typed. */
export interface StagedLink {
  productId: string;
  amount: string;
}
export interface IngredientDraft {
  name: string;
  unit: string;
  /** Sent with the next save. */
  links: StagedLink[];
}
export interface IngredientEditor {
  readonly form: Form<IngredientDraft>;
  /** As it is stored; absent for a new one. */
  readonly ingredient: Ingredient | undefined;
  /** What is typed for the next product, and not added yet. */
  entry: { productId: string | null; amount: string };
  readonly isEntryComplete: boolean;
  /** After a deletion that failed, until somebody chooses the ingredient again: half of it may be gone. */
  isLocked: boolean;
  readonly isDeleting: boolean;
  save: () => Promise<void>;
  /** Back to what is stored, after a question. Resolves to whether it was done. */
  cancel: () => Promise<boolean>;
  remove: () => Promise<void>;
}

export const ingredientsRoot = '/admin/ingredients/';

/** One form for the chosen ingredient and for a new one: its name and unit, and the products that are to take it. */
export function useIngredientEditor(ingredients: IngredientList): IngredientEditor {
  const { t } = i18n;
  const text = 'admin.ingredients';
  const { getters, dispatch } = useStore();
  const route = useRoute();
  const deletion = useDeletion<number>();
  const { tenantId } = appconfig;

  const isLocked = ref(false);
  const entry = reactive<IngredientEditor['entry']>({ productId: null, amount: '' });
  const isEntryComplete = computed(() => entry.productId !== null && Number(readAmount(entry.amount)) > 0);

  const isNew = computed(() => route.name === 'adminCreateIngredientOverview');
  const ingredient = computed(() =>
    isNew.value || !ingredients.isKnown
      ? undefined
      : ingredients.records.find(({ id }) => id === getters.selectedIngredientId),
  );
  const units = computed(() => ingredients.records.map(({ unit }) => unit));

  const form: Form<IngredientDraft> = useDraft<IngredientDraft>({
    fields: () => [
      { kind: 'text', path: 'name', label: t(`${text}.editIngredients.name`), disabled: () => isLocked.value },
      {
        kind: 'select',
        path: 'unit',
        label: t(`${text}.editIngredients.unit`),
        choices: unitChoices(units.value, form.stored?.unit),
        disabled: () => isLocked.value,
      },
      // `ProductsIngredients` draws them.
      {
        kind: 'texts',
        path: 'links',
        label: t(`${text}.productsIngredients.productTitle`),
        rules: [() => !isEntryComplete.value || t('admin.kit.notAdded')],
      },
    ],
    save: (draft) => (isNew.value ? create(draft) : update(draft)),
  });

  /** What a save has reached, also when a part of it failed. */
  let reached: { createdId?: number; stored?: Omit<IngredientDraft, 'links'>; left: StagedLink[] };

  async function create({ name, unit, links }: IngredientDraft): Promise<void> {
    reached = { left: links };
    const { ingredientId } = await dispatch('createIngredient', { name, unit, tenantId });
    reached.createdId = ingredientId;
    await createLinks(ingredientId, links);
  }

  async function update({ name, unit, links }: IngredientDraft): Promise<void> {
    const { id } = ingredient.value!;
    reached = { left: links };
    const isChanged = name !== form.stored!.name || unit !== form.stored!.unit;
    const [updated, linked] = await Promise.allSettled([
      isChanged && dispatch('updateIngredient', { id, name, unit, tenantId }),
      createLinks(id, links),
    ]);
    if (updated.status === 'fulfilled') reached.stored = { name, unit };
    if (links.length) await dispatch('refreshProductsIngredients', { ingredientId: id, type: 'BY_INGREDIENT_ID' });
    for (const outcome of [updated, linked]) if (outcome.status === 'rejected') throw outcome.reason;
  }

  async function createLinks(ingredientId: number, links: readonly StagedLink[]): Promise<void> {
    const outcomes = await Promise.allSettled(
      links.map(({ productId, amount }) =>
        dispatch('createNewProductIngredient', {
          productId,
          ingredientId,
          tenantId,
          amount: Number(readAmount(amount)),
        }),
      ),
    );
    reached.left = links.filter((_, at) => outcomes[at]!.status === 'rejected');
    for (const outcome of outcomes) if (outcome.status === 'rejected') throw outcome.reason;
  }

  /** Links that a new ingredient didn't get: they wait in its own form. */
  let leftOver: { of?: number; links: StagedLink[] } = { links: [] };

  async function save(): Promise<void> {
    if (form.isSaving || isLocked.value) return;
    const place = route.fullPath;
    const sent = form.draft?.links.length;
    reached = { left: form.draft?.links ?? [] };
    await form.save();
    // Whoever has gone on meanwhile stays there.
    if (route.fullPath !== place) return;
    const { createdId, stored, left } = reached;
    if (createdId !== undefined) {
      leftOver = { of: createdId, links: left };
      form.close();
      await replaceWith(`${ingredientsRoot}${createdId}`);
    } else if (form.draft && (stored || left.length !== sent)) {
      const { name, unit } = form.draft;
      form.open({ ...(stored ?? { name: form.stored!.name, unit: form.stored!.unit }), links: [] });
      Object.assign(form.draft, { name, unit, links: left });
    }
  }

  function begin(): void {
    Object.assign(entry, { productId: null, amount: '' });
    if (isNew.value) form.open({ name: '', unit: unitChoices(units.value)[0]!.id, links: [] });
    else if (ingredient.value) {
      const { id, name, unit } = ingredient.value;
      form.open({ name, unit, links: [] });
      if (leftOver.of === id) form.draft!.links = leftOver.links;
      leftOver = { links: [] };
    } else form.close();
  }
  watch(
    () => (isNew.value ? 'new' : ingredient.value?.id),
    () => {
      isLocked.value = false;
      begin();
    },
    { immediate: true },
  );

  const guard = useLeaveGuard(() => form.isChanged || (form.draft !== undefined && isEntryComplete.value));

  async function cancel(): Promise<boolean> {
    if (form.isSaving || !(await guard.mayLeave())) return false;
    begin();
    return true;
  }

  async function remove(): Promise<void> {
    const deleted = ingredient.value!;
    const { id } = deleted;
    const part = (name: string) => t(`${text}.editIngredients.deleteIngredientText${name}`);
    const users = getters.productsIngredients.filter(({ ingredientId }) => ingredientId === id).length;
    let isSent = false;
    const isGone = await deletion.ask({
      id,
      header: 'Delete rule',
      text: `${part('1')} ${id}${part('2')} ${users} ${part('4')}\n\t\t\t\n${part('4')}`,
      work: () => {
        isSent = true;
        return dispatch('deleteIngredient', deleted);
      },
    });
    if (isGone) ingredients.drop(id);
    else if (isSent) isLocked.value = true;
  }

  return reactive({
    form,
    ingredient,
    entry,
    isEntryComplete,
    isLocked,
    isDeleting: computed(() => ingredient.value !== undefined && deletion.isBusy(ingredient.value.id)),
    save,
    cancel,
    remove,
  }) as IngredientEditor;
}
