/** Checks a record of input values against named rules. The messages are for developers and logs. */
import { rules as validators } from './rules';
import type { RuleOptions, Validator } from './rules';

export { isValidEmail, isValidPhone } from './forms';
export type { RuleOptions, Validator };

export type Values = Record<string, unknown>;
export interface RuleObject {
  /** One of the rules, or "custom". */
  name: string;
  /** The rule counts only when this answers true. */
  condition?: (values: Values) => boolean;
  options?: RuleOptions;
  customValidator?: Validator;
}
export type Rules = Record<string, readonly (string | RuleObject)[]>;

/** The messages of each field's broken rules; a field in order is not in the answer. */
export function validateInputs(values: Values, rules: Rules): Record<string, string[]> {
  const messages: Record<string, string[]> = {};
  for (const [field, entries] of Object.entries(rules)) {
    const broken = entries
      .filter((entry) => entry !== 'custom')
      .map((entry) => runRule(values, field, typeof entry === 'string' ? { name: entry } : entry))
      .filter((answer) => typeof answer === 'string');
    if (broken.length) messages[field] = broken;
  }
  return messages;
}

function runRule(
  values: Values,
  field: string,
  { name, condition, options = {}, customValidator }: RuleObject,
): unknown {
  const value = values[field];
  if (condition && condition(values) !== true) return undefined;
  if (name === 'custom') {
    if (!customValidator) throw new Error('Custom validation rule must implement customValidator handler');
    return customValidator(value, field, options);
  }
  const isBlank = value === undefined || value === null || value === '';
  if (isBlank && name !== 'required') return undefined;
  return validators[name]?.(value, field, options);
}
