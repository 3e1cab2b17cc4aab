/** The shop on one port while it is edited: pages change at once, the server starts anew beside them. */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { existsSync } from 'node:fs';
import { createServer as createProbe } from 'node:net';
import { prepare } from './prepare.mjs';

// Has to come first: Vite and tsx are packages that it may still have to install, so they are
// imported further down, when they are needed, and not at the top.
prepare();

const port = Number(process.env.PORT ?? 8080);
const site = `http://localhost:${port}`;
const target = `http://localhost:${port + 1}`;

try {
  // Vite takes the first port, the server the second: 8080 and 8081 unless PORT says otherwise. If
  // 8081 is taken, 8082 is proposed, the first number past both.
  for (const needed of [port, port + 1]) {
    const probe = createProbe().listen(needed, 'localhost');
    await once(probe, 'listening');
    probe.close();
  }
} catch ({ code, port: taken }) {
  const [reason, other] =
    code === 'EADDRINUSE'
      ? [`Port ${taken} is in use`, port + 2]
      : [`PORT=${process.env.PORT} is not open to you`, 8080];
  console.error(`${reason}, and two ports in a row are needed; choose others: PORT=${other} npm run dev`);
  process.exit(1);
}

const { createServer } = await import('vite');
const paths = ['/api', '/images', '/stand-in', '/directory', '/v1', '/v2', '/open', '/version.json'];
/**
 * For a path under `/static`, a returned url makes Vite serve the file itself, while undefined
 * passes the request on to the server. The query is cut off for the lookup only.
 */
const isFile = ({ url }) => (existsSync(`public${url.split('?')[0]}`) ? url : undefined);
const pages = await createServer({
  server: {
    port,
    strictPort: true,
    proxy: { ...Object.fromEntries(paths.map((path) => [path, { target }])), '/static': { target, bypass: isFile } },
  },
});
await pages.listen();

// Once, and not at every start of the server.
const isFresh = process.argv.includes('--fresh') || process.env.FRESH === '1';
// Done before the server is spawned, so that it doesn't have the data open yet.
if (isFresh) {
  const { register } = await import('tsx/esm/api');
  register();
  const { startAfresh } = await import('../server/storage.ts');
  startAfresh(process.env.DATA_FILE ?? 'data.sqlite');
}

const watch = [
  '--watch-path=server',
  '--watch-path=src/domain',
  '--watch-path=src/config/tenants',
  '--watch-preserve-output',
];
const server = spawn('node', [...watch, '--import', 'tsx', 'server/main.ts'], {
  stdio: 'inherit',
  env: { ...process.env, FRESH: '', PORT: String(port + 1), SITE: site },
});
// A signal by itself would end this process without its `exit` event, and the server would keep
// running and hold its port.
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => process.exit());
process.on('exit', () => server.kill());
