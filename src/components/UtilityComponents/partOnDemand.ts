import { defineAsyncComponent } from 'vue';
import type { AsyncComponentLoader, Component } from 'vue';
import { untilThere } from '@/services/untilThere';

/**
 * A part of a screen that loads when it is first shown. If the connection is gone then, it comes once that is back; until
 * then, and where it takes long, `meanwhile` stands in its place.
 */
export const partOnDemand = <Part extends Component>(load: AsyncComponentLoader<Part>, meanwhile?: Component): Part =>
  defineAsyncComponent({ loader: () => untilThere(load), ...(meanwhile && { loadingComponent: meanwhile }) });
