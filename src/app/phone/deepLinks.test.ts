/*
 * Sends partner links through a fake phone and checks what deepLinks keeps in localStorage and
 * whether it goes to the shops. The handlers are caught while subscribing, so subscribeToGoodipack
 * must run before an address is sent.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { goTo } from '@/platform/navigation';
import { fakePhone } from '@/platform/phone/fakePhone';
import { deepLinks } from './deepLinks';

vi.mock('@/platform/navigation', () => ({ goTo: vi.fn() }));
beforeEach(() => {
  localStorage.clear();
  // An older code, to show that a link without a new one leaves it in place.
  localStorage.setItem('devazuzezuOtp', 'OLD');
  vi.clearAllMocks();
});

/**
 * Escaped twice, as %253A stands for %3A and that for a colon; the stored address must have lost
 * both layers.
 */
const redirect = 'gpRedirectUrl=https%253A%252F%252Fpartner.example';
// A universal link counts only with gpOtp in it, an intent only with "/shop-selection?". Otherwise
// even a code or return address it carries is left unread.
it.each([
  [
    'universal link with a code',
    'link',
    `https://shop.example/?gpOtp=NEW&${redirect}`,
    'NEW',
    'https://partner.example',
  ],
  ['universal link without one', 'link', `https://shop.example/?${redirect}`, 'OLD', null],
  [
    'intent with a return address only',
    'intent',
    `app://x/shop-selection?${redirect}`,
    'OLD',
    'https://partner.example',
  ],
  ['intent for another page', 'intent', 'app://x/checkout?gpOtp=NEW', 'OLD', null],
])('%s', (_what, kind, address, otp, redirectUrl) => {
  // Becomes the handler of the one kind under test; the other kind's is not kept.
  let send: (address: string) => void = () => {};
  fakePhone({
    universalLinks: { subscribe: (_event, handler) => kind === 'link' && (send = (url) => handler({ url })) },
    intents: { onIntent: (handler) => kind === 'intent' && (send = (data) => handler({ data })) },
  });
  deepLinks.subscribeToGoodipack();
  send(address);
  expect(localStorage.getItem('devazuzezuOtp')).toBe(otp);
  expect(localStorage.getItem('devazuzezuRedirectUrl')).toBe(redirectUrl);
  const isTaken = otp === 'NEW' || redirectUrl !== null;
  expect(vi.mocked(goTo).mock.calls).toEqual(isTaken ? [['/shop-selection']] : []);
});
