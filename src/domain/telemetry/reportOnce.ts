import { apm } from './apm';

const reported = new Set<string>();

/** For faults in the shop's data, which every look at the basket would meet again. */
export const reportOnce = (message: string, cause?: unknown): void => {
  if (reported.has(message)) return;
  reported.add(message);
  const error = new Error(message, cause ? { cause } : undefined);
  if (apm.isEnabled()) apm.captureError(error);
  else console.error(error);
};
