/*
 * Checks the global failure reporter against a small page: when help to reload appears, and what
 * reaches the console and the server's log. The logging service is mocked, so its calls show what
 * would be sent.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { appconfig } from '@/config/appconfig';
import { HttpError } from '@/services/http';
import { reportFailure } from './failures';

const postErrorToServer = vi.hoisted(() => vi.fn());
vi.mock('@/services/clientLoggingService', () => ({ clientLoggingService: { postErrorToServer } }));
const log = vi.spyOn(console, 'log').mockImplementation(() => {});

const isShown = (id: string): boolean => {
  const element = document.getElementById(id)!;
  return element.style.display !== 'none' && !element.hidden;
};

// The comment node inside the app element counts as empty, because childElementCount ignores
// comments.
beforeEach(() => {
  postErrorToServer.mockReset();
  log.mockClear();
  window.CHANNEL_ALIAS = null;
  document.body.innerHTML = `
    <div id="app"><!----></div>
    <div id="reloadAppWrapper" style="display: none"><button id="localStorageClearButton" hidden></button></div>`;
});

it('offers to reload a page that stayed empty', async () => {
  await reportFailure(new Error('no catalog'));
  expect([isShown('reloadAppWrapper'), isShown('localStorageClearButton')]).toEqual([true, false]);
});

it('offers to forget a stored channel that is none', async () => {
  Object.assign(window, { CHANNEL_ALIAS: 'foo' });
  // Calling channelAlias inside then turns its throw into a rejection, which catch hands on as a
  // plain value.
  const failure: unknown = await Promise.resolve()
    .then(appconfig.channelAlias)
    .catch((error: unknown) => error);
  await reportFailure(failure);
  expect(isShown('localStorageClearButton')).toBe(true);
});

it('leaves a running application alone', async () => {
  document.getElementById('app')!.innerHTML = '<div id="APPROOT"></div>';
  await reportFailure(new Error('one screen'));
  expect(isShown('reloadAppWrapper')).toBe(false);
});

it('tells of each error once, also of one that is no object', async () => {
  const error = new Error('once');
  // The second report starts while the first still awaits its import; it stops because isLogged
  // was set before that wait.
  await Promise.all([reportFailure(error), reportFailure(error)]);
  await reportFailure('only a text');
  expect(postErrorToServer.mock.calls.map(([{ message }]) => message)).toEqual(['once', 'only a text']);
});

it('survives what cannot be logged', async () => {
  const complaint = vi.spyOn(console, 'error').mockImplementation(() => {});
  // Marking a frozen error as logged throws, so it ends up in console.error and is never posted.
  // The circular object below is posted, hence the single call.
  await reportFailure(Object.freeze(new Error('frozen')));
  expect(complaint).toHaveBeenCalled();
  const circle: Record<string, unknown> = {};
  await reportFailure(Object.assign(circle, { circle }));
  expect(postErrorToServer).toHaveBeenCalledTimes(1);
});

it('tells nobody an admin’s token', async () => {
  const headers = { Authorization: 'secret-admin', Authorization2: 'secret-customer' };
  await reportFailure(new HttpError('401', { method: 'GET', url: '/api/orders', headers, timeout: 1 }));
  // Both header values contain the word searched for, so one check covers the two tokens in the
  // console and in the posted report.
  expect(JSON.stringify([log.mock.calls, postErrorToServer.mock.calls])).not.toContain('secret');
});
