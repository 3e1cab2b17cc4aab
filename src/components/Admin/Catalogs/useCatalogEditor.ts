import { computed, inject, nextTick, reactive, ref, watch } from 'vue';
import type { InjectionKey, Ref } from 'vue';
import type { CatalogRecord } from '@/domain/records/catalog';
import { copyObject } from '@/domain/values/values';
import { goTo } from '@/platform/navigation';
import { i18n } from '@/services/i18n';
import { useStore } from '@/store/core';
import { useMenuPages } from '../editorCatalog';
import { createOnce } from '../kit/form/createOnce';
import type { Field } from '../kit/form/fields';
import { useDraft } from '../kit/form/useDraft';
import type { Form } from '../kit/form/useDraft';
import { useNotice } from '../kit/messages/useNotice';
import { useLeaveGuard } from '../kit/page/useLeaveGuard';
import { useFreshCatalog } from '../useFreshCatalog';
import { copyOf, isNew, toDraft } from './catalogRecord';
import type { CatalogDraft, EditedRecord } from './catalogRecord';
import { mergePages } from './mergePages';

export interface CatalogEditor {
  /** Closed while no page is selected. */
  readonly form: Form<CatalogDraft>;
  readonly isEditing: boolean;
  /** A colleague has deleted the page: it stays in sight until another one is chosen. */
  readonly isGone: boolean;
  /** The page is read anew before it can be edited or copied. */
  readonly isOpening: boolean;
  /** Begins with the page as it is now. */
  edit: () => Promise<void>;
  /** Asks first when something was typed. */
  cancel: () => Promise<void>;
  save: () => Promise<void>;
  /** Opens a page that is stored, and seen by customers, once it is saved. */
  add: () => void;
  copy: () => Promise<void>;
  /** Shows the page as it stands in the form, in a window of its own. */
  preview: () => Promise<void>;
}

/** Whether the form holds a page that no list has yet: of the list beside it, none is chosen then. */
export const writesNewPage: InjectionKey<Ref<boolean>> = Symbol('writesNewPage');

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
  const { getters, dispatch, state } = useStore();
  const notice = useNotice();
  const pages = useMenuPages();
  const { isOpening, open, read } = useFreshCatalog();
  const find = (id = getters.selectedCatalogId) => pages.value.find((page) => String(page.id) === String(id));
  const selected = computed<CatalogRecord | undefined>(
    (last) => find() ?? (String(last?.id) === String(getters.selectedCatalogId) ? last : undefined),
  );

  const form: Form<CatalogDraft> = useDraft<CatalogDraft>({
    fields,
    async read() {
      // Nobody else knows a new one.
      if (isNew(form.stored!)) return form.stored;
      const now = await read(() => find(form.stored!.id));
      return now && toDraft(now);
    },
    merge: mergePages,
    async save(draft) {
      const data = toSent(draft.record);
      if (isNew(draft)) madeId = (await create(data)).id;
      else await dispatch('updateCatalog', { id: draft.id, data });
    },
  });
  const isEditing = computed(() => getters.catalogEditingState);
  const setEditing = (newStateValue: boolean) => dispatch('setCatalogEditingState', { newStateValue });
  const guard = useLeaveGuard(() => isEditing.value && form.isChanged);
  const isWritingNew = inject(writesNewPage, () => ref(false), true);
  watch(
    () => isEditing.value && !!form.draft && isNew(form.draft),
    (isWriting) => (isWritingNew.value = isWriting),
  );

  function show(page: CatalogRecord | undefined): void {
    if (page) form.open(toDraft(page));
    else form.close();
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

  let create: (record: EditedRecord) => Promise<Pick<CatalogRecord, 'id'>>;
  let madeId: CatalogRecord['id'] = '';
  function begin(record: EditedRecord): void {
    const known = new Set(pages.value.map(({ id }) => id));
    create = createOnce<EditedRecord, Pick<CatalogRecord, 'id'>>({
      find: ({ name }) => read(() => pages.value.find((page) => !known.has(page.id) && page.name === name)),
      create: (data) => dispatch('addCatalog', { data }),
      update: ({ id }, data) => dispatch('updateCatalog', { id, data: { ...toDraft(find(id)!).record, ...data } }),
    });
    form.open({ id: '', record });
    void setEditing(true);
  }

  return reactive({
    form,
    isEditing,
    isGone: computed(() => !!selected.value && !find()),
    isOpening,
    edit: () => open(find, ({ id }) => void (id === selected.value?.id && setEditing(true))),
    async cancel() {
      if (!(await guard.mayLeave())) return;
      await setEditing(false);
      show(selected.value);
    },
    async save() {
      const wasNew = isNew(form.draft!);
      if (!(await form.save())) return;
      await setEditing(false);
      if (wasNew) {
        await goTo(root + encodeURIComponent(madeId));
        await nextTick();
      } else if (!state.main.isCatalogBehind) {
        // Where the catalog could not be read since, the form knows better.
        show(selected.value);
      }
      void notice.show(i18n.t('admin.catalogs.catalogForm.saved'), 'success');
    },
    add: () => begin({ name: 'NEW CATALOG' }),
    copy: () => open(find, (page) => begin(copyOf(toDraft(page)))),
    async preview() {
      const { id, record } = form.draft!;
      await dispatch('setTempCatalog', { catalog: copyObject({ ...record, id }) as CatalogRecord });
      window.open('/catalogPagePreview', 'catalogPagePreview', 'height=1080,width=1920');
    },
  }) as CatalogEditor;
}
