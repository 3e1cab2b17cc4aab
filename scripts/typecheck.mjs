/** Both halves at the same time, so that whoever changes what they share reads of all places at once. */
import { spawn } from 'node:child_process';

for (const half of ['app', 'node']) {
  const check = spawn('vue-tsc', ['--noEmit', '-p', `tsconfig.${half}.json`], { stdio: 'inherit' });
  check.on('close', (code) => (process.exitCode ||= code ?? 1));
}
