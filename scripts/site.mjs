import { existsSync, readdirSync } from 'node:fs';
import { changed, run, stop } from './prepare.mjs';

/** Builds the site where it is missing or older than what it is made from. */
export default function buildSite() {
  const folders = ['src', 'public', 'scripts'].filter((folder) => existsSync(folder));
  const inside = folders.flatMap((folder) =>
    readdirSync(folder, { recursive: true }).map((name) => `${folder}/${name}`),
  );
  const sources = [...folders, ...inside, 'index.html', 'vite.config.ts', 'package-lock.json'];
  const built = changed('dist/index.html');
  if (!sources.some((path) => changed(path) > built)) return;
  // Tests call it, too, and customers get no site that was built for tests.
  const env = Object.entries(process.env).filter(([name]) => !/^(NODE_ENV|TEST|VITEST)/.test(name));
  if (!run('npm run --silent build -- --logLevel error', Object.fromEntries(env))) stop('The site could not be built.');
}
