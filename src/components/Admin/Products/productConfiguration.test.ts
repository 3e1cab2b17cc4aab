import { expect, it } from 'vitest';
import { mergeConfigurations, toDraft } from './productConfiguration';

const choices = (names: string[], ...defaultSelectedArray: number[]) =>
  toDraft({ name: 'Fyld', options: { options: names.map((name) => ({ name })), defaultSelectedArray } });

it('keeps what is chosen beforehand when a colleague has put another choice before it', () => {
  const stored = choices(['Salat', 'Tomat', 'Løg'], 0);
  const { value, conflicts } = mergeConfigurations(
    stored,
    choices(['Salat', 'Tomat', 'Løg'], 0, 2),
    choices(['Agurk', 'Salat', 'Løg'], 1),
  );
  expect([value.options, conflicts]).toEqual([choices(['Agurk', 'Salat', 'Løg'], 1, 2).options, []]);
});

it('leaves it to the server to refuse what is no list', () => {
  const [stored, typed, theirs] = [choices(['Salat']), choices(['Salat']), choices(['Salat', 'Løg'])];
  typed.options.defaultSelectedArray = {} as number[];
  expect(mergeConfigurations(stored, typed, theirs).value.options.defaultSelectedArray).toEqual({});
});
