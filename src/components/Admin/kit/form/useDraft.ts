import { computed, nextTick, reactive, ref, shallowRef } from 'vue';
import type { Merged } from '@/domain/values/mergeChanges';
import { copyObject } from '@/domain/values/values';
import type { HttpError } from '@/services/http';
import { i18n } from '@/services/i18n';
import { isGone } from '@/services/isGone';
import { useAttempt } from '../messages/useAttempt';
import { openNotice } from '../messages/useNotice';
import { isSame, setValueAt, valueAt } from './fields';
import type { Field, FormRecord } from './fields';
import { markBothChanged, refusedFields } from './fieldMarks';
import { isNumberKind, isReadable } from './numbers';
import { BothChanged, createSharedRecord, mergeRecords, RecordGone } from './sharedRecord';
import type { Merge, SharedRecord } from './sharedRecord';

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
  /** What keeps the record from being saved as it is, while that isn't about one field: a colleague has been at it, too. */
  readonly problem: string;
  readonly isSaving: boolean;
  /** The answer to the last save never came: what is put back since is a change, too. */
  readonly isUncertain: boolean;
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

/** Thrown by `save`, for what the form is to say at its button. */
export class SaveProblem extends Error {}

let forms = 0;

/**
 * A form over a working copy. `save` gets the copy as it is to be sent. Where others work on the same record, `read` gives
 * it as it is stored by then: what was changed here is laid over it. Where both have changed the same thing nothing is
 * stored; the form says so, and the next save stores what it shows.
 */
export function useDraft<Draft extends object>({
  fields,
  read,
  merge = mergeRecords,
  bothChangedText,
  save,
  failureText,
}: {
  fields: (draft: Draft) => readonly Field<Draft>[];
  /** Nothing for a record that is deleted. */
  read?: () => Promise<Draft | undefined>;
  merge?: Merge<Draft>;
  /** In place of the general text, for paths that are no fields of the form. `typed` is what was to be saved. */
  bothChangedText?: (paths: readonly string[], typed: Draft) => string;
  save: (draft: Draft) => Promise<unknown>;
  /** Takes the place of the general text after a failed save. */
  failureText?: string;
}): Form<Draft> {
  const attempt = useAttempt();
  const id = `form-${++forms}`;
  const draft = ref<Draft>();
  const stored = shallowRef<Draft>();
  const errors = shallowRef<Record<string, string>>({});
  const problem = ref('');
  const isSaving = ref(false);
  const isUncertain = ref(false);
  const unreadable = reactive(new Set<string>());

  const shownFields = (record: Draft) => fields(record).filter(({ hidden }) => !hidden?.(record));
  const described = computed(() => (draft.value ? shownFields(draft.value as Draft) : []));
  const isFieldChanged = ({ path }: Field<Draft>) => !isSame(valueAt(draft.value!, path), valueAt(stored.value, path));

  /** A save may still be under way when another record is opened: its answer is none for that one. */
  let opened = 0;
  let shared: SharedRecord<Draft> | undefined;

  function open(record: Draft): void {
    opened++;
    shared =
      read &&
      createSharedRecord<Draft>({
        read: async () => {
          const now = await read();
          return now && readNumbers(copyObject(now));
        },
        write: save,
        merge: mergeByRules,
      });
    isUncertain.value = false;
    errors.value = {};
    problem.value = '';
    unreadable.clear();
    show(record, copyObject(record));
    readNumbers(draft.value as Draft);
    readNumbers(stored.value!);
  }
  function show(record: Draft, known: Draft): void {
    draft.value = copyObject(record) as typeof draft.value;
    stored.value = known;
  }

  /** Some numbers are stored as texts, with the point of a program. */
  function readNumbers(record: Draft): Draft {
    for (const { kind, path } of fields(record)) {
      const value = valueAt(record, path);
      if (kind === 'digits' || !isNumberKind(kind) || typeof value !== 'string') continue;
      const number = value.trim() === '' ? null : Number(value);
      if (!Number.isNaN(number)) setValueAt(record, path, number);
    }
    return record;
  }

  /** Two changes that are right alone may break a rule together, such as the last two shops, each switched off by one. */
  function mergeByRules(before: Draft, ours: Draft, theirs: Draft): Merged<Draft> {
    const { value, conflicts } = merge(before, ours, theirs);
    return { value, conflicts: conflicts.length ? conflicts : Object.keys(findErrors(value)) };
  }

  /** What is stored now is known then, and the next save goes over it. */
  function showBothChanged({ stored: now, value, conflicts }: BothChanged<Draft>): void {
    const typed = draft.value as Draft;
    show(value, now);
    const { marks, what } = markBothChanged(conflicts, described.value, now);
    errors.value = { ...marks, ...findErrors(value) };
    problem.value = bothChangedText?.(conflicts, typed) ?? i18n.t('admin.kit.bothChanged', { what });
  }

  function findErrors(record: Draft): Record<string, string> {
    const wrong = shownFields(record).flatMap((field) => {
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

  /** Nothing was stored where it gives back nothing: the form says why, for as long as somebody reads. */
  async function store(sent: Draft, mine: number): Promise<Draft | undefined> {
    try {
      if (shared) return await shared.store(stored.value!, sent);
      await save(sent);
      return sent;
    } catch (failure) {
      if (mine === opened && failure instanceof BothChanged) showBothChanged(failure as BothChanged<Draft>);
      else if (mine === opened && failure instanceof SaveProblem) problem.value = failure.message;
      else if (mine === opened && shared && (failure instanceof RecordGone || isGone(failure)))
        problem.value = i18n.t('admin.kit.deletedMeanwhile');
      else throw failure;
      return undefined;
    }
  }

  async function trySave(): Promise<boolean> {
    if (!draft.value || isSaving.value) return false;
    // "Saved" was about the save before.
    openNotice.value?.close();
    const wrong = findErrors(draft.value as Draft);
    if (Object.keys(wrong).length) {
      await showErrors(wrong);
      return false;
    }
    errors.value = {};
    problem.value = '';
    dropHiddenTexts(draft.value as Draft);
    const sent = copyObject(draft.value) as Draft;
    const focused = document.activeElement;
    const mine = opened;
    isSaving.value = true;
    let refused: Record<string, string> = {};
    let saved: Draft | undefined;
    const isAnswered = await attempt(
      async () => (saved = await store(sent, mine)),
      (failure) => {
        refused = refusedFields(failure, described.value);
        if (!Object.keys(refused).length) return isGone(failure) ? i18n.t('admin.kit.deletedMeanwhile') : failureText;
        // The fields say it, in words for staff: no dialog with those of the server.
        Object.assign((failure as HttpError).response!.data as object, { suppressUserWarning: true });
        return i18n.t('admin.kit.fieldWrong');
      },
    );
    const isDone = isAnswered && saved !== undefined;
    isSaving.value = false;
    if (mine !== opened) return isDone;
    isUncertain.value = shared?.isUncertain ?? false;
    if (isDone) {
      // With what colleagues have changed meanwhile.
      if (isSame(saved, sent)) stored.value = saved;
      else show(saved!, saved!);
    }
    // The form took no input meanwhile, and so lost the focus.
    await nextTick();
    const marked = { ...errors.value, ...refused };
    if (Object.keys(marked).length) await showErrors(marked);
    else if (document.activeElement === document.body) (focused as HTMLElement | null)?.focus?.();
    return isDone;
  }

  return reactive({
    id,
    draft,
    stored,
    fields: described,
    errors,
    problem,
    isSaving,
    isUncertain,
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
