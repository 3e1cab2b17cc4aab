/** The provider's checkout inside our own screen. */
import type { OrderSendResult } from '@/domain/records/order';
import { goTo } from '@/platform/navigation';
import { openEmbeddedCheckout } from '@/platform/payment';
import { getQueryString } from '@/services/utils/pages';
import type { Store } from '@/store/core';

const plain = [
  ...(['textColor', 'buttonTextColor', 'linkColor', 'footerBackgroundColor', 'footerOutlineColor'] as const),
  ...(['footerTextColor', 'backgroundColor', 'panelColor', 'outlineColor', 'primaryOutlineColor'] as const),
  ...(['panelTextColor', 'panelLinkColor', 'placeholderColor'] as const),
];
/**
 * The plain names are spread first, so a key written out below them would win over the same name
 * in the list.
 */
const theme = {
  ...Object.fromEntries(plain.map((color) => [color, ''])),
  primaryColor: '#567a3a',
  buttonBackgroundColor: '#567a3a',
  buttonRadius: '150px',
  fontFamily: 'Open Sans',
  buttonFontWeight: 500,
  buttonFontStyle: 'regular',
  buttonTextTransform: 'none',
  useLightIcons: false,
  useLightFooterIcons: false,
};

/** Never completes: the checkout stays as long as the screen, and only a payment leads away. */
export function payHere(store: Store, payment: OrderSendResult['payment'], containerId: string): Promise<never> {
  openEmbeddedCheckout(
    {
      checkoutKey: store.getters.serverData.paymentNetsPublicData?.checkoutKey ?? '',
      paymentId: payment.token ?? '',
      containerId,
      language: 'da-DK',
      theme,
    },
    ({ paymentId, authorization }) => {
      if (!paymentId) throw new Error('PaymentId not found!');
      // `authorization` joins the query only when the provider gave one. The payment's id is
      // spelled `paymentid` here, in lower case, unlike `orderId`.
      const returned = { paymentid: paymentId, orderId: payment.paymentExternalId };
      void goTo(`/payment/accept?${getQueryString(authorization ? { ...returned, authorization } : returned)}`);
    },
  );
  // The rectangle counts from the visible top, so the scrolled distance is added to get the place
  // in the document. A box 300 pixels down a page scrolled by 200 lies at 500, and the page
  // scrolls to 462. Without a container the sum is just the present scroll position.
  const top = (document.getElementById(containerId)?.getBoundingClientRect().top ?? 0) + window.scrollY;
  window.scrollTo({ top: top - spaceAbove, behavior: 'smooth' });
  return new Promise(() => undefined);
}

/**
 * Declared below its use, which works because it is read only when `payHere` runs, after the
 * module has loaded.
 */
const spaceAbove = 38;
