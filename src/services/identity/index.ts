/** Signs customers in and out with the tenant's identity provider. Screens load it on demand. */
export { handleIdpCallback } from './callback';
export { startNonce, takeReturnedToken } from './gigya';
export { readIdToken } from './idToken';
export { loginWithIdp } from './login';
export { leaveBasketToAnybody, logoutFromIdp } from './logout';
export { refreshIdpTokens } from './tokens';
