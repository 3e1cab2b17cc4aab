import { computed, reactive, watch } from 'vue';
import { useRoute } from 'vue-router';
import { replaceWith } from '@/platform/navigation';
import { i18n } from '@/services/i18n';
import type { Ingredient } from '@/domain/records/ingredient';
import { useStore } from '@/store/core';
import { isSame } from '../kit/form/fields';
import { showNumber } from '../kit/form/numbers';
import type { Typed } from '../kit/form/numbers';
import { useDraft } from '../kit/form/useDraft';
import type { Form } from '../kit/form/useDraft';
import { useDeletion } from '../kit/messages/useDeletion';
import { useNotice } from '../kit/messages/useNotice';
import { useLeaveGuard } from '../kit/page/useLeaveGuard';
import { unitChoices } from './choices';
import type { IngredientList } from './useIngredients';
import { factsOf, useIngredientWrites } from './useIngredientWrites';
import type { IngredientFacts, OtherPortion, Portion } from './useIngredientWrites';

export interface IngredientDraft extends IngredientFacts {
  /** The products that are to take it: sent with the next save. */
  links: (Portion & { name: string })[];
}
export interface IngredientEditor {
  readonly form: Form<IngredientDraft>;
  /** As it is stored; absent for a new one. */
  readonly ingredient: Ingredient | undefined;
  /** What is typed for the next product, and not added yet. */
  entry: { productId: string | null; amount: Typed };
  readonly isEntryComplete: boolean;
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
  const notice = useNotice();
  const deletion = useDeletion<number>();
  const writes = useIngredientWrites(ingredients);

  const entry = reactive<IngredientEditor['entry']>({ productId: null, amount: null });
  const isEntryComplete = computed(() => entry.productId !== null && Number(entry.amount) > 0);

  const isNew = computed(() => route.name === 'adminCreateIngredientOverview');
  const ingredient = computed(() =>
    isNew.value || !ingredients.isKnown
      ? undefined
      : ingredients.records.find(({ id }) => id === getters.selectedIngredientId),
  );
  const units = computed(() => ingredients.records.map(({ unit }) => unit));

  /** Each step may be repeated: a save that failed half-way is finished by the next one. */
  let create: ReturnType<typeof writes.beginNew>;
  let storedId: number;
  /** None for a new one. */
  let storedFacts: IngredientFacts | undefined;

  const form: Form<IngredientDraft> = useDraft<IngredientDraft>({
    fields: () => [
      { kind: 'text', path: 'name', label: t(`${text}.editIngredients.name`) },
      {
        kind: 'select',
        path: 'unit',
        label: t(`${text}.editIngredients.unit`),
        choices: unitChoices(units.value, form.stored?.unit),
      },
      // `ProductsIngredients` draws them.
      {
        kind: 'texts',
        path: 'links',
        label: t(`${text}.productsIngredients.productTitle`),
        rules: [() => !isEntryComplete.value || t('admin.kit.notAdded')],
      },
    ],
    async read() {
      storedFacts = undefined;
      // Nobody else knows a new one.
      if (!ingredient.value) return form.stored;
      storedId = ingredient.value.id;
      storedFacts = await writes.read(storedId);
      return { ...storedFacts, links: [] };
    },
    async save({ name, unit, links }) {
      if (!storedFacts) storedId = await create({ name, unit });
      // Before the name: one that is stored while this fails would be taken for a colleague's by the next try.
      const kept = await writes.addToProducts(storedId, links);
      if (storedFacts && !isSame(storedFacts, { name, unit })) await writes.update(storedId, { name, unit });
      if (kept.length) void notice.show(kept.map((portion) => tellKept(portion, links, unit)).join(' '));
      if (!links.length || isNew.value) return;
      await dispatch('refreshProductsIngredients', { ingredientId: storedId, type: 'BY_INGREDIENT_ID' });
    },
  });

  const tellKept = ({ productId, amount }: OtherPortion, links: IngredientDraft['links'], unit: string): string =>
    t(`${text}.productsIngredients.${amount === undefined ? 'gone' : 'hasIt'}`, {
      name: links.find((link) => link.productId === productId)!.name,
      amount: `${showNumber(amount)} ${unit}`,
    });

  function begin(): void {
    Object.assign(entry, { productId: null, amount: null });
    if (isNew.value) {
      create = writes.beginNew();
      form.open({ name: '', unit: unitChoices(units.value)[0]!.id, links: [] });
    } else if (ingredient.value) form.open({ ...factsOf(ingredient.value), links: [] });
    else form.close();
  }
  watch(() => (isNew.value ? 'new' : ingredient.value?.id), begin, { immediate: true });

  async function save(): Promise<void> {
    const place = route.fullPath;
    // Whoever has gone on meanwhile stays there.
    if (!(await form.save()) || route.fullPath !== place) return;
    if (!isNew.value) return form.open({ ...form.draft!, links: [] });
    form.close();
    await replaceWith(`${ingredientsRoot}${storedId}`);
  }

  const guard = useLeaveGuard(() => form.isChanged || (form.draft !== undefined && isEntryComplete.value));

  async function cancel(): Promise<boolean> {
    if (form.isSaving || !(await guard.mayLeave())) return false;
    begin();
    return true;
  }

  async function remove(): Promise<void> {
    const deleted = ingredient.value!;
    const { id, name } = deleted;
    const part = (name: 1 | 2 | 4) => t(`${text}.editIngredients.deleteIngredientText${name}`);
    const users = getters.productsIngredients.filter(({ ingredientId }) => ingredientId === id).length;
    const isGone = await deletion.ask({
      id,
      header: 'Delete rule',
      text: `${part(1)} ${name}${part(2)} ${users} ${part(4)}\n\t\t\t\n${part(4)}`,
      work: () => writes.remove(deleted),
    });
    if (isGone) ingredients.drop(id);
  }

  return reactive({
    form,
    ingredient,
    entry,
    isEntryComplete,
    isDeleting: computed(() => ingredient.value !== undefined && deletion.isBusy(ingredient.value.id)),
    save,
    cancel,
    remove,
  }) as IngredientEditor;
}
