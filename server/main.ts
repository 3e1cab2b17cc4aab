/** Starts the server: PORT, DATA_FILE; FRESH=1 or --fresh to begin anew; SITE where another server shows the pages. */
import { once } from 'node:events';
import { createServer as createProbe } from 'node:net';
import { createServer, listen } from './app';
import { openings } from './pages/open';
import { defaultSettings } from './settings';
import type { StoredShop } from './seed/collections';
import { startAfresh } from './storage';

/**
 * An unset PORT gives 8080, an empty one gives 0, which is any free port. Text such as "abc"
 * becomes NaN, which `listen` below refuses with ERR_SOCKET_BAD_PORT.
 */
const port = Number(process.env['PORT'] ?? 8080);
const file = process.env['DATA_FILE'] ?? 'data.sqlite';

try {
  // Tried first, since a server that runs already holds the data file too.
  const probe = createProbe().listen(port, 'localhost');
  // `once` rejects when the probe emits an error, so a busy port ends in the catch below before
  // the data file is touched.
  await once(probe, 'listening');
  probe.close();
  if (process.argv.includes('--fresh') || process.env['FRESH'] === '1') startAfresh(file);
  const app = await createServer({ file });
  const address = await listen(app, port);
  // SITE changes only the addresses that are printed here; the server listens where it did.
  const origin = process.env['SITE'] ?? address;
  const shops = await app.inject('/api/shops?tenantId=3&onlyActive=true');
  // The default stands in only when the list of shops is empty.
  const [{ shopNumber } = { shopNumber: 'none' }] = shops.json<StoredShop[]>();
  const width = Math.max(...openings.map(({ name }) => name.length)) + 2;
  const line = (name: string, path: string) => `  ${name.padEnd(width)}${origin}${path}`;
  console.log(
    [
      'The shops, by brand and channel:',
      ...openings.map(({ name, path }) => line(name, path)),
      '',
      `The back office (shop number ${shopNumber}, password ${defaultSettings.demoPassword}):`,
      line('Lundo', '/open/3/admin'),
    ].join('\n'),
  );
} catch (error) {
  // A failure without a sentence of its own is thrown on, so that its stack is still seen.
  const sentence = explain(error as NodeJS.ErrnoException);
  if (!sentence) throw error;
  console.error(sentence);
  process.exit(1);
}

/**
 * The order of the tests matters. A port that may not be opened and a file that may not be written
 * can both carry EACCES; only `syscall` tells them apart, so the port is asked about first. A busy
 * port has the syscall `listen` too and therefore comes before that. The general SQLITE_ sentence
 * stands last, or it would swallow the more exact ones.
 */
function explain({ code = '', message, syscall }: NodeJS.ErrnoException): string | undefined {
  if (code === 'EADDRINUSE') return `Port ${port} is in use; choose another: PORT=${port + 1} npm start`;
  if (syscall === 'listen') return `Port ${port} is not open to you; choose another: PORT=8080 npm start`;
  if (/^(EACCES|EPERM|EROFS|SQLITE_READONLY)/.test(code))
    return `Nothing may be written to the data file ${file} or to its folder; choose another: DATA_FILE=…`;
  if (/SQLITE_FULL|ENOSPC/.test(code)) return `The disk is full: the data file ${file} cannot be written.`;
  if (/^SQLITE_(BUSY|LOCKED)/.test(code))
    return `Another server uses the data file ${file}; choose another: DATA_FILE=…`;
  if (code === 'ERR_SOCKET_BAD_PORT') return 'PORT must be a number from 0 to 65535.';
  if (message.startsWith('ConnectionFailed'))
    return `The data file ${file} cannot be opened: is its folder there, and may you write in it?`;
  if (code.startsWith('SQLITE_')) return `The data file ${file} cannot be used: ${message}.`;
  return undefined;
}
