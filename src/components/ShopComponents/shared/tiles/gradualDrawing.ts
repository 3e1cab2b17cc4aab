/**
 * Draws a long page part by part: what is near the view at once, the rest while nobody scrolls and the browser has
 * nothing else to do.
 * The page calls `useGradualDrawing`, each part `useGradualPart`.
 */
import { inject, onBeforeUnmount, onMounted, provide, shallowRef } from 'vue';
import type { InjectionKey, ShallowRef } from 'vue';

interface Drawing {
  /** Whether a part belongs to what is seen first; called in the order of the page. */
  isFirst: () => boolean;
  wait: (place: Element, draw: () => void) => void;
  forget: (place: Element) => void;
}

const drawingKey: InjectionKey<Drawing> = Symbol('drawing');
/** Ahead of the view, in each direction. */
const margin = '100% 0px';
/** So long after the last step of scrolling the hand rests. */
const restMs = 150;

/** `scroller` is the element that scrolls, where it isn't the page itself. */
export function useGradualDrawing(partsInFirstView: number, scroller?: Readonly<ShallowRef<Element | null>>): void {
  const waiting = new Map<Element, () => void>();
  const near = new Set<Element>();
  let begun = 0;
  let nextFrame: number | undefined;
  let nextPause: number | undefined;

  // The browser is idle between two frames as well: a part that is drawn there holds up the scrolling.
  let scrolledAt = -Infinity;
  const noteScrolling = () => void (scrolledAt = performance.now());
  document.addEventListener('scroll', noteScrolling, { capture: true, passive: true });

  // The scroller is drawn by the time that its first part waits.
  let observer: IntersectionObserver | undefined;
  const startObserver = () =>
    new IntersectionObserver(
      (entries) => {
        for (const { isIntersecting, target } of entries) near[isIntersecting ? 'add' : 'delete'](target);
        plan();
      },
      { root: scroller?.value, rootMargin: margin },
    );
  /** One part at a time, so that the page answers in between. */
  function plan(): void {
    if (near.size) {
      nextFrame ??= requestAnimationFrame(() => {
        nextFrame = undefined;
        drawFirst(near);
      });
    }
    if (waiting.size) {
      nextPause ??= whenIdle(() => {
        nextPause = undefined;
        if (performance.now() - scrolledAt < restMs) plan();
        else drawFirst(waiting.keys());
      });
    }
  }
  function drawFirst([place]: Iterable<Element>): void {
    if (!place) return;
    const draw = waiting.get(place);
    forget(place);
    draw?.();
    plan();
  }
  function forget(place: Element): void {
    observer?.unobserve(place);
    waiting.delete(place);
    near.delete(place);
  }

  provide(drawingKey, {
    isFirst: () => begun++ < partsInFirstView,
    wait(place, drawPart) {
      waiting.set(place, drawPart);
      observer ??= startObserver();
      observer.observe(place);
      plan();
    },
    forget,
  });
  onBeforeUnmount(() => {
    document.removeEventListener('scroll', noteScrolling, { capture: true });
    observer?.disconnect();
    waiting.clear();
    near.clear();
  });
}

/** Tells when a part is to be drawn. Until then its place stands empty, about as high as the part will be. */
export function useGradualPart(place: Readonly<ShallowRef<Element | null>>): Readonly<ShallowRef<boolean>> {
  const drawing = inject(drawingKey)!;
  const isDrawn = shallowRef(drawing.isFirst());
  let element: Element;
  onMounted(() => {
    element = place.value!;
    if (!isDrawn.value) drawing.wait(element, () => void (isDrawn.value = true));
  });
  onBeforeUnmount(() => drawing.forget(element));
  return isDrawn;
}

/** Not every browser tells when it is idle. */
export const whenIdle = (run: () => void): number =>
  'requestIdleCallback' in window ? requestIdleCallback(run) : (window as Window).setTimeout(run, 50);
