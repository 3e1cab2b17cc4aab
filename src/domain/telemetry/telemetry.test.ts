/*
 * Checks the reading of order tags, the blanking of addresses and the monitoring wrapper. The
 * wrapper is one shared object, so its single test runs in a fixed order: first without an agent,
 * then with a fake one whose mocks keep counting to the end.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { errorFactory } from '@/domain/errors/appError';
import { RuntimeContext } from '@/domain/runtime';
import { apm, apmDecorator } from './apm';
import { cleanAddress } from './cleanAddress';
import { getOrderTagValue } from './orderTag';

// The flag is global and the last test turns it on, so it is put back after every test.
afterEach(() => void (RuntimeContext.isFrontend = false));

it('reads the value of an order tag', () => {
  const tags = ['(Membership, Basic)', '(Voucher, ABC123)'];
  // "Voucher" has 7 letters, so the value starts at index 10, after "(Voucher, ", and ends before
  // the bracket. A null list skips the parameter's default and still gives "".
  expect([getOrderTagValue('Voucher', tags), getOrderTagValue('Nps', tags), getOrderTagValue('Nps', null)]).toEqual([
    'ABC123',
    '',
    '',
  ]);
});

// Tenant and page numbers stay readable. In the last row the address sits inside JSON, so blanking
// has to stop at the quote.
it.each([
  [
    'https://x.dk/order-messages/5a?code=a1&state=b#id_token=c&page=2',
    'https://x.dk/order-messages/xxxx?code=xxxx&state=xxxx#id_token=xxxx&page=2',
  ],
  ['/api/orders/0b7c2d1e-5f60-4a3b-8c9d-0e1f2a3b4c5d?tenantId=6', '/api/orders/xxxx?tenantId=6'],
  ['/api/payments/get?tnxId=7', '/api/payments/get?tnxId=xxxx'],
  ['/api/devazuzezu/free_meal/?otp=goddag&tenantId=6', '/api/devazuzezu/free_meal/?otp=xxxx&tenantId=6'],
  ['/?gpOtp=goddag#access_token=a&stop=1', '/?gpOtp=xxxx#access_token=xxxx&stop=1'],
  ['/api/person?tenantId=6&email=ida%40x.dk', '/api/person?tenantId=6&email=xxxx'],
  ['{"url":"/payment/accept?txnid=7","shop":"1"}', '{"url":"/payment/accept?txnid=xxxx","shop":"1"}'],
])('blanks what a reader of the logs could use: %s', (text, clean) => expect(cleanAddress(text)).toBe(clean));

it('does nothing before an agent runs, and then labels, times and reports', () => {
  apm.captureError(new Error('before'));
  apm.startSpan('x').end();
  expect(apm.isEnabled()).toBe(false);
  expect(() => apm.setApm(undefined)).toThrow('Apm has not been defined.');

  const end = vi.fn();
  const transaction = { addLabels: vi.fn() };
  const agent = {
    isEnabled: () => true,
    addLabels: vi.fn(),
    captureError: vi.fn(),
    setCustomContext: vi.fn(),
    startSpan: vi.fn(() => ({ end })),
    getCurrentTransaction: vi.fn<() => typeof transaction | undefined>(() => transaction),
  };
  apm.setApm(agent, { tenantId: 100, channel: 'kiosk' });
  expect(agent.addLabels).toHaveBeenCalledWith({ tenant: 'tid100', channel: 'kiosk' });

  RuntimeContext.isFrontend = true;
  const failures = [
    errorFactory.OrderEmptyError(),
    new TypeError("Cannot read property 'a' of undefined"),
    new Error('Network Error'),
    new RangeError('x'),
  ];
  failures.forEach((failure) => apm.captureError(failure));
  // One labelling call per failure, in order; the RangeError gets one without an errorMessage.
  expect(
    transaction.addLabels.mock.calls.map(([labels]) => (labels as { errorMessage?: string }).errorMessage),
  ).toEqual(['OrderEmptyError', 'Cannot read property', 'Network error', undefined]);
  agent.getCurrentTransaction.mockReturnValue(undefined);
  apm.captureError(failures[0]);
  // Four failures plus the one without a transaction; 'before' came too early to count.
  expect(agent.captureError).toHaveBeenCalledTimes(5);

  // The error must reach the caller and the span must still end.
  const failing = apmDecorator(
    (text: string) => {
      throw new Error(text);
    },
    { apmLabel: 'Heavy', apmType: 'pureFunction' },
  );
  expect(() => failing('æv')).toThrow('æv');
  expect(agent.startSpan).toHaveBeenCalledWith('Heavy', 'pureFunction');
  expect(end).toHaveBeenCalledOnce();
  expect(apmDecorator(cleanAddress, { apmLabel: 'x', loggingEnabled: false })).toBe(cleanAddress);
});
