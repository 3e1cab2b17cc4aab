/** Installs and builds what is missing or out of date, then serves site, API and pictures on one port. */
import { existsSync, readdirSync } from 'node:fs';
import { changed, prepare, run } from './prepare.mjs';

prepare();

const folders = ['src', 'public', 'scripts'].filter((folder) => existsSync(folder));
const inside = folders.flatMap((folder) => readdirSync(folder, { recursive: true }).map((name) => `${folder}/${name}`));
const sources = [...folders, ...inside, 'index.html', 'vite.config.ts', 'package-lock.json'];
const built = changed('dist/index.html');
if (sources.some((path) => changed(path) > built) && !run('npm run --silent build -- --logLevel error')) {
  console.error('The site could not be built.');
  process.exit(1);
}

const { register } = await import('tsx/esm/api');
register();
await import('../server/main.ts');
