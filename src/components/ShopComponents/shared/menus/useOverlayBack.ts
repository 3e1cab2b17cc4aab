import { useBackSteps } from '@/platform/navigation/backSteps';
import { useStore } from '@/store/core';
import { closeOverlay, isOverlayShown } from './closeOverlay';

/** On a page that opens texts over itself, the browser's "back" closes them first. */
export function useOverlayBack(): void {
  const store = useStore();
  useBackSteps(
    () => Number(isOverlayShown(store.getters)),
    () => closeOverlay(store),
  );
}
