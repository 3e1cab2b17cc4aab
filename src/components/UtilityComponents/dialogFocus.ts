/** Keyboard and focus of open dialog frames. */
import { onBeforeMount, onBeforeUnmount, onMounted, onUnmounted } from 'vue';
import type { ShallowRef } from 'vue';

const TEXT_FIELD = 'input:not([type]), input:is([type=text], [type=email], [type=tel], [type=search]), textarea';
const OPEN_LIST = ':is([role=combobox], [aria-haspopup])[aria-expanded=true]';
const STOPS = 'a[href], button, input, select, textarea, summary, iframe, [contenteditable=true], [tabindex]';

/** The open frames, outermost first. */
const frames: symbol[] = [];

let lastFocused: EventTarget | null = null;
document.addEventListener('focusin', ({ target }) => (lastFocused = target));
/** A button that can't be pressed while it works has lost the focus by the time its dialog opens. */
const findOpener = (): EventTarget | null =>
  document.activeElement === document.body && lastFocused instanceof HTMLButtonElement
    ? lastFocused
    : document.activeElement;

/**
 * Takes the focus when the frame opens, keeps Tab inside while it is the innermost one, and gives the focus back when it
 * closes. `onEscape` runs when Esc is released over the innermost frame.
 */
export function useDialogFocus(container: Readonly<ShallowRef<HTMLElement | null>>, onEscape: () => void): void {
  const frame = Symbol();
  const opener = findOpener();
  const isInnermost = () => frames.at(-1) === frame;
  /** Esc went to an open list over the dialog, and has closed that. */
  let isEscapeTaken = false;

  function onKeydown(event: KeyboardEvent): void {
    if (!isInnermost() || !container.value) return;
    if (event.key === 'Escape') isEscapeTaken = hasOpenList(container.value);
    if (event.key === 'Tab') holdFocus(container.value, event);
  }
  function onKeyup(event: KeyboardEvent): void {
    if (!isInnermost() || (event.key !== 'Escape' && event.keyCode !== 27)) return;
    if (!isEscapeTaken) onEscape();
    isEscapeTaken = false;
  }

  // Before mounting: a frame inside another one's body mounts first, but opens second.
  onBeforeMount(() => {
    frames.push(frame);
    document.addEventListener('keydown', onKeydown, true);
    document.addEventListener('keyup', onKeyup);
  });
  onMounted(() => {
    if (!isInnermost()) return;
    // With a keyboard one can type at once; on a touch screen a focused field would cover half the dialog with keys.
    const hasKeyboard = window.matchMedia?.('(hover: hover) and (pointer: fine)').matches;
    const field = hasKeyboard && container.value?.querySelector<HTMLElement>(`.modal-body :is(${TEXT_FIELD})`);
    (field || container.value)?.focus({ preventScroll: true });
  });
  onBeforeUnmount(() => {
    frames.splice(frames.indexOf(frame), 1);
    document.removeEventListener('keydown', onKeydown, true);
    document.removeEventListener('keyup', onKeyup);
  });
  onUnmounted(() => {
    if (opener instanceof HTMLElement && document.activeElement === document.body)
      opener.focus({ preventScroll: true });
  });
}

/** The list of a select or menu lies over the page, outside the frame, or belongs to the focused field. */
function hasOpenList(container: HTMLElement): boolean {
  const focused = document.activeElement;
  if (!focused || focused === document.body) return false;
  return !container.contains(focused) || !!focused.closest(OPEN_LIST);
}

function holdFocus(container: HTMLElement, event: KeyboardEvent): void {
  const focused = document.activeElement;
  const isLost = !focused || focused === document.body;
  if (!isLost && !container.contains(focused)) return; // in a list that lies over the page
  const stops = [...container.querySelectorAll<HTMLElement>(STOPS)].filter(
    (stop) => !stop.matches(':disabled, [tabindex="-1"]') && (stop.checkVisibility?.() ?? true),
  );
  const [edge, next] = event.shiftKey ? [stops[0], stops.at(-1)] : [stops.at(-1), stops[0]];
  const leaves = isLost || !edge || isSameStop(focused, edge) || (event.shiftKey && focused === container);
  if (!leaves) return;
  event.preventDefault();
  next?.focus();
}

/** Tab stops once for all radio buttons of a group. */
const isSameStop = (one: Element, other: Element): boolean =>
  one === other ||
  (one instanceof HTMLInputElement &&
    other instanceof HTMLInputElement &&
    one.type === 'radio' &&
    other.type === 'radio' &&
    one.name === other.name);
