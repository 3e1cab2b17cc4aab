/**
 * The hosting page's own script. The build puts it into the page itself, so it has run before anything else is fetched.
 * It finds out where the page runs, for which tenant and through which channel, and leaves the answers as globals.
 * The order matters: later steps read what earlier ones have stored.
 */
import type { StartupGlobals } from '@/config/startupGlobals';
import { getUrlParameterFromUrl, unescapeOnceMore } from './address';
import { detectChannel } from './channel';
import { fetchApplication, startFirstLoads } from './firstLoads';
import type { TagGlobals } from './globals';
import { addIcons, addMeta, showBetaElements } from './head';
import { changeShopNumber, kioskStartAddress, shopNumberOf } from './kiosk';
import { showLostPictures } from './lostPictures';
import { settings } from './settings';
import { fetchFile } from './siteFiles';
import { clientTraceId, openStorages } from './storage';
import { createTags, loadThirdPartyScript } from './tags';
import { detectTenant, environmentOf, tenantToSwitchTo } from './tenant';

/**
 * Everything up to the last line runs in one go; the first requests are started here, but not
 * awaited.
 */
export function preparePage(): void {
  // A snapshot of the address at load. The functions published further down that need a later
  // address read window.location again.
  const { href: address, hostname, host, pathname: path, search } = window.location;
  const query = (name: string): string => getUrlParameterFromUrl(search, name);
  const publish = (globals: StartupGlobals & TagGlobals): void => void Object.assign(window, globals);

  const inPhoneApp = Boolean(window.phoneBridge);
  // The phone app has its files, and its server is another one.
  if (!inPhoneApp) {
    window.fetchFile = fetchFile;
    fetchApplication();
  }
  // Listens before the application is started, so that a picture it loses later is already caught.
  showLostPictures();
  // A function, because it is published twice: IS_PROD keeps the answer of this load, IS_PRODF
  // works it out at each call.
  const isProductionHost = () => settings.productionHosts.includes(window.location.hostname.toLowerCase());
  const environment = environmentOf(hostname);
  const tags = createTags(settings);
  // With an empty list of production hosts, every host gets noindex.
  if (!isProductionHost()) addMeta('robots', 'noindex');
  Object.assign(window, tags.conversionGlobals);

  guarded('ERROR WHILE DOING REDIRECT', () => {
    // A screen 699 wide stays, one of 700 goes. Setting the address does not end this script: the
    // steps below still run until the browser leaves.
    const wanted = address.includes('detectScreenSize') && address.includes('vorlen') && window.screen.width > 699;
    if (wanted && settings.largeScreenAddress) window.location.href = settings.largeScreenAddress;
  });

  const storage = openStorages();
  // A parameter in the address is changed, stored and returned; a missing or empty one leaves the
  // stored value as it was. So ?pplh=terminal still answers "terminal" in a later load without a
  // query, and null comes back only if nothing was ever stored.
  const remember = (parameter: string, key: string, change = (text: string) => text): string | null => {
    if (query(parameter)) storage.setItem(key, change(query(parameter)));
    return storage.getItem(key);
  };

  const traceId = clientTraceId(storage);
  console.log(`Detected client trace id: ${traceId}`);

  // Has to come before the mode is read below, so that it counts in this load already.
  guarded('ERROR WHILE SETTING BETAMODE', () => {
    if (!address.includes('setBetaMode=1')) return;
    storage.setItem('betaMode', '1');
    console.log('BETAMODE IS SET');
  });
  // The address alone turns the mode on for one load, storage for later ones too. "setBetaMode=1"
  // has a capital B and does not contain "betaMode=1": it counts through what was just stored.
  const betaMode = address.includes('betaMode=1') || ['1', '2', 'true'].includes(storage.getItem('betaMode') ?? '');
  if (betaMode) {
    showBetaElements(storage.getItem('betaMode'));
    console.log('Detected betaMode');
  }

  // Protocol and hash are left out, so the text searched is like "shop.example/checkout?a=1".
  const tenantId = detectTenant(host + path + search, storage, settings.tenant6Hosts);
  console.log(`Detected tenant: ${tenantId}`);

  // Before the channel, which depends on it.
  const redirectUrl = remember('gpRedirectUrl', 'devazuzezuRedirectUrl', unescapeOnceMore);

  // Asked again when a kiosk changes its shop. The width and the storage are then read anew, while
  // query and path stay those of the load.
  const channelNow = () =>
    detectChannel({ address: search, path, width: window.innerWidth, tenantId, inPhoneApp }, storage);
  const channel = channelNow();
  if (channel) console.log(`Detected channel: ${channel}`);

  const startAddress = kioskStartAddress(address, storage);
  if (startAddress) console.log(`Detected initialUrl: ${startAddress}`);
  const shopNumber = shopNumberOf(startAddress);
  if (shopNumber) console.log(`Detected shop: ${shopNumber}`);

  // Only a load that brings a code sets the time; later loads that find the code in storage keep
  // it. It must be stored before the globals below read it.
  if (query('gpOtp')) storage.setItem('devazuzezuOtpSaveTime', `${Date.now()}`);
  const otp = remember('gpOtp', 'devazuzezuOtp');

  const storedHandle = remember('pplh', 'pplh', unescapeOnceMore);
  // Anything else that was stored, or nothing, counts as "web". The stored text itself is not
  // corrected.
  const handle = storedHandle === 'terminal' || storedHandle === 'virtualTerminal' ? storedHandle : 'web';
  console.log(`PaymentProcessingLogic is through ${handle === 'virtualTerminal' ? 'virtual terminal' : handle}`);

  // The values are worked out while this object is built, so the first requests leave here, when
  // tenant, channel and trace id are known.
  publish({
    MOBILE_APP: inPhoneApp,
    IS_PROD: isProductionHost(),
    IS_PRODF: isProductionHost,
    LOADED_ENVIRONMENT: environment,
    CLIENT_TRACE_ID: traceId,
    BETA_MODE: betaMode,
    TENANT_ID: tenantId,
    CHANNEL_ALIAS: channel,
    SHOP_NUMBER: shopNumber,
    INITIAL_URL: startAddress,
    DEVAZUZEZU_REDIRECT_URL_KEY: 'devazuzezuRedirectUrl',
    DEVAZUZEZU_REDIRECT_URL: redirectUrl,
    DEVAZUZEZU_OTP_KEY: 'devazuzezuOtp',
    DEVAZUZEZU_OTP: otp,
    DEVAZUZEZU_OTP_SAVE_TIME: storage.getItem('devazuzezuOtpSaveTime'),
    LOG_DEVAZUZEZU_OTP: remember('logDevazuzezuOTP', 'logDevazuZezuOTP'),
    PAYMENT_PROCESSING_LOGIC_HANDLE_KEY: 'pplh',
    PAYMENT_PROCESSING_LOGIC_HANDLE: handle,
    FORCE_WHITE_SCREEN: Boolean(query('forceWhiteScreen')),
    customStorage: storage,
    FIRST_ANSWERS: inPhoneApp ? undefined : startFirstLoads({ tenantId, channel, path, traceId }, storage),

    // Reads the address at the time of the call, unlike the query helper above, which keeps to the
    // one at load.
    getUrlParameter: (name) => getUrlParameterFromUrl(window.location.search, name),
    getUrlParameterFromUrl,
    // Outside a kiosk this does nothing and answers undefined. In a kiosk, undefined means that
    // the new address was stored, and a text tells what was missing.
    setShopNumberInInitialUrl: (shop) =>
      channelNow() === 'kiosk'
        ? changeShopNumber(kioskStartAddress(window.location.href, storage), shop, storage, settings.kioskAddress)
        : undefined,
    // Clears storage only. The global DEVAZUZEZU_OTP keeps the value from the load, so whoever
    // needs the present state calls getDevazuZezuOtpNow.
    removeDevazuzezuOtp() {
      storage.removeItem('devazuzezuOtp');
      storage.removeItem('devazuzezuOtpSaveTime');
      console.log('removing devazuzezu otp');
    },
    getDevazuZezuOtpNow: () => storage.getItem('devazuzezuOtp'),
    loadThirdPartyScript,
    initiateFacebookSDK: tags.initiateFacebookSDK,
    loadFacebookPixel: tags.loadFacebookPixel,
    invokeConversionScript: tags.invokeConversionScript,
  });

  guarded('ERROR WHILE SETTING TITLE FOR TENANT', () => {
    document.title = tenantId === 100 ? '' : 'Selvora';
  });
  addIcons(tenantId, inPhoneApp ? '' : '/');
  tags.addSocialSdk();
  tags.loadAll(tenantId, channel);

  guarded('ERROR WHILE SWITCHING TENANT', () => {
    // The choice takes effect in the next load, which reads it from storage. Once the stored
    // tenant equals the one in the query, the answer is undefined and no further reload follows.
    const chosen = tenantToSwitchTo(environment, query('tenantId'), window.localStorage.getItem('tenant'));
    if (!chosen) return;
    window.localStorage.setItem('tenant', chosen);
    window.location.reload();
  });
  guarded('ERROR WHILE RESETTING', () => {
    if (!address.includes('resetAppNow')) return;
    window.localStorage.clear();
    console.log('Cleared localStorage');
    // The word is taken out of the address, or the next load would clear the storage again:
    // "/?resetAppNow" becomes "/?".
    setTimeout(() => window.location.replace(address.replace('resetAppNow', '')), 200);
  });
}

/** No step may keep the page from starting. */
function guarded(message: string, step: () => void): void {
  // Catches what a step throws while it runs, and the next step follows. The timer callback of the
  // reset runs later, outside this try.
  try {
    step();
  } catch (error) {
    console.error(message, error);
  }
}
