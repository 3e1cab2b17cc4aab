/*
 * Hands Brixo's number, the names of its features and its settings to `tenant`, and exports the
 * result.
 */
import { uid } from '../dish';
import { tenant } from '../tenant';

/**
 * In milliseconds, 24 * 3600 * 1000. A punch card gift gets 7 * day, which is 604,800,000.
 */
const day = 86_400_000;

/**
 * The 6 has to equal the `tenantId` in Brixo's shops and rules. The game's address names product
 * 902, the one that price rule 7 discounts by 100 percent.
 */
export const brixo = tenant(
  6,
  [
    'copyLoginEmailToCartUserData',
    'eatInEnabled',
    'enableAuthentication',
    'enableFailedOrderDialog',
    'feedbackEnabled',
    'punchCardAnimation',
    'punchCardEnabled',
    'takeAwayEnabled',
    'voucherEnabled',
  ],
  {
    deliveryMethods: [
      { value: 0, ref: 'eatIn', title: 'Spis i restaurant' },
      { value: 2, ref: 'takeAway', title: 'Tag med' },
    ],
    productSelectionExpiration: { punchCardGift: 7 * day, gameGift: day },
    gameSettings: { tenantHasGame: true, gameUrl: `/stand-in/game/${uid(902)}` },
    disableZeroBasketOrders: {
      isDisabled: false,
      errorText: 'Læg noget mere i kurven. Vi kan ikke sende en gave alene.',
    },
    failedOrderCustomTitle: 'Vis denne skærm i restauranten',
    failedOrderCustomText: 'Din ordre er betalt, men nåede ikke frem til kassen. Personalet hjælper dig med det samme.',
    appUpdateUrls: { appStoreUrl: 'https://brixo.example/ios', playStoreUrl: 'https://brixo.example/android' },
    feedbackEmail: 'kundeservice@brixo.example',
  },
);
