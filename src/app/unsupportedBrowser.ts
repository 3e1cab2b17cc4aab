const supportEnded = Date.UTC(2019, 3, 23);

/** Old versions of Internet Explorer name themselves "MSIE", the last one only its engine. */
export const isUnsupportedBrowser = (userAgent = navigator.userAgent, now = Date.now()): boolean =>
  /.(MSIE|Trident)/.test(userAgent) && now >= supportEnded;
