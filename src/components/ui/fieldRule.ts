import type { MaskInputOptions } from 'maska';

/** True when the value is fine, else what to tell the customer. */
export type FieldRule = (value: string) => true | string;

/** A pattern for what is typed, with # for a digit: "## ##"; for telephone numbers, `phoneMask`. */
export type FieldMask = string | MaskInputOptions;
