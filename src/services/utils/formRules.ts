/*
 * Judges form input in two ways: rules check a value and explain a failure, key filters hold back
 * unfitting characters during typing. `createValidationRules` binds the rules to a translator, a
 * form lists them per field, and `validateForm` reduces them to one yes or no. The repeated email
 * address is compared with the user data in the session's store.
 */
import { isValidEmail, isValidPhone } from '@/domain/validation/validateInputs';
import type { NamesIn, Translate } from '../i18n';
import { session } from '../session';

/** True, or the text that tells what is wrong. */
export type FormRule = (value: unknown) => true | string;
export interface FormField {
  value: unknown;
  rules?: readonly FormRule[];
}

export function createValidationRules(
  t: Translate,
): Record<'required' | 'email' | 'repeatEmailForVerification' | 'phone', FormRule> {
  // The text is translated when a value fails, not when the rule is made.
  const rule =
    (passes: (value: unknown) => boolean, key: NamesIn<'libraries.utils'>): FormRule =>
    (value) =>
      passes(value) || t(`libraries.utils.${key}`);
  return {
    // Blanks are no answer.
    required: rule((value) => Boolean(typeof value === 'string' ? value.trim() : value), 'required'),
    email: rule((value) => isValidEmail(String(value)), 'invalidEmail'),
    repeatEmailForVerification: rule(
      (value) => value === session.store?.getters.getUserData.email,
      'invalidRepeatEmail',
    ),
    phone: rule((value) => isValidPhone(String(value)), 'invalidPhone'),
  };
}

/**
 * Compares with true itself, since a failure text is truthy as well. Without rules a value passes.
 */
export const validateValue = (value: unknown, rules: readonly FormRule[] = []): boolean =>
  rules.every((rule) => rule(value) === true);

export const validateForm = (form: Readonly<Record<string, FormField>>): boolean =>
  Object.values(form).every(({ value, rules }) => validateValue(value, rules));

const editingKeys = ['Delete', 'Backspace', 'ArrowLeft', 'ArrowRight', 'Tab', 'Enter', 'ArrowUp', 'ArrowDown'];

const allowKeys =
  (allowed: RegExp) =>
  (event: Pick<KeyboardEvent, 'key' | 'preventDefault'>): boolean => {
    // Editing keys have to be listed by name: the pattern looks for characters and would hold back
    // Backspace or Tab.
    if (editingKeys.includes(event.key) || allowed.test(event.key)) return true;
    event.preventDefault();
    return false;
  };

export const validateNumberInputEvent = allowKeys(/[\d+\-()\s]/);
/** For callers outside. */
export const validateTimeInputEvent = allowKeys(/[\d:]/);
