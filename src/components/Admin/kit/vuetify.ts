/** The controls kit, in the back office's looks. Only the back office's chunk imports this module. */
import type { App } from 'vue';
import { createVuetify } from 'vuetify';
import 'vuetify/styles';
import './admin.css';
import { backOfficeLooks } from './theme';

const vuetify = createVuetify(backOfficeLooks);
const apps = new WeakSet<App>();

/** The kit joins the running application the first time that somebody enters the back office. */
export function joinKit(app: App): void {
  if (apps.has(app)) return;
  apps.add(app);
  app.use(vuetify);
}
