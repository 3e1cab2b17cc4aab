import { onBeforeUnmount } from 'vue';

/** What Enter works on by itself: there it must not do a second thing. */
const ownEnter = 'a, button, select, textarea, [aria-haspopup], [role=dialog]';

/** Enter does what the screen's main button does. A key that was pressed on the screen before does not count. */
export function useEnterKey(press: () => unknown): void {
  let isPressed = false;
  const isOurs = ({ key, target }: KeyboardEvent): boolean =>
    key === 'Enter' && !(target instanceof Element && target.closest(ownEnter));
  function onDown(event: KeyboardEvent): void {
    isPressed = isOurs(event);
    // In a form's field it would send that, too.
    if (isPressed) event.preventDefault();
  }
  function onUp(event: KeyboardEvent): void {
    if (isPressed && isOurs(event)) void press();
    isPressed = false;
  }
  document.addEventListener('keydown', onDown);
  document.addEventListener('keyup', onUp);
  onBeforeUnmount(() => {
    document.removeEventListener('keydown', onDown);
    document.removeEventListener('keyup', onUp);
  });
}
