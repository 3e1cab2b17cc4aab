import type { Component, VNode } from 'vue';

/**
 * Of what a template's frame offers to every screen, the inputs that this one declares. Anything more would end up as
 * attributes on the screen's element.
 */
export function screenInputs(screen: VNode | undefined, offered: Record<string, unknown>): Record<string, unknown> {
  const declared = (screen?.type as (Component & { props?: object | string[] }) | undefined)?.props ?? {};
  const names = Array.isArray(declared) ? declared : Object.keys(declared);
  return Object.fromEntries(Object.entries(offered).filter(([name]) => names.includes(name)));
}
