/** Keeps out of logs what would let their reader act for a customer: sign-in codes, tokens, payment and order keys. */
const secretNames = 'code|state|token|id_token|authorization|paymentid|txnid|gpOtp|devazuzezuOtp';

const secretValue = new RegExp(`([?&#](?:${secretNames})=)[^&#]*`, 'gi');
const signedToken = /\beyJ[\w-]+\.[\w-]+\.[\w-]*/g;
/** Whoever knows these ids may read and write. */
const secretId = /(\/(?:order-messages|order-correspondence|invoices)\/)[^/?#]+/g;

export const cleanAddress = (address: string): string =>
  address.replace(secretValue, '$1xxxx').replace(signedToken, 'xxxx').replace(secretId, '$1xxxx');

const secretName = new RegExp(`^(?:${secretNames})$`, 'i');

export const cleanParams = <T>(params: Readonly<Record<string, T>>): Record<string, T | string> =>
  Object.fromEntries(Object.entries(params).map(([name, value]) => [name, secretName.test(name) ? 'xxxx' : value]));
