import { ref, watch } from 'vue';
import type { Ref } from 'vue';
import { pushGTMInternal } from '@/services/utils/tracking';

/** How far the page has scrolled, as the template's frame tells its menu and screens. */
export interface ScrollOffset {
  /** Past the top menu. */
  hasScrolled: boolean;
  /** In px. */
  currentY: number;
}

export interface ScrollSpy {
  /** The name of the section that the menu marks. */
  active: Readonly<Ref<string | undefined>>;
  scrollTo: (name: string) => void;
}

/** The menu's logo bar, which leaves the view when the page scrolls. Sections are measured from below it. */
const logoBarHeight = 58;

const named = (name: string): HTMLElement | undefined => document.getElementsByName(name)[0];

/** The scroll position from which a section is in view; none while the page does not show it. */
function sectionStart(name: string): number | undefined {
  const anchor = named(`ANCHOR_${name}`);
  const header = named(`HEADER_${name}`);
  if (!anchor || !header) return undefined;
  return anchor.getBoundingClientRect().top + window.scrollY - logoBarHeight - header.offsetHeight;
}

/** Scrolled past the height of the menu, the logo bar is gone and the section may begin higher up. */
const scrollTarget = (start: number, menuHeight: number): number =>
  (start > menuHeight ? start : start - menuHeight) + logoBarHeight;

/**
 * The last section that has begun at that scroll position; above all of them, the first. Short ones at the end of the
 * page never reach the top: they begin where it ends.
 */
function sectionAt(sections: readonly { name: string; start: number }[], scrollY: number): string | undefined {
  const end = document.documentElement.scrollHeight - window.innerHeight;
  const begun = sections.filter(({ start }) => Math.trunc(Math.min(start, end)) <= scrollY);
  return (begun.at(-1) ?? sections[0])?.name;
}

/**
 * Marks, in a menu of sections, the one that is being read. Page and menu meet through the names of their elements:
 * "ANCHOR_" and "HEADER_" with the section's name, and `menu`.
 */
export function useScrollSpy(menu: string, names: () => readonly string[], currentY: () => number): ScrollSpy {
  const active = ref<string>();
  const inView = ref<string>();
  /** Where the menu itself has scrolled to: there, what was chosen is marked, even if another section fills the page. */
  let scrolledTo: number | undefined;

  // Another page, another shop: the reading starts anew.
  watch(
    () => names().join('\n'),
    () => void (active.value = names()[0]),
    { immediate: true },
  );
  watch(currentY, (y) => {
    const sections = names().flatMap((name) => {
      const start = sectionStart(name);
      return start === undefined ? [] : [{ name, start }];
    });
    const name = y === scrolledTo ? active.value : sectionAt(sections, y);
    scrolledTo = undefined;
    if (name !== undefined) active.value = inView.value = name;
  });
  watch(inView, (name) => name && pushGTMInternal('ProductCatalog', 'click', name));

  function scrollTo(name: string): void {
    active.value = name;
    const start = sectionStart(name);
    const bar = named(menu);
    if (start === undefined || !bar) return;
    window.scrollTo({ top: scrollTarget(start, bar.offsetHeight), left: 0 });
    scrolledTo = window.scrollY;
  }
  return { active, scrollTo };
}
