/**
 * What is open at an address without having one of its own: a dish over the menu, a text, a step of the checkout. The
 * browser's "back" closes the last of it before it leaves the page.
 *
 * Each has an entry of its own in the browser's history, made as the customer opens it: those that a page makes without
 * a touch are passed over. What is closed in another way leaves its entry to the next, and "back" passes over it.
 */
import { onScopeDispose, watch } from 'vue';
import { onStep } from './navigate';

interface Opened {
  /** How many steps back there are. */
  count: () => number;
  /** Takes one. */
  stepBack: () => unknown;
}

const opened: Opened[] = [];
const total = (): number => opened.reduce((sum, { count }) => sum + count(), 0);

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
    // It may take its time.
    if (total() === left) return;
  }
});

export function useBackSteps(count: () => number, stepBack: () => unknown): void {
  const own = { count, stepBack };
  opened.push(own);
  watch(count, makeEntries, { immediate: true, flush: 'post' });
  onScopeDispose(() => opened.splice(opened.indexOf(own), 1));
}
