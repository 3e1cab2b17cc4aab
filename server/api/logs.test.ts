/*
 * Checks that withoutSecrets masks values by the name of their field at any depth, in objects and
 * in lists, and cleans addresses inside strings, while plain text and harmless parameters such as
 * lang stay readable.
 */
import { expect, it } from 'vitest';
import { withoutSecrets } from './logs';

it('writes down no secret, wherever it stands', () => {
  const failure = {
    message: 'Request failed',
    href: 'https://shop.example/payment/accept?txnid=t1&code=c1&lang=da',
    config: { url: '/api/person/eyJhbGciOi.eyJzdWIi.c2ln', headers: { Authorization: 'a1', refundSecretCode: 'r1' } },
    list: [{ password: 'p1' }],
  };
  expect(withoutSecrets(failure)).toEqual({
    message: 'Request failed',
    href: 'https://shop.example/payment/accept?txnid=xxxx&code=xxxx&lang=da',
    config: { url: '/api/person/xxxx', headers: { Authorization: 'xxxx', refundSecretCode: 'xxxx' } },
    list: [{ password: 'xxxx' }],
  });
});
