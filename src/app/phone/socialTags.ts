/*
 * Decides whether the two Facebook tags may load and hands them to the loader that the hosting
 * page puts on window. On iOS with a tracking plugin mayTrack must agree first; elsewhere they
 * load at once.
 */
import { appconfig } from '@/config/appconfig';
import { phone } from '@/platform/phone';
import type { TrackingPlugin } from '@/platform/phone';

const askedKey = 'iOSTrackingPermissionAsked';

/** In the phone app, the social network's tags load here and not with the page: iOS users are asked first. */
export async function loadSocialTags(): Promise<void> {
  if (phone.platformId === 'ios' && phone.tracking && !(await mayTrack(phone.tracking))) return;
  const { initiateFacebookSDK, loadFacebookPixel, loadThirdPartyScript } = window;
  loadThirdPartyScript?.(appconfig.tenantId, 'mobile', initiateFacebookSDK!, 'FACEBOOK_SDK');
  loadThirdPartyScript?.(appconfig.tenantId, 'mobile', loadFacebookPixel!, 'FACEBOOK_PIXEL');
}

async function mayTrack(tracking: TrackingPlugin): Promise<boolean> {
  try {
    if (!localStorage.getItem(askedKey)) {
      const answer = tracking.request();
      // Stored before the answer is there, so an app closed during the question doesn't ask again.
      localStorage.setItem(askedKey, 'true');
      if ((await answer) !== 'authorized') return false;
      console.log('[INFO] User allowed Facebook tracking on askTrackingPermission');
    }
    // Read on later starts too, as the user can change the permission in the device's settings.
    const { trackingLimited } = await tracking.state();
    console.log(`[INFO] User ${trackingLimited === false ? 'allowed' : 'declined'} Facebook tracking`);
    // A missing value counts as declined.
    return trackingLimited === false;
  } catch {
    // A plugin that fails counts as a refusal, and loadSocialTags goes on without an error.
    console.log('[INFO] User declined Facebook tracking');
    return false;
  }
}
