/** Mounts a part of the back office as its frame does: with the controls kit, the store and an address. */
import { mount } from '@vue/test-utils';
import type { VueWrapper } from '@vue/test-utils';
import { defineComponent, h } from 'vue';
import type { Component } from 'vue';
import { createMemoryHistory, createRouter } from 'vue-router';
import type { Router } from 'vue-router';
import { VApp } from 'vuetify/components';
import { startNavigation } from '@/platform/navigation';
import { openStore } from '@/store/testStore';
import { readTexts } from '../../../server/texts';
import type { Opened } from '@/store/testStore';
import { joinKit } from './kit/vuetify';

export interface BackOffice extends Opened {
  page: VueWrapper;
  router: Router;
}

/**
 * Paths and route names that the test router knows; their components are empty, as the tested part
 * is mounted directly.
 */
const names: Record<string, string> = {
  '/admin/login': 'adminLogin',
  '/admin/adLogin': 'adminADLogin',
  '/admin/orders': 'adminOrders',
  '/admin/orders/:orderId': 'adminSingleOrder',
  '/admin/products': 'adminProducts',
  '/admin': 'home',
};

export async function openBackOffice(
  component: Component,
  {
    address = '/admin/orders',
    answers,
    data,
    props = {},
  }: {
    address?: string;
    answers?: Parameters<typeof openStore>[0];
    data?: Parameters<typeof openStore>[1];
    props?: object;
  },
): Promise<BackOffice> {
  // `answers` is spread last, so a test can replace the Danish texts too.
  const opened = await openStore({ 'GET /api/localization/da': readTexts('da'), ...answers }, data);
  const router = createRouter({
    history: createMemoryHistory(),
    routes: Object.entries(names).map(([path, name]) => {
      // The `i` flag matters: "/admin/adLogin" ends in a capital L and still counts as a sign-in
      // page.
      return { path, name, meta: { isSignIn: /login$/i.test(path) }, component: {} };
    }),
  });
  startNavigation(router);
  // Awaited before mounting, so that the component finds its route settled in its first setup.
  await router.push(address);
  // It hangs in the document because `joinKit` listens for clicks there, and clicks in a detached
  // tree would never reach that listener. Callers have to unmount the page themselves, as with
  // `enableAutoUnmount`.
  const page = mount(
    defineComponent(() => () => h(VApp, () => h(component, props))),
    { attachTo: document.body, global: { plugins: [{ install: joinKit }, router, opened.store] } },
  );
  return { ...opened, page, router };
}
