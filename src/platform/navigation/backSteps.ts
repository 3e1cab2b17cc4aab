/**
 * What is open at an address without having one of its own: a dialog, a text, a step of the checkout. The browser's "back"
 * closes the last of it before it leaves the page.
 *
 * Each has an entry of its own in the browser's history, made as the customer opens it: those that a page makes without
 * a touch are passed over. What is closed in another way leaves its entry to the next, and "back" passes over it.
 */
import { onScopeDispose, watch } from 'vue';
import { currentRoute, onStep } from './navigate';

interface Opened {
  /** How many steps back there are. */
  count: () => number;
  /** Takes one. */
  stepBack: () => unknown;
}

const opened: Opened[] = [];
const total = (): number => opened.reduce((sum, { count }) => sum + count(), 0);

/** The browser has stepped to another page, and this one still asks whether it may be left. */
function isLeaving(): boolean {
  const { current } = (history.state ?? {}) as { current?: string };
  return current !== undefined && current !== currentRoute().fullPath;
}

interface Mark {
  /** The router may have given the entry to another page. */
  address: string;
  depth: number;
}
const shownDepth = (): number => {
  const mark = (history.state as { opened?: Mark } | null)?.opened;
  return mark?.address === location.href ? mark.depth : 0;
};
let depth = shownDepth();

function makeEntries(): void {
  if (isLeaving()) return;
  while (shownDepth() < total()) {
    const mark: Mark = { address: location.href, depth: shownDepth() + 1 };
    // The router finds its own marks in the entry's state, and takes it for the page that it knows.
    history.pushState({ ...(history.state as object), opened: mark }, '');
  }
  depth = shownDepth();
}

onStep(() => {
  const isForwards = shownDepth() > depth;
  depth = shownDepth();
  if (isForwards) return;
  if (total() <= depth) return history.back();
  for (let left = total(); left > depth; left = total()) {
    opened.findLast(({ count }) => count() > 0)!.stepBack();
    // It may take its time, or ask first.
    if (total() === left) return makeEntries();
  }
});

export function useBackSteps(count: () => number, stepBack: () => unknown): void {
  const own = { count, stepBack };
  opened.push(own);
  watch(count, makeEntries, { immediate: true, flush: 'post' });
  onScopeDispose(() => opened.splice(opened.indexOf(own), 1));
}
