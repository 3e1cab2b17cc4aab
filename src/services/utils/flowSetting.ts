const flowKey = 'routesFlow';

/** Whether this tab shows the back office ("admin") or the shop ("shop"). */
export const flowSetting = Object.freeze({
  set: (flow: string): void => sessionStorage.setItem(flowKey, flow),
  get: (): string | null => sessionStorage.getItem(flowKey),
  remove: (): void => sessionStorage.removeItem(flowKey),
  isFlow: (flow: string): boolean => sessionStorage.getItem(flowKey) === flow,
});
