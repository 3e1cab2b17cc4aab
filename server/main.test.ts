/*
 * Runs `server/main.ts` as a process of its own and judges it by what it prints: the list of
 * addresses on stdout, or one sentence on stderr when it cannot start. Nothing is imported from
 * the server, so this covers the start itself with its settings from the environment.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { expect, it, onTestFinished } from 'vitest';

/** As `npm start` runs it, without the test runner's way of finding modules. */
const start = (port: string, file = ':memory:') =>
  spawn('node', ['--import', 'tsx', 'server/main.ts'], { env: { ...process.env, PORT: port, DATA_FILE: file } });

it('starts with an address for each shop, and a second one says that the port is in use', async () => {
  const server = start('0');
  onTestFinished(() => void server.kill());
  const [text] = await once(server.stdout, 'data');
  // Port 0 lets the system choose a free one, so the real port is known only from the printed
  // address.
  const [, origin, port] = /(http:\/\/localhost:(\d+))\/open\/6\//.exec(String(text))!;
  expect((await fetch(`${origin}/api/shops?tenantId=6`)).status).toBe(200);

  const [complaint] = await once(start(port!).stderr, 'data');
  expect(String(complaint)).toBe(`Port ${port} is in use; choose another: PORT=${Number(port) + 1} npm start\n`);
}, 60_000);

it('says in a sentence that its data file cannot be opened', async () => {
  const [complaint] = await once(start('0', '/nowhere/data.sqlite').stderr, 'data');
  expect(String(complaint)).toMatch(/^The data file \/nowhere\/data.sqlite cannot be opened: is its folder there.*\n$/);
}, 60_000);
