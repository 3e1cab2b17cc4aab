import { computed, nextTick, onScopeDispose, reactive, ref, watch } from 'vue';
import type { Category } from '@/domain/catalog/productCatalog';
import type { CatalogRecord } from '@/domain/records/catalog';
import { copyObject } from '@/domain/values/values';
import { goTo } from '@/platform/navigation';
import { i18n } from '@/services/i18n';
import { getProductCatalogData } from '@/services/productCatalogData';
import { useStore } from '@/store/core';
import { useEditorCatalog } from '../editorCatalog';
import type { Field } from '../kit/form/fields';
import { createSharedRecord } from '../kit/form/layChanges';
import type { SharedRecord } from '../kit/form/layChanges';
import { useDraft } from '../kit/form/useDraft';
import type { Form } from '../kit/form/useDraft';
import { useAttempt } from '../kit/messages/useAttempt';
import { useNotice } from '../kit/messages/useNotice';
import { useLeaveGuard } from '../kit/page/useLeaveGuard';
import { useFreshStart } from '../useFreshStart';
import { copyOf, recordOf } from './catalogRecord';
import type { CatalogDraft, EditedRecord } from './catalogRecord';

export interface CatalogEditor {
  /** Closed while no page is selected. */
  readonly form: Form<CatalogDraft>;
  readonly isEditing: boolean;
  /** The page is read anew before it can be edited. */
  readonly isOpening: boolean;
  /** A new page or a copy is being made. */
  readonly isCreating: boolean;
  /** Begins with the page as it is now. */
  edit: () => Promise<void>;
  /** Asks first when something was typed. */
  cancel: () => Promise<void>;
  save: () => Promise<void>;
  /** Opens the new page to be edited. */
  add: () => Promise<void>;
  copy: () => Promise<void>;
  /** Shows the page as it stands in the form, in a window of its own. */
  preview: () => Promise<void>;
}

export function useCatalogEditor({
  root,
  fields,
  toSent = (record) => record,
}: {
  /** The address of the list beside the editor. */
  root: string;
  fields: (draft: CatalogDraft) => readonly Field<CatalogDraft>[];
  toSent?: (record: EditedRecord) => EditedRecord;
}): CatalogEditor {
  const { getters, dispatch } = useStore();
  const attempt = useAttempt();
  const notice = useNotice();
  const catalog = useEditorCatalog();
  const selected = computed(() =>
    catalog.value.getCategories().find(({ id }) => String(id) === String(getters.selectedCatalogId)),
  );

  const form: Form<CatalogDraft> = useDraft<CatalogDraft>({
    fields,
    save: ({ record }) => shared.store(form.stored!.record, record),
  });
  /** Others work on the same pages. */
  let shared: SharedRecord<EditedRecord>;
  const sharedPage = ({ id, rawObject }: Category) =>
    createSharedRecord<EditedRecord>({
      async read() {
        const now = (await getProductCatalogData()).categories.find((page) => page.id === id);
        return now ? recordOf(now) : (rawObject as EditedRecord);
      },
      write: (record) => dispatch('updateCatalog', { id, data: toSent(record) }),
    });
  const isEditing = computed(() => getters.catalogEditingState);
  const setEditing = (newStateValue: boolean) => dispatch('setCatalogEditingState', { newStateValue });
  const guard = useLeaveGuard(() => isEditing.value && form.isChanged);

  function show(page: Category | undefined): void {
    if (!page) return form.close();
    shared = sharedPage(page);
    form.open({ id: page.id, record: page.rawObject as EditedRecord });
  }
  watch(
    selected,
    (page, before) => {
      // What is being typed stands, also when the catalog is read anew.
      if (isEditing.value && page?.id === before?.id) return;
      if (isEditing.value) void setEditing(false);
      show(page);
    },
    { immediate: true },
  );

  let isGone = false;
  onScopeDispose(() => (isGone = true));
  const { isOpening, edit } = useFreshStart(
    () => selected.value?.id,
    () => setEditing(true),
  );

  const isCreating = ref(false);
  async function create(data: Partial<CatalogRecord>): Promise<boolean> {
    if (isCreating.value) return false;
    isCreating.value = true;
    let catalogId: CatalogRecord['id'] = '';
    const isDone = await attempt(async () => ({ id: catalogId } = await dispatch('addCatalog', { data })));
    isCreating.value = false;
    // Whoever has gone on to another page is not called back.
    if (!isDone || isGone) return false;
    await goTo(root + encodeURIComponent(catalogId));
    await nextTick();
    return true;
  }

  return reactive({
    form,
    isEditing,
    isCreating,
    isOpening,
    edit,
    async cancel() {
      if (!(await guard.mayLeave())) return;
      await setEditing(false);
      show(selected.value);
    },
    async save() {
      if (!(await form.save())) return;
      await setEditing(false);
      show(selected.value);
      void notice.show(i18n.t('admin.catalogs.catalogForm.saved'), 'success');
    },
    async add() {
      if (await create({ name: 'NEW CATALOG' })) await setEditing(true);
    },
    copy: async () => void (await create(copyOf(form.draft!))),
    async preview() {
      const { id, record } = form.draft!;
      await dispatch('setTempCatalog', { catalog: copyObject({ ...record, id }) as CatalogRecord });
      window.open('/catalogPagePreview', 'catalogPagePreview', 'height=1080,width=1920');
    },
  }) as CatalogEditor;
}
