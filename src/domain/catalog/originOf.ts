interface Part {
  id: string;
  options?: Record<string, unknown>;
}

/**
 * Another list of choices is another configuration, in place of the one before it. All that have followed each other name
 * the first of them.
 */
export const originOf = ({ id, options }: Part): string => String(options?.['replaces'] ?? id);
