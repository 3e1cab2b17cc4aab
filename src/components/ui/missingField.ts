/**
 * Every field of the form that keeps it from being sent tells what it lacks, and the first of them gets the focus: in
 * the middle of the page, since a bar may cover its end.
 */
export function leadToMissing(form: HTMLFormElement | null): void {
  form?.checkValidity();
  const field = form?.querySelector<HTMLElement>(':is(input, textarea, select):is(:invalid, [aria-invalid="true"])');
  field?.focus({ preventScroll: true });
  field?.scrollIntoView({ block: 'center' });
}
