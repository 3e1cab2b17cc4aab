import { spawnSync } from 'node:child_process';
import { readFileSync, statSync, statfsSync } from 'node:fs';

/** Whether the command succeeded; it prints where this process prints. */
export const run = (command, env = process.env) =>
  spawnSync(command, { shell: true, stdio: 'inherit', env }).status === 0;

/** When a file or folder last changed; 0 if there is none. */
export const changed = (path) => statSync(path, { throwIfNoEntry: false })?.mtimeMs ?? 0;

export const stop = (sentence) => {
  console.error(sentence);
  process.exit(1);
};

const packagesNeed = 500; // MB

/** Stops on a Node that is too old; installs from the lock file when that is newer than what is installed. */
export function prepare() {
  const needed = JSON.parse(readFileSync('package.json', 'utf8')).engines.node.replace('>=', '');
  const present = process.versions.node;
  if (present.localeCompare(needed, 'en', { numeric: true }) < 0) {
    stop(`Node ${needed} or newer is needed; this is ${present}.`);
  }
  const installed = changed('node_modules/.package-lock.json'); // npm writes it last
  if (installed >= changed('package-lock.json')) return;
  const { bavail, bsize } = statfsSync('.');
  const free = Math.floor((bavail * bsize) / 2 ** 20);
  if (!installed && free < packagesNeed)
    stop(`The disk is full: the packages need ${packagesNeed} MB, ${free} MB are left.`);
  if (!run('npm ci --no-audit --no-fund --loglevel=error')) stop('The packages could not be installed.');
}
