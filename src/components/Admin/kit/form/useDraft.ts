import { computed, nextTick, reactive, ref, shallowRef } from 'vue';
import { copyObject } from '@/domain/values/values';
import { HttpError } from '@/services/http';
import { i18n } from '@/services/i18n';
import { isGone } from '../messages/isGone';
import { useAttempt } from '../messages/useAttempt';
import { isSame, setValueAt, valueAt } from './fields';
import type { Field, FormRecord } from './fields';
import { isNumberKind, isReadable } from './numbers';

export interface Form<Draft extends object = FormRecord> {
  /** The working copy; absent while nothing is open. */
  draft: Draft | undefined;
  /** The same as the server knows it. */
  readonly stored: Draft | undefined;
  /** The fields that are shown now. */
  readonly fields: readonly Field<Draft>[];
  /** What is wrong, by the field's path. */
  readonly errors: Readonly<Record<string, string>>;
  readonly isChanged: boolean;
  /** What a save would change, in the words of the form. */
  readonly changes: readonly string[];
  readonly isSaving: boolean;
  /** Begins with a copy of this record. What was typed into the one before is gone: ask first. */
  open: (record: Draft) => void;
  /** Back to what is stored. */
  reset: () => void;
  close: () => void;
  /** Writes what somebody chose or typed, with all that follows from it. */
  set: (field: Field<Draft>, value: unknown) => void;
  /** A control shows a text that it can't turn into a value: the draft holds the value before it, and can't be saved. */
  setUnreadable: (field: Field<Draft>, isUnreadable: boolean) => void;
  /**
   * Marks every field that is wrong and sends nothing then. One save at a time; a failed one keeps everything, and marks
   * what the server has refused. Resolves to whether it is saved.
   */
  save: () => Promise<boolean>;
  /** Names the fields in the page. */
  readonly id: string;
}

let forms = 0;

