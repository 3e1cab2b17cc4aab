/** What stands at the fields of a form that could not be saved as it is, by their paths. */
import { HttpError } from '@/services/http';
import { i18n } from '@/services/i18n';
import { choicesIn } from '../pick/choices';
import { valueAt } from './fields';
import type { Field } from './fields';
import { isNumberKind, isReadable, showNumber } from './numbers';

export type Marks = Readonly<Record<string, string>>;

/** What staff must mend before the record can be saved. At the `unreadable` paths stand texts that are no value. */
export function findErrors<Draft extends object>(
  record: Draft,
  fields: readonly Field<Draft>[],
  unreadable: ReadonlySet<string>,
): Marks {
  const errorOf = (field: Field<Draft>): string | undefined => {
    const value = valueAt(record, field.path);
    if (unreadable.has(field.path)) return i18n.t(field.kind === 'tags' ? 'admin.kit.notAdded' : 'admin.kit.notJson');
    if (isNumberKind(field.kind) && !isReadable(field.kind, value)) return i18n.t('admin.kit.notANumber');
    return field.rules?.map((rule) => rule(value, record)).find((answer) => answer !== true) as string | undefined;
  };
  const wrong = fields.filter(({ disabled }) => !disabled?.(record)).map((field) => [field.path, errorOf(field)]);
  return Object.fromEntries(wrong.filter(([, text]) => text !== undefined)) as Marks;
}

/** `conflicts` are the paths of what a colleague has changed, too; `what` names them in the form's words. */
export function markBothChanged(
  conflicts: readonly string[],
  fields: readonly Field[],
  stored: object,
): { marks: Marks; what: string } {
  const isInside = (path: string, outer: string) => `${path}.`.startsWith(`${outer}.`);
  const changed = conflicts.flatMap(
    (path) =>
      fields.find((field) => isInside(path, field.path)) ?? fields.find((field) => isInside(field.path, path)) ?? [],
  );
  const names = new Set(changed.flatMap(({ label }) => (label ? `“${label}”` : [])));
  return {
    marks: Object.fromEntries(changed.map((field) => [field.path, textOfStored(field, valueAt(stored, field.path))])),
    what: [...names].join(', ') || i18n.t('admin.kit.bothChangedSame'),
  };
}

/** What a colleague has stored, where it can be said in a word. */
function textOfStored(field: Field, value: unknown): string {
  // The entries of the colleague's list may stand in other places.
  const isInList = /\.\d/.test(field.path);
  const isPlain = isNumberKind(field.kind) || ['text', 'area', 'date', 'time', 'select'].includes(field.kind);
  const chosen = field.kind === 'select' && choicesIn(field.choices).find(({ id }) => id === value)?.name;
  const text = isPlain ? chosen || showNumber(value) : '';
  return text && text.length <= 80 && !isInList
    ? i18n.t('admin.kit.colleagueStored', { text })
    : i18n.t('admin.kit.colleagueChanged');
}

/** What the server found wrong, under the paths of the form. A field of a record may hold several of the form's. */
export function refusedFields(failure: unknown, fields: readonly Field[]): Marks {
  const body = failure instanceof HttpError ? (failure.response?.data as Refused | undefined) : undefined;
  const entries = Object.keys(body?.data?.validationResult ?? {}).flatMap((name) => {
    const field = fields.find(({ path }) => path === name) ?? fields.find(({ path }) => path.startsWith(`${name}.`));
    return field ? [[field.path, field.refusedText ?? i18n.t('admin.kit.refused')]] : [];
  });
  return Object.fromEntries(entries) as Marks;
}
interface Refused {
  data?: { validationResult?: Record<string, unknown> };
}
