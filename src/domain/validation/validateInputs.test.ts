/*
 * Runs the rules through `validateInputs`, as callers do, instead of calling the validators
 * directly. A table gives each rule values that it must accept and refuse; the tests after it
 * cover what lies around the rules: skipped blanks, conditions, custom validators, exact messages
 * and errors thrown for wrongly written rules. The last one guards the time that a long text may
 * take.
 */
import { expect, it } from 'vitest';
import { validateInputs } from './validateInputs';

/**
 * A field missing from the answer has passed. Undefined, null and empty text would therefore pass
 * nearly every rule unchecked, which is why the bad values use "   " instead.
 */
const passes = (rule: string, value: unknown, options = {}): boolean =>
  !validateInputs({ x: value }, { x: [{ name: rule, options }] })['x'];

// The bad EAN differs in its last digit alone: the good one's weighted sum is 36 + 3 * 18 = 90,
// the bad one's 91. The bad UUID has a 6 where only 1 to 5 may stand. A name that is no rule gives
// no message at all, as the last row holds.
it.each<[rule: string, good: unknown[], bad: unknown[]]>([
  ['required', [0, 'a', [0], false], ['  ', undefined, NaN, [], {}]],
  ['number', [12, '12.5', ' 3 '], ['12px', Infinity, '1e400', '   ']],
  ['positiveNumber', ['0.1'], [0, -1]],
  ['integer', [12], ['12', 1.5]],
  ['integers', [[], [1]], [['1'], 1]],
  ['object', [{ a: 1 }], [[], 'x']],
  [
    'url',
    ['https://a.dk', 'http://u:p@localhost:80/x?y#z', 'ftp://1.2.3.254'],
    ['a.dk', 'https://A.dk', 'http://1.2.3.255', 'mailto:a@b.dk', 'https://a'],
  ],
  ['email', ['anna.b+1@shop-x.dk', '"a b"@x.dk', 'a@[1.2.3.4]'], ['a..b@x.dk', 'a@x', 'a@bø.dk', '   ', 'a@x.dk ']],
  [
    'phone',
    ['12345678 ', '+45 12 34 56 78', '(0045)12345678', ' 12.34.56.78', '123 45 678', '+299 12 34 56'],
    ['1234567', '+45 1234567', '0045 1234567', '12345678a'],
  ],
  ['uuid', ['6F9619FF-8B86-4011-B42D-00C04FC964FF'], ['6f9619ff-8b86-6011-b42d-00c04fc964ff']],
  ['uuidsCustom', [['zzzzzzzz-0000-0000-0000-000000000001'], []], [['Z'], 'x']],
  ['employeeDiscountNumber', ['2931000000000'], ['293100000000', '1931000000000']],
  ['ean', ['5710405560867'], ['5710405560868', '571040556086']],
  ['dateFilter', ['2024,2025-*-01,15', '*-*-*'], ['2024-13-01', '2024,2024-*-*', '2024-01', 7]],
  ['dateFilters', [['*-*-*'], []], [['*-*-*', 'x'], '*-*-*']],
  ['weekFilter', ['1,3,7'], ['1,1', '0', 7]],
  ['dateAndWeekFilterEmpty', [{ weekDay: '1' }, { date: '*-*-*' }], [{ weekDay: '', date: null }, 'x']],
  ['hours', ['23:59:59'], ['24:00:00', '9:00:00', '09:00']],
  [
    'startBeforeEnd',
    [{ from: '10:00:00' }, { from: '10:00:00', to: '10:00:00' }],
    [{ from: '10:00:00', to: '09:59:59' }],
  ],
  ['unknown', ['anything'], []],
])('%s', (rule, good, bad) => {
  // Comparing the leftovers with an empty list makes a failure show the very values that went
  // wrong.
  expect(good.filter((value) => !passes(rule, value))).toEqual([]);
  expect(bad.filter((value) => passes(rule, value))).toEqual([]);
});

it('compares with the least value', () =>
  expect([passes('min', 3, { minValue: 3 }), passes('min', 2, { minValue: 3 }), passes('min', 3)]).toEqual([
    true,
    false,
    false,
  ]));

it('skips blank values but for required and custom rules', () => {
  // One message, not two: `email` is skipped for the blank value.
  expect(validateInputs({ email: '' }, { email: ['required', 'email'] })).toEqual({ email: ["'email' is missing."] });
  const customValidator = () => 'always';
  // The custom validator runs although `a` is missing. A bare "custom" is dropped before it can
  // throw for want of a validator, and `phone` skips the blank `b`.
  expect(validateInputs({}, { a: [{ name: 'custom', customValidator }], b: ['custom', 'phone'] })).toEqual({
    a: ['always'],
  });
  // With `asked` at 1 this answers false, so the missing `a` goes unreported.
  const condition = (values: Record<string, unknown>) => values['asked'] === true;
  expect(validateInputs({ asked: 1 }, { a: [{ name: 'required', condition }] })).toEqual({});
});

it('gives the messages that callers know', () => {
  const messages = validateInputs(
    { date: 'x', dates: ['y'], one: { a: '', b: null } },
    {
      date: ['dateFilter'],
      dates: [{ name: 'dateFilters', options: { errorText: 'Own' } }],
      one: ['atLeastOneRequired'],
    },
  );
  // The two blanks after 'date' are part of the expected text.
  expect(messages).toEqual({
    date: ["'date'  x must be in yyyy-mm-dd format with no duplicate values"],
    dates: ['Own'],
    one: ['At least one of the following fields must be filled: a, b'],
  });
});

it('refuses a rule that its caller wrote wrongly', () => {
  expect(() => validateInputs({}, { a: [{ name: 'custom' }] })).toThrow('must implement customValidator handler');
  expect(() => validateInputs({ a: { b: 1 } }, { a: ['atLeastOneRequired'] })).toThrow('multiple keys');
});

it('answers at once for a long wrong telephone number', () => {
  const started = performance.now();
  // Ten thousand digits and a letter at the very end: a pattern that tried many ways of dividing
  // the digits would spend its time here.
  expect(passes('phone', `${'12'.repeat(5000)}x`)).toBe(false);
  expect(performance.now() - started).toBeLessThan(200);
});
