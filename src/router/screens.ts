import { getCurrentInstance, onMounted, onUnmounted, onUpdated } from 'vue';
import type { ComponentOptions } from 'vue';
import type { RouteLocationNormalized, Router } from 'vue-router';
import { appconfig } from '@/config/appconfig';
import { routeExtras } from '@/platform/navigation';

/** Outside production a screen's element names the component, so that whoever sees a page finds its file. */
export function markScreens(router: Router): void {
  if (appconfig.isProdZone()) return;
  // By now the router has loaded them.
  router.beforeResolve(({ matched }) =>
    matched.forEach(({ components }) => mark(components?.['default'] as ComponentOptions)),
  );
}

const markedScreens = new WeakSet<object>();

function mark(screen: ComponentOptions | undefined): void {
  /** The file's, which the compiler leaves on each component. */
  const name: string | undefined = screen?.__name;
  if (!screen || !name || markedScreens.has(screen)) return;
  markedScreens.add(screen);
  const { setup } = screen;
  screen.setup = (props, context) => {
    const instance = getCurrentInstance()!;
    let element: HTMLElement | null = null;
    // The screen that comes next may have marked the same element already.
    const unmark = () => {
      if (element?.dataset['screen'] === name) delete element.dataset['screen'];
    };
    const markElement = () => {
      let tree = instance.subTree;
      while (tree.component) tree = tree.component.subTree;
      // A screen of several elements begins with an empty text; one that still waits for its parts has none yet.
      const { el, anchor } = tree as unknown as { el: ChildNode; anchor: ChildNode | null };
      let node: ChildNode | null = el;
      while (anchor && node && node !== anchor && !(node instanceof HTMLElement)) node = node.nextSibling;
      unmark();
      element = node instanceof HTMLElement ? node : el.parentElement;
      if (element) element.dataset['screen'] = name;
    };
    onMounted(markElement);
    onUpdated(markElement);
    onUnmounted(unmark);
    return setup?.(props, context);
  };
}

/** For screens that take the route's parameters as inputs, and with them what the caller gave beside the address. */
export const paramsAndExtras = (route: RouteLocationNormalized): Record<string, unknown> => ({
  ...route.params,
  ...routeExtras(),
});
