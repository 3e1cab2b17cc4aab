/** Where staff stand in a form, and where it leads them. */
import { nextTick } from 'vue';

/** Leads to the first of the marked fields, once they are drawn; parts of the form that hide one are unfolded. */
export async function goToFirst(formId: string, paths: readonly string[]): Promise<void> {
  await nextTick();
  const marked = paths.flatMap((path) => document.getElementById(`${formId}-${path}`) ?? []);
  for (const element of marked) element.closest('details')?.setAttribute('open', '');
  marked[0]?.scrollIntoView?.({ block: 'nearest' });
  marked[0]?.querySelector<HTMLElement>('input, textarea, button, [tabindex]')?.focus();
}

/** A form takes no input while it is saved, and so loses the focus: gives it back, unless somebody has moved on. */
export function keepFocus(): () => Promise<void> {
  const focused = document.activeElement as HTMLElement | null;
  return async () => {
    await nextTick();
    if (document.activeElement === document.body) focused?.focus?.();
  };
}
