/** A record as it comes from outside, such as storage or a server: nothing about it is certain. */
export type Tree = Record<string, unknown>;
export const isObject = (value: unknown): value is object => typeof value === 'object' && value !== null;
export const isRecord = (value: unknown): value is Tree => isObject(value) && !Array.isArray(value);
