/** While nobody orders, a kiosk asks the server whether there is a newer page, or a wish to restart. */
import { onScopeDispose, readonly, ref } from 'vue';
import type { Ref } from 'vue';
import { appconfig } from '@/config/appconfig';
import { delay } from '@/domain/values/values';
import { loggerService } from '@/services/loggerService';
import { versionService } from '@/services/versionService';
import type { VersionCheckAnswer } from '@/services/versionService';
import { useStore } from '@/store/core';
import { useTicker } from '../../shared/orderStatus/useTicker';
import { pageIsLeft } from '../../shared/pages/leavePage';

export interface DeployPolling {
  /** False during a check: who began to order then might lose the page. */
  isPageReady: Readonly<Ref<boolean>>;
  /** Completes with the first check, whatever comes of it. The others follow as long as the screen is open. */
  establishDeployIntervalPolling: () => Promise<void>;
}

/** A server that takes longer keeps no customer waiting. */
const longestCheckMs = 10_000;

export function useDeployPolling(): DeployPolling {
  const { dispatch, getters } = useStore();
  const isPageReady = ref(true);
  let isLeft = false;
  onScopeDispose(() => void (isLeft = true));

  const periodMs = (getters.tenantSettings?.['deployVersionIntervalTimer'] as number | null | undefined) ?? null;
  const timer = useTicker(check, periodMs ?? 0);

  async function establishDeployIntervalPolling(): Promise<void> {
    const reasons = [
      periodMs === null && 'Interval is not set up for this tenant',
      !appconfig.env.enableReloadInterval && 'Version checking is disabled for this environment',
    ].filter(Boolean);
    // The kiosk's next steps must not wait for a log that may never answer.
    if (reasons.length) return void log('Checking version interval', { message: reasons.join('\n') });
    await check();
    timer.start();
  }

  async function check(): Promise<void> {
    isPageReady.value = false;
    // The client reports what fails, and the next check tries again.
    await Promise.race([lookForNews().catch(() => undefined), delay(longestCheckMs)]);
    isPageReady.value = true;
  }

  async function lookForNews(): Promise<void> {
    const { data } = await versionService.getVersion(appconfig.tenantId);
    const isNewer = await keepVersion(data.version);
    const isRestart = await keepRestartFlag(data.kioskRemoteRestartFlag);
    if ((!isNewer && !isRestart) || isLeft) return;
    const isReloaded = pageIsLeft();
    window.location.reload();
    await isReloaded;
  }

  /** Whether another build was deployed since the page was loaded. */
  async function keepVersion(version: VersionCheckAnswer['version']): Promise<boolean> {
    if (!version?.success || !version.data) {
      await log('Trying to get version failed', { ...version });
      return false;
    }
    const known = getters.latestVersion?.commitHash;
    await dispatch('STORE_LATEST_DEPLOYED_VERSION', version.data);
    return known !== undefined && known !== version.data.GIT_COMMIT_SHOP;
  }

  async function keepRestartFlag(flag: VersionCheckAnswer['kioskRemoteRestartFlag']): Promise<boolean> {
    if (!flag?.success) {
      await log('Trying to get kiosk remote flag failed', { ...flag }, 'kioskRemoteRestartFlag');
      return false;
    }
    const known = getters.latestKioskRemoteRestartFlag;
    await dispatch('STORE_LATEST_KIOSK_REMOTE_RESTART_FLAG', flag.data!);
    return Boolean(known) && known !== flag.data;
  }
  return { isPageReady: readonly(isPageReady), establishDeployIntervalPolling };
}

async function log(what: string, data: Record<string, unknown>, eventName = 'deployVersionIntervalTimer') {
  const message = `|VERSION INTERVAL| *Frontend*: ${what}`;
  await loggerService.logEvent({ message, eventName, eventCategory: '', eventDomain: '', data }).catch(() => undefined);
}
