/** Installs what is missing, then runs every check: side by side, and on the built site what needs it. */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { existsSync } from 'node:fs';
import { findChromium } from './chromium.mjs';
import { prepare, run } from './prepare.mjs';

const checks = ['typecheck', 'lint', 'circles', 'texts', 'unit', 'build'];
const checksOfBuild = ['size', 'e2e', 'speed'];
const outcomes = [];
process.on('exit', () => {
  const passed = outcomes.filter(({ ok }) => ok).length;
  const failed = checks.length + checksOfBuild.length - passed; // a check that could not run has failed
  if (failed) process.exitCode = 1;
  for (const { script, ok, seconds } of outcomes) console.log(`${ok ? 'passed' : 'FAILED'} ${script} ${seconds} s`);
  console.log(`${passed} passed, ${failed} failed`);
});

/** Runs one of package.json's scripts; prints its output if it fails. */
async function check(script) {
  const start = Date.now();
  const child = spawn('npm', ['run', '--silent', script], { stdio: ['ignore', 'pipe', 'pipe'] });
  const output = [];
  for (const stream of [child.stdout, child.stderr]) stream.on('data', (part) => output.push(part));
  const [code] = await once(child, 'close');
  if (code !== 0) console.log(`--- ${script} ---\n${Buffer.concat(output)}`);
  outcomes.push({ script, ok: code === 0, seconds: ((Date.now() - start) / 1000).toFixed(1) });
  return code === 0;
}

prepare();
if (!findChromium() && process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
  run('apt-get update -qq && apt-get install -yqq --no-install-recommends chromium-headless-shell fonts-dejavu-core');
}
if (!findChromium())
  console.log(
    'The browser tests need Chromium: sudo apt-get install chromium-headless-shell, or set CHROMIUM to its path',
  );
const [isBuilt] = (await Promise.all(checks.map(check))).slice(-1);
if (isBuilt) for (const script of checksOfBuild) await check(script);
else console.log(`There is no build for: ${checksOfBuild.join(', ')}`);
