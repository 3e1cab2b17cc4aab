import { onBeforeUnmount } from 'vue';

/** What Enter works on by itself: there it must not do a second thing. */
const ownEnter = 'a, button, select, textarea, [aria-haspopup], [role=dialog]';

/** Enter does what the screen's main button does. A key that was pressed on the screen before does not count. */
export function useEnterKey(press: () => unknown): void {
  let isPressed = false;
  const isOurs = ({ key, target }: KeyboardEvent): boolean =>
    key === 'Enter' && !(target instanceof Element && target.closest(ownEnter));
  const onDown = (event: KeyboardEvent): void => void (isPressed = isOurs(event));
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
