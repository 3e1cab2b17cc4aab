/** A form as data: where each value stands, what it is called, which control edits it, what it asks for. */
import type { Component } from 'vue';
import type { Choices } from '../pick/choices';

// A description reaches into records of every form.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type FormRecord = Record<string, any>;

interface Common<Draft> {
  /** Where the value stands in the record, as in "options.leadTime". */
  path: string;
  label: string;
  /** Stands under the label. */
  hint?: string;
  /** Each answers true, or the text that tells what is wrong. */
  rules?: readonly ((value: unknown, draft: Draft) => true | string)[];
  /** Stands under the control, and keeps nobody from saving. */
  advice?: (value: unknown, draft: Draft) => string | undefined;
  /** Stands at the field when the server refuses it: only it knows, for instance, that a code is taken. */
  refusedText?: string;
  hidden?: (draft: Draft) => boolean;
  disabled?: (draft: Draft) => boolean;
  /** What follows when somebody changes the value. Opening a record sets nothing off. */
  follow?: (draft: Draft) => void;
}

type Kind =
  /** `limit` counts the letters; it keeps nobody from saving. */
  | { kind: 'text'; unit?: string; placeholder?: string; type?: 'email' | 'password' | 'tel' | 'url'; limit?: number }
  | { kind: 'area'; limit?: number }
  /** A number without decimals: "1.000" is a thousand. Empty is null. */
  | { kind: 'whole'; unit?: string; placeholder?: string }
  /** "12,5" and "12.5" are the same. Empty is null. */
  | { kind: 'decimal'; unit?: string }
  /** A decimal number, but "1.000" is a thousand. */
  | { kind: 'price'; unit?: string }
  /** A text that begins with a digit and keeps its zeros: EAN, post code, ids of other systems. Empty is null. */
  | { kind: 'digits' }
  /** "yyyy-MM-dd" and "HH:mm"; empty is null. What lies before `min` is not offered, but can be typed. */
  | { kind: 'date' | 'time'; min?: string }
  /** One text field for each entry of a list; with `addText` there can be more, and fewer. */
  | { kind: 'texts'; placeholder?: string; addText?: string }
  | { kind: 'check' }
  /** `alarm`: on means that customers are shut out. */
  | { kind: 'switch'; alarm?: boolean }
  /** A switch for each choice: the list of those that are on. */
  | { kind: 'switches'; choices: Choices }
  /** One of them; long lists can be searched. */
  | { kind: 'select'; choices: Choices; clearable?: boolean }
  /** Several of them, found by typing and shown as chips. */
  | { kind: 'several'; choices: Choices }
  /** Ticks for all of them; with `searchLabel` one can search. What is chosen comes first then, or with `chosenFirst`. */
  | { kind: 'list'; choices: Choices; searchLabel?: string; chosenFirst?: boolean }
  /** `check` answers true, or the text that tells why a word can't be added. */
  | { kind: 'tags'; addText: string; check?: (tag: string) => true | string }
  | { kind: 'json'; height?: number }
  /** A control of the page's own with `v-model`; it gets `label`, `disabled` and `props`, and may emit `unreadable`. */
  | { kind: 'own'; component: Component; props?: object };

// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type Field<Draft = any> = Common<Draft> & Kind;

// eslint-disable-next-line @typescript-eslint/no-explicit-any
export interface Section<Draft = any> {
  title: string;
  fields: Field<Draft>[];
  hidden?: (draft: Draft) => boolean;
  /** Seldom needed: closed until somebody asks for it. */
  folded?: boolean;
}

/** All fields of the sections that are shown. */
export const fieldsOf = <Draft>(sections: readonly Section<Draft>[], draft: Draft): Field<Draft>[] =>
  sections.filter(({ hidden }) => !hidden?.(draft)).flatMap(({ fields }) => fields);

export const valueAt = (record: FormRecord | null | undefined, path: string): unknown =>
  path.split('.').reduce<FormRecord | null | undefined>((node, key) => node?.[key], record);

export function setValueAt(record: FormRecord, path: string, value: unknown): void {
  const keys = path.split('.');
  const last = keys.pop()!;
  keys.reduce((node, key) => (node[key] ??= {}), record)[last] = value;
}

/** Of rules: no list is stored in place of an empty one, and stands for everything. */
export const orNull = <Entry>(list: Entry[]): Entry[] | null => (list.length ? list : null);

const isEmpty = (value: unknown): boolean => value === undefined || value === null || value === '';

/** Whether a save would store the same. Nothing, null and an empty text count as one. */
export function isSame(one: unknown, other: unknown): boolean {
  if (one === other || (isEmpty(one) && isEmpty(other))) return true;
  if (typeof one !== 'object' || typeof other !== 'object' || !one || !other) return false;
  if (Array.isArray(one) !== Array.isArray(other)) return false;
  if (Array.isArray(one) && one.length !== (other as unknown[]).length) return false;
  const [first, second] = [one as FormRecord, other as FormRecord];
  return [...new Set([...Object.keys(first), ...Object.keys(second)])].every((key) => isSame(first[key], second[key]));
}
