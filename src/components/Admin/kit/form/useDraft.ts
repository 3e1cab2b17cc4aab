import { computed, reactive, ref, shallowRef } from 'vue';
import { copyObject } from '@/domain/values/values';
import type { HttpError } from '@/services/http';
import { i18n } from '@/services/i18n';
import { isGone } from '@/services/isGone';
import { explainHere } from '@/store/modules/main/errorDisplay';
import { tellFailure } from '../messages/useAttempt';
import { openNotice, useNotice } from '../messages/useNotice';
import { isSame, setValueAt, valueAt } from './fields';
import type { Field, FormRecord } from './fields';
import { findErrors, markBothChanged, refusedFields } from './fieldMarks';
import type { Marks } from './fieldMarks';
import { goToFirst, keepFocus } from './formFocus';
import { dropUnreadable, readStoredNumbers } from './numbers';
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
  const notice = useNotice();
  const id = `form-${++forms}`;
  const draft = ref<Draft>();
  const stored = shallowRef<Draft>();
  const errors = shallowRef<Marks>({});
  const problem = ref('');
  const isSaving = ref(false);
  const isUncertain = ref(false);
  const unreadable = reactive(new Set<string>());

  const shownFields = (record: Draft) => fields(record).filter(({ hidden }) => !hidden?.(record));
  const described = computed(() => (draft.value ? shownFields(draft.value as Draft) : []));
  const isFieldChanged = ({ path }: Field<Draft>) => !isSame(valueAt(draft.value!, path), valueAt(stored.value, path));
  const errorsIn = (record: Draft) => findErrors(record, shownFields(record), unreadable);
  const marked = () => described.value.filter(({ path }) => Object.hasOwn(errors.value, path)).map(({ path }) => path);

  /** A save may still be under way when another record is opened: its answer is none for that one. */
  let opened = 0;
  let shared: SharedRecord<Draft> | undefined;

  function open(record: Draft): void {
    opened++;
    shared = read && createSharedRecord<Draft>({ read: readNow, write: save, merge: mergeByRules });
    isUncertain.value = false;
    errors.value = {};
    problem.value = '';
    unreadable.clear();
    show(record, copyObject(record));
    withNumbers(draft.value as Draft);
    withNumbers(stored.value!);
  }
  function show(record: Draft, known: Draft): void {
    draft.value = copyObject(record) as typeof draft.value;
    stored.value = known;
  }
  function withNumbers(record: Draft): Draft {
    readStoredNumbers(record, fields(record));
    return record;
  }

  async function readNow(): Promise<Draft | undefined> {
    const now = await read!();
    return now && withNumbers(copyObject(now));
  }
  /** Two changes that are right alone may break a rule together, such as the last two shops, each switched off by one. */
  function mergeByRules(...versions: Parameters<Merge<Draft>>): ReturnType<Merge<Draft>> {
    const { value, conflicts } = merge(...versions);
    return { value, conflicts: conflicts.length ? conflicts : Object.keys(errorsIn(value)) };
  }

  async function trySave(): Promise<boolean> {
    if (!draft.value || isSaving.value) return false;
    // "Saved" was about the save before.
    openNotice.value?.close();
    errors.value = errorsIn(draft.value as Draft);
    if (marked().length) {
      await goToFirst(id, marked());
      return false;
    }
    problem.value = '';
    dropUnreadable(draft.value, fields(draft.value as Draft), stored.value!);
    const sent = copyObject(draft.value) as Draft;
    const returnFocus = keepFocus();
    const mine = opened;
    isSaving.value = true;
    const { saved, failure } = await send(sent);
    isSaving.value = false;
    if (mine === opened) {
      isUncertain.value = shared?.isUncertain ?? false;
      if (!saved) explain(failure);
      else if (isSame(saved, sent)) stored.value = saved;
      // With what colleagues have changed meanwhile.
      else show(saved, saved);
      await (marked().length ? goToFirst(id, marked()) : returnFocus());
    } else if (!saved) tell(failure);
    return saved !== undefined;
  }

  /** Gives back what is stored then, or why nothing was. */
  async function send(sent: Draft): Promise<{ saved?: Draft; failure?: unknown }> {
    try {
      if (shared) return { saved: await shared.store(stored.value!, sent) };
      await save(sent);
      return { saved: sent };
    } catch (failure) {
      return { failure };
    }
  }

  /** Says why nothing was stored: at the fields, at the form, or else in a notice. */
  function explain(failure: unknown): void {
    if (failure instanceof BothChanged) return showBothChanged(failure as BothChanged<Draft>);
    if (failure instanceof SaveProblem) return void (problem.value = failure.message);
    if (shared && isDeleted(failure)) return void (problem.value = i18n.t('admin.kit.deletedMeanwhile'));
    errors.value = refusedFields(failure, described.value);
    if (!marked().length) return tell(failure);
    explainHere((failure as HttpError).response!.data as object);
    tellFailure(notice, failure, i18n.t('admin.kit.fieldWrong'));
  }
  const isDeleted = (failure: unknown) => failure instanceof RecordGone || isGone(failure);
  const tell = (failure: unknown) =>
    tellFailure(notice, failure, isDeleted(failure) ? i18n.t('admin.kit.deletedMeanwhile') : failureText);

  /** What is stored now is known then, and the next save goes over it. */
  function showBothChanged({ stored: now, value, conflicts }: BothChanged<Draft>): void {
    const typed = draft.value as Draft;
    show(value, now);
    const { marks, what } = markBothChanged(conflicts, described.value, now);
    errors.value = { ...marks, ...errorsIn(value) };
    problem.value = bothChangedText?.(conflicts, typed) ?? i18n.t('admin.kit.bothChanged', { what });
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
