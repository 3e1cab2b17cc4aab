/** A partner's links open the phone app: they bring an employee's one-time code and lead to the shops. */
import { getUrlParameterFromUrl, unescapeOnceMore } from '@/hosting/address';
import { goTo } from '@/platform/navigation';
import { phone } from '@/platform/phone';

const goToShopSelection = (): Promise<void> => goTo('/shop-selection');

/** Keeps the link's values where the hosting page keeps those of the page's own address. */
function extractDevazuZezuFromUrl(link: string): void {
  const otp = getUrlParameterFromUrl(link, 'gpOtp');
  if (otp) {
    const savedAt = `${Date.now()}`;
    localStorage.setItem('devazuzezuOtpSaveTime', savedAt);
    // The page has known another code's since its start.
    window.DEVAZUZEZU_OTP_SAVE_TIME = savedAt;
    localStorage.setItem('devazuzezuOtp', otp);
  }
  const redirectUrl = getUrlParameterFromUrl(link, 'gpRedirectUrl');
  if (redirectUrl) localStorage.setItem('devazuzezuRedirectUrl', unescapeOnceMore(redirectUrl));
}

function printIntent({ data }: { data?: string }): void {
  if (!data?.includes('/shop-selection?')) return;
  extractDevazuZezuFromUrl(data);
  void goToShopSelection();
}

export const deepLinks = {
  subscribeToGoodipack(): void {
    phone.universalLinks?.subscribe('devazuzezu', ({ url }) => {
      if (!url.includes('gpOtp')) return;
      extractDevazuZezuFromUrl(url);
      void goToShopSelection();
    });
    phone.intents?.onIntent(printIntent);
  },
  printIntent,
  extractDevazuZezuFromUrl,
  goToShopSelection,
};
