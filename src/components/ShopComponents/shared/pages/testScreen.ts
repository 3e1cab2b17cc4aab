/** Shows a screen of a shop for one test: over the real store, at an address. */
import { flushPromises, mount } from '@vue/test-utils';
import type { VueWrapper } from '@vue/test-utils';
import { onTestFinished, vi } from 'vitest';
import { nextTick } from 'vue';
import type { Component } from 'vue';
import { createMemoryHistory, createRouter } from 'vue-router';
import type { RouteMeta, Router } from 'vue-router';
import { startNavigation } from '@/platform/navigation';
import { i18n } from '@/services/i18n';
import type { Store } from '@/store/core';

/** Waits for what a press began, also where its script is loaded only then. */
export async function settled(): Promise<void> {
  await flushPromises();
  await vi.dynamicImportSettled();
  await flushPromises();
}

export interface ShownScreen {
  page: VueWrapper;
  router: Router;
  /** The address that the customer has come to. */
  address: () => string;
  press: (text: string) => Promise<void>;
}

/** `routes` are the names of the addresses that matter to the test, by path, and what else is true of their pages. */
export async function showScreen(
  component: Component,
  store: Store,
  {
    at = '/',
    routes = {},
    props = {},
  }: {
    at?: string;
    routes?: Record<string, string | { name: string; meta: RouteMeta }>;
    props?: Record<string, unknown>;
  } = {},
): Promise<ShownScreen> {
  const screen = { render: () => null };
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [
      ...Object.entries(routes).map(([path, page]) => {
        return { path, ...(typeof page === 'string' ? { name: page } : page), component: screen };
      }),
      { path: '/:any(.*)*', component: screen },
    ],
  });
  startNavigation(router);
  await router.push(at);
  const page = mount(component, { props, attachTo: document.body, global: { plugins: [router, store, i18n] } });
  onTestFinished(() => page.unmount());
  await settled();

  async function press(text: string): Promise<void> {
    await nextTick();
    const label = `[aria-label="${text}"]`;
    const isIt = (element: Element) =>
      element.textContent.includes(text) || element.matches(label) || element.querySelector(label);
    const button = [...document.querySelectorAll<HTMLElement>('button, a')].find(isIt);
    if (!button) throw new Error(`There is no button "${text}" in: ${document.body.textContent}`);
    button.click();
    await settled();
  }
  return { page, router, address: () => router.currentRoute.value.fullPath, press };
}
