/*
 * Defines tenant 100 in a single call that takes its id, the names of its features, and an object
 * of settings and texts, among them the twelve-minute ASAP waiting time and the message for a paid
 * order that missed the till.
 */
import { tenant } from '../tenant';

export const vorlen = tenant(
  100,
  [
    'copyLoginEmailToCartUserData',
    'eatInEnabled',
    'enableAuthentication',
    'enableFailedOrderDialog',
    'enableNavigationBar',
    'enableSubscription',
    'feedbackEnabled',
    'marketingCards',
    'subscriptionPaymentUpdate',
    'subscriptionUpgradeDowngrade',
    'takeAwayEnabled',
    'voucherEnabled',
  ],
  {
    asapWaitingTime: { minutes: 12, seconds: 0 },
    failedOrderCustomTitle: 'Vis denne skærm i restauranten',
    failedOrderCustomText: 'Din ordre er betalt, men nåede ikke frem til kassen. Personalet hjælper dig med det samme.',
    appUpdateUrls: { appStoreUrl: 'https://vorlen.example/ios', playStoreUrl: 'https://vorlen.example/android' },
    feedbackEmail: 'hej@vorlen.example',
  },
);
