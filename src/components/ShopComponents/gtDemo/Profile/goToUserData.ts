/*
 * Reports the click to tracking, then opens the user data page without awaiting it.
 */
import { goTo } from '@/platform/navigation';
import { pushGTMInternal } from '@/services/utils/tracking';

export function goToUserData(): void {
  pushGTMInternal('Go to user data', 'click', 'UserData');
  void goTo('/user-data');
}