/** A form over a working copy. `save` gets the copy as it is to be sent. */
export function useDraft<Draft extends object>({
  fields,
  save,
  failureText,
}: {
  fields: (draft: Draft) => readonly Field<Draft>[];
  save: (draft: Draft) => Promise<unknown>;
  /** Takes the place of the general text after a failed save. */
  failureText?: string;
}): Form<Draft> {
  const attempt = useAttempt();
  const id = `form-${++forms}`;
  const draft = ref<Draft>();
  const stored = shallowRef<Draft>();
  const errors = shallowRef<Record<string, string>>({});
  const isSaving = ref(false);
  const unreadable = reactive(new Set<string>());

  const described = computed(() => {
    const record = draft.value as Draft | undefined;
    return record ? fields(record).filter(({ hidden }) => !hidden?.(record)) : [];
  });
  const isFieldChanged = ({ path }: Field<Draft>) => !isSame(valueAt(draft.value!, path), valueAt(stored.value, path));

  /** A save may still be under way when another record is opened: its answer is none for that one. */
  let opened = 0;

  function open(record: Draft): void {
    opened++;
    draft.value = copyObject(record) as typeof draft.value;
    stored.value = copyObject(record);
    errors.value = {};
    unreadable.clear();
    readStoredNumbers();
  }

  /** Some numbers are stored as texts, with the point of a program. */
  function readStoredNumbers(): void {
    for (const { kind, path } of fields(draft.value as Draft)) {
      const value = valueAt(draft.value!, path);
      if (kind === 'digits' || !isNumberKind(kind) || typeof value !== 'string') continue;
      const number = value.trim() === '' ? null : Number(value);
      if (Number.isNaN(number)) continue;
      setValueAt(draft.value!, path, number);
      setValueAt(stored.value!, path, number);
    }
  }

  function findErrors(record: Draft): Record<string, string> {
    const wrong = described.value.flatMap((field) => {
      if (field.disabled?.(record)) return [];
      const value = valueAt(record, field.path);
      if (unreadable.has(field.path))
        return [[field.path, i18n.t(field.kind === 'tags' ? 'admin.kit.notAdded' : 'admin.kit.notJson')]];
      if (isNumberKind(field.kind) && !isReadable(field.kind, value))
        return [[field.path, i18n.t('admin.kit.notANumber')]];
      const text = field.rules?.map((rule) => rule(value, record)).find((answer) => answer !== true);
      return text === undefined ? [] : [[field.path, text]];
    });
    return Object.fromEntries(wrong) as Record<string, string>;
  }

  /** A text in place of a number may stand in a field that has been hidden since: what was stored there stays. */
  function dropHiddenTexts(record: Draft): void {
    for (const { kind, path } of fields(record)) {
      if (isNumberKind(kind) && !isReadable(kind, valueAt(record, path))) {
        setValueAt(record, path, valueAt(stored.value, path));
      }
    }
  }

  /** Marks the fields, also in parts of the form that are folded, and leads to the first one. */
  async function showErrors(found: Record<string, string>): Promise<void> {
    errors.value = found;
    await nextTick();
    const marked = described.value.flatMap(({ path }) =>
      Object.hasOwn(found, path) ? (document.getElementById(`${id}-${path}`) ?? []) : [],
    );
    for (const element of marked) element.closest('details')?.setAttribute('open', '');
    marked[0]?.scrollIntoView?.({ block: 'nearest' });
    marked[0]?.querySelector<HTMLElement>('input, textarea, button, [tabindex]')?.focus();
  }

  async function trySave(): Promise<boolean> {
    if (!draft.value || isSaving.value) return false;
    const wrong = findErrors(draft.value as Draft);
    if (Object.keys(wrong).length) {
      await showErrors(wrong);
      return false;
    }
    errors.value = {};
    dropHiddenTexts(draft.value as Draft);
    const sent = copyObject(draft.value) as Draft;
    const focused = document.activeElement;
    const mine = opened;
    isSaving.value = true;
    let refused: Record<string, string> = {};
    const isDone = await attempt(
      () => save(sent),
      (failure) => {
        refused = refusedFields(failure, described.value);
        if (!Object.keys(refused).length) return isGone(failure) ? i18n.t('admin.kit.gone') : failureText;
        // The fields say it, in words for staff: no dialog with those of the server.
        Object.assign((failure as HttpError).response!.data as object, { suppressUserWarning: true });
        return i18n.t('admin.kit.fieldWrong');
      },
    );
    isSaving.value = false;
    if (mine !== opened) return isDone;
    if (isDone) stored.value = sent;
    // The form took no input meanwhile, and so lost the focus.
    await nextTick();
    if (Object.keys(refused).length) await showErrors(refused);
    else if (document.activeElement === document.body) (focused as HTMLElement | null)?.focus?.();
    return isDone;
  }

  return reactive({
    id,
    draft,
    stored,
    fields: described,
    errors,
    isSaving,
    isChanged: computed(() => draft.value !== undefined && (unreadable.size > 0 || !isSame(draft.value, stored.value))),
    changes: computed(() => [...new Set(described.value.filter(isFieldChanged).map(({ label }) => label))]),
    open,
    reset: () => stored.value && open(stored.value),
    close() {
      opened++;
      draft.value = stored.value = undefined;
    },
    set(field: Field<Draft>, value: unknown) {
      setValueAt(draft.value!, field.path, value);
      errors.value = Object.fromEntries(Object.entries(errors.value).filter(([path]) => path !== field.path));
      field.follow?.(draft.value as Draft);
    },
    setUnreadable: ({ path }: Field<Draft>, isUnreadable: boolean) =>
      void (isUnreadable ? unreadable.add(path) : unreadable.delete(path)),
    save: trySave,
  }) as unknown as Form<Draft>;
}

/** What the server found wrong, under the paths of the form. A field of a record may hold several of the form's. */
function refusedFields(failure: unknown, fields: readonly Field[]): Record<string, string> {
  const body = failure instanceof HttpError ? (failure.response?.data as Refused | undefined) : undefined;
  const entries = Object.keys(body?.data?.validationResult ?? {}).flatMap((name) => {
    const field = fields.find(({ path }) => path === name) ?? fields.find(({ path }) => path.startsWith(`${name}.`));
    return field ? [[field.path, field.refusedText ?? i18n.t('admin.kit.refused')]] : [];
  });
  return Object.fromEntries(entries) as Record<string, string>;
}
interface Refused {
  data?: { validationResult?: Record<string, unknown> };
}
