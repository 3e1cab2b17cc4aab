import { onTestFinished, vi } from 'vitest';
import type { PhoneBridge } from './bridge';

/** Puts the page inside a phone app for one test: a shell without plug-ins whose operations are spies. */
export function fakePhone(given: Partial<PhoneBridge> = {}) {
  const bridge = {
    platformId: 'ios',
    version: '1.0.0',
    ready: true,
    openInApp: vi.fn(() => ({ onLoadStart: vi.fn(), onCustomScheme: vi.fn(), onExit: vi.fn(), close: vi.fn() })),
    openExternal: vi.fn(),
    confirm: vi.fn(async () => 1),
    ...given,
  };
  window.phoneBridge = bridge;
  onTestFinished(() => {
    delete window.phoneBridge;
  });
  return bridge;
}
