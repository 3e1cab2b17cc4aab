/*
 * Checks the rules and key filters by calling them directly: the rules with a translator that
 * gives back the key, so that a failure can be told by name, the filters with bare key events.
 */
import { expect, it, vi } from 'vitest';
import type { Store } from '@/store/core';
import { session } from '../session';
import { createValidationRules, validateForm, validateNumberInputEvent, validateTimeInputEvent } from './formRules';

it('accepts a form when every field passes, and tells what is wrong with one that does not', () => {
  session.start({ getters: { getUserData: { email: 'a@b.dk' } } } as unknown as Store);
  const { required, email, phone, repeatEmailForVerification } = createValidationRules((key) => key);
  // The number 0 counts as empty, the text "0" does not. Undefined and null are checked as the
  // words "undefined" and "null".
  expect([required(0), required('0'), email(undefined), phone('12 34 56 78'), phone(null)]).toEqual([
    'libraries.utils.required',
    true,
    'libraries.utils.invalidEmail',
    true,
    'libraries.utils.invalidPhone',
  ]);
  const form = (value: string) => ({
    email: { value, rules: [required, repeatEmailForVerification] },
    note: { value },
  });
  expect([validateForm(form('a@b.dk')), validateForm(form('x@b.dk'))]).toEqual([true, false]);
});

it('lets only fitting keys into a field', () => {
  const typed = (handler: typeof validateTimeInputEvent, keys: string[]) =>
    keys.filter((key) => handler({ key, preventDefault: vi.fn() }));
  expect(typed(validateNumberInputEvent, ['7', '+', 'Backspace', 'a', 'e', ':'])).toEqual(['7', '+', 'Backspace']);
  expect(typed(validateTimeInputEvent, ['7', '+', 'Tab', ':'])).toEqual(['7', 'Tab', ':']);
});
