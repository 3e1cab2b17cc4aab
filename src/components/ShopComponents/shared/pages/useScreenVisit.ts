import { onMounted } from 'vue';
import { currentRoute, nameOf } from '@/platform/navigation';
import { loggerService } from '@/services/loggerService';
import { getDocumentTitle } from '@/services/utils/pageTitle';
import { pushGTMInternal } from '@/services/utils/tracking';
import { useStore } from '@/store/core';
import type { Store } from '@/store/core';

/** What a screen tells of its opening. Whatever is left out does not happen. */
export interface ScreenVisit {
  /** Stands before the tenant's name in the document's title; an empty text leaves the tenant's name alone. */
  title?: string;
  /** The tag manager's record. */
  tag?: { event: string; url: string; /** "visit" unless given. */ pathName?: string; pageType?: string };
  /** The server's log event, sent where the tenant logs screen loads. */
  log?: boolean | ScreenLoad;
}

/** Names the screen in the log where its route's name does not. */
export interface ScreenLoad {
  /** "BX Home screen has been loaded" */
  message?: string;
  eventName?: string;
}

/** Call it in a screen's set-up: sets the title at once, reports the visit when the screen is shown. */
export function useScreenVisit({ title, tag, log }: ScreenVisit): void {
  const store = useStore();
  if (title !== undefined) document.title = getDocumentTitle(title);
  onMounted(() => {
    if (tag) pushGTMInternal(tag.event, tag.pathName ?? 'visit', tag.url, tag.pageType);
    if (log) logScreenLoad(store, log === true ? {} : log);
  });
}

/** For screens that count as loaded only later, once their data are in. */
export function logScreenLoad(store: Store, { message, eventName }: ScreenLoad = {}): void {
  if (!store.getters.featureToggles['clientScreenChangeLogging']) return;
  const route = nameOf(currentRoute());
  const event = {
    message: message ?? `BX ${route} screen has been loaded`,
    eventName: eventName ?? route,
    eventCategory: 'PageLoaded',
    eventDomain: 'UserTracking',
    data: { userTracking: { deviceId: localStorage.getItem('deviceId') } },
  };
  // Nobody waits for the log, and the client has reported a failure already.
  void loggerService.logEvent(event).catch(() => undefined);
}
