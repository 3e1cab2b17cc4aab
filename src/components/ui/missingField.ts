/**
 * Every field of the form that keeps it from being sent tells what it lacks, and the first of them gets the focus: in
 * the middle of the page, since a bar may cover its end.
 */
export function leadToMissing(form: HTMLFormElement | null): void {
  form?.checkValidity();
  // The browser asks fields only, and toggles are none.
  form?.querySelectorAll('[data-missing]').forEach((one) => one.dispatchEvent(new Event('invalid')));
  const missing = form?.querySelector<HTMLElement>(
    ':is(input, textarea, select):is(:invalid, [aria-invalid="true"]), [data-missing]',
  );
  const field = missing?.querySelector('button') ?? missing;
  field?.focus({ preventScroll: true });
  field?.scrollIntoView({ block: 'center' });
}
