/*
 * Runs a terminal order through the server's routes: it is placed, changed to a higher quantity,
 * and then charged through both the old and the new payment.
 */
import { expect, it } from 'vitest';
import { dayOf } from '../days';
import { useServer } from '../testServer';

const { ask } = useServer();

const payload = (quantity: number) => ({
  tenantId: 6,
  shopId: 'shop-1001',
  pickupDate: dayOf(new Date()),
  pickupTime: '18:30',
  productSelections: [{ productSelectionId: 'a', productId: '201', quantity }],
  customerDetails: { email: 'kiosk@example.com' },
  orderOptions: {},
  isPrepaid: true,
  paymentType: 'terminalPayment',
});

it('lets a terminal charge an order once, at the price of its last change', async () => {
  const seal = async (extId: string) => (await ask(`/payments/terminal/price-checksum?extId=${extId}`)).body.hash;
  const charge = async ({ payment }: { payment: { paymentExternalId: string } }) =>
    (await ask(`/stand-in/checkout/${payment.paymentExternalId}`, { method: 'POST' })).status;

  const { body: first } = await ask('/orders', { method: 'POST', body: payload(1) });
  const firstSeal = await seal(first.extId);
  const change = () => ask(`/orders/${first.extId}`, { method: 'PATCH', body: payload(2) });
  // The answer to the change carries the payment to charge from now on; the one in the first
  // answer is outdated.
  const { body: second } = await change();
  expect(await seal(first.extId)).not.toBe(firstSeal);

  // The awaits run from left to right: the outdated payment gets 409, the current one 200, and
  // repeating that one gives 200 again.
  expect([await charge(first), await charge(second), await charge(second)]).toEqual([409, 200, 200]);
  // The same change that went through before the charge is refused after it.
  expect((await change()).body.errorCode).toBe('OrderIsSent');
});
