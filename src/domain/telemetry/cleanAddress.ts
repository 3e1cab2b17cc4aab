/**
 * Keeps out of logs what would let their reader act for a customer: sign-in and one-time codes, tokens, payment and order
 * keys. Nor do they tell whose request it was.
 */
const secretNames = 'code|state|authorization|paymentid|txnid|tnxid|email|\\w*otp|\\w*token';

const secretValue = new RegExp(`([?&#](?:${secretNames})=)[^&#"\\s]*`, 'gi');
const signedToken = /\beyJ[\w-]+\.[\w-]+\.[\w-]*/g;
/** Whoever knows these ids may read and write. An order's is random: a UUID of version 4. */
const secretId =
  /(\/(?:order-messages|order-correspondence|invoices)\/)[^/?#"\s]+|\b[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}\b/g;

/** Of an address, or of a text that names some. */
export const cleanAddress = (text: string): string =>
  text.replace(secretValue, '$1xxxx').replace(signedToken, 'xxxx').replace(secretId, '$1xxxx');

const secretName = new RegExp(`^(?:${secretNames})$`, 'i');

export const cleanParams = <T>(params: Readonly<Record<string, T>>): Record<string, T | string> =>
  Object.fromEntries(Object.entries(params).map(([name, value]) => [name, secretName.test(name) ? 'xxxx' : value]));
