/** The controls kit, in the back office's looks. Only the back office's chunk imports this module. */
import { watchEffect } from 'vue';
import type { App } from 'vue';
import { createVuetify } from 'vuetify';
import 'vuetify/styles';
import { danishOr } from '@/services/i18n';
import './admin.css';
import { backOfficeLooks } from './theme';

const vuetify = createVuetify(backOfficeLooks);
/** The kit's own words come in the language of the office. */
watchEffect(() => (vuetify.locale.current.value = danishOr('da', 'en')));
const apps = new WeakSet<App>();

/** A button that waits for its answer lets no mouse through. The Enter key, held a moment too long, would press it again. */
function holdWhileLoading(event: MouseEvent): void {
  if (!(event.target as Element).closest('.v-btn--loading')) return;
  event.preventDefault();
  event.stopImmediatePropagation();
}

/** The kit joins the running application the first time that somebody enters the back office. */
export function joinKit(app: App): void {
  if (apps.has(app)) return;
  apps.add(app);
  app.use(vuetify);
  document.addEventListener('click', holdWhileLoading, true);
}
