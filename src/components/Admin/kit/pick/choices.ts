/** What staff pick from: a list that is there, or one that is still on its way. */
import { shareWhileUsed } from '@/components/UtilityComponents/shareWhileUsed';
import { useRecords } from '../list/useRecords';
import type { RecordState } from '../list/useRecords';

export interface Choice<Id = string | number | null> {
  id: Id;
  name: string;
}
export interface LoadedChoices {
  readonly records: readonly Choice[];
  readonly state: RecordState;
  reload: () => Promise<void>;
}
export type Choices = readonly Choice[] | LoadedChoices;

export const choicesIn = (choices: Choices): readonly Choice[] => ('records' in choices ? choices.records : choices);

/** As a list shows them; nothing for an id that is gone, and for no list at all. */
export const namesOf = (choices: Choices, ids: readonly Choice['id'][] | null | undefined): string | undefined =>
  ids?.map((id) => choicesIn(choices).find((choice) => choice.id === id)?.name ?? '').join(', ');

/**
 * A list that several fields of a page share: the first one loads it, and it ends with the last.
 * `export const useTags = shareChoices(() => tagService.findAll());`
 */
export const shareChoices = <Record extends Choice>(load: () => Promise<Record[]>) =>
  shareWhileUsed(() => useRecords<Record>({ load }));
