import { getCurrentInstance, onMounted, onUnmounted, onUpdated } from 'vue';
import type { Component, ComponentOptions } from 'vue';
import type { RouteLocationNormalized } from 'vue-router';
import { appconfig } from '@/config/appconfig';
import { routeExtras } from '@/platform/navigation';

type File = () => Promise<unknown>;
type Screen = () => Promise<Component>;

/**
 * Gives a route table its function `screen(name)`, over the files that the table's own pattern lists.
 * A pattern that took every file would make each component a request of its own.
 */
export const screensOf =
  (files: Record<string, File>) =>
  (name: string): Screen => {
    const load = Object.entries(files).find(([path]) => path.endsWith(`/${name}.vue`))![1];
    const open: Screen = async () => marked(((await load()) as { default: Component }).default, name);
    // Whoever reads the route table at run time sees which screen a route names.
    return Object.defineProperty(open, 'name', { value: name });
  };

const markedScreens = new WeakSet<object>();

/** Outside production a screen's element names the component, so that whoever sees a page finds its file. */
function marked(screen: Component, name: string): Component {
  if (appconfig.isProdZone() || markedScreens.has(screen)) return screen;
  markedScreens.add(screen);
  const options = screen as ComponentOptions;
  const { setup } = options;
  options.setup = (props, context) => {
    const instance = getCurrentInstance()!;
    let element: HTMLElement | null = null;
    // The screen that comes next may have marked the same element already.
    const unmark = () => {
      if (element?.dataset['screen'] === name) delete element.dataset['screen'];
    };
    const mark = () => {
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
    onMounted(mark);
    onUpdated(mark);
    onUnmounted(unmark);
    return setup?.(props, context);
  };
  return screen;
}

/** For screens that take the route's parameters as inputs, and with them what the caller gave beside the address. */
export const paramsAndExtras = (route: RouteLocationNormalized): Record<string, unknown> => ({
  ...route.params,
  ...routeExtras(),
});
