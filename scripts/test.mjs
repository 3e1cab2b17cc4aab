/**
 * Installs what is missing, then runs every check: side by side, what needs the built site once that is there, and what
 * measures at last, alone.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { existsSync } from 'node:fs';
import { stripVTControlCharacters } from 'node:util';
import { findChromium } from './chromium.mjs';
import { prepare, run } from './prepare.mjs';

const checks = ['typecheck', 'lint', 'circles', 'texts', 'unit'];
const checksOfBuild = ['size', 'e2e'];
const inBrowser = ['e2e', 'speed'];
const count = ['build', ...checks, ...checksOfBuild, 'speed'].length;
const outcomes = [];
process.on('exit', () => {
  const passed = outcomes.filter(({ ok }) => ok).length;
  const failed = count - passed; // a check that could not run has failed
  if (failed) process.exitCode = 1;
  for (const { script, ok, seconds, notes } of outcomes) {
    console.log(`${ok ? 'passed' : 'FAILED'} ${script} ${seconds} s`);
    for (const note of notes) console.log(`  ${note}`);
  }
  console.log(`${passed} passed, ${failed} failed`);
});

/** The lines that name what failed, for the summary: of a long output some keep only the end. */
function faultsIn(output) {
  const lines = stripVTControlCharacters(output).split('\n');
  const faults = lines.filter((line) => /^ *(FAIL |\w*Error: |❯ \S+:\d+:\d+$)|\berror /.test(line));
  return [...new Set(faults.map((line) => line.trim().slice(0, 300)))].slice(0, 20);
}

/**
 * The browser tests that failed, as `file > test`. Where no single test is to blame, it is the file. None if something
 * broke that names no file: nobody knows then which tests never ran.
 */
function failedTestsIn(output) {
  const text = stripVTControlCharacters(output);
  const names = /^ FAIL .*?(e2e\/\S+(?: > .+)?)|^This error originated in "(e2e\/.+?)"/gm;
  const found = [...text.matchAll(names)];
  const strays = Number(/^Vitest caught (\d+) unhandled error/m.exec(text)?.[1] ?? 0);
  if (strays > found.filter(([, , file]) => file).length) return [];
  return [...new Set(found.map(([, test, file]) => test ?? file))];
}

/** Runs one of package.json's scripts; prints its output if it fails. */
async function attempt(script, files = []) {
  const child = spawn('npm', ['run', '--silent', script, '--', ...files], { stdio: ['ignore', 'pipe', 'pipe'] });
  const output = [];
  for (const stream of [child.stdout, child.stderr]) stream.on('data', (part) => output.push(part));
  const [code] = await once(child, 'close');
  const ok = code === 0;
  const text = Buffer.concat(output).toString();
  if (!ok) console.log(`--- ${[script, ...files].join(' ')} ---\n${text}`);
  return { ok, notes: ok ? [] : faultsIn(text), failed: ok ? [] : failedTestsIn(text) };
}

/** Whether one is the other or a part of it: a whole file may fail at one try, a single test of it at the other. */
const isSame = (one, other) => `${one} > `.startsWith(`${other} > `) || `${other} > `.startsWith(`${one} > `);

/**
 * A browser on a busy machine may be late once, so what fails there is tried once more: whole files, since their tests
 * share a server whose data the first try has changed.
 */
async function attemptTwice(script) {
  const first = await attempt(script);
  if (!first.failed.length) return first;
  const second = await attempt(script, [...new Set(first.failed.map((test) => test.split(' > ')[0]))]);
  const isKnown = second.ok || second.failed.length > 0;
  const late = first.failed.filter((test) => isKnown && !second.failed.some((name) => isSame(test, name)));
  return { ...second, notes: [...late.map((test) => `passed at the second try: ${test}`), ...second.notes] };
}

async function check(script) {
  const start = Date.now();
  const { ok, notes } = await (inBrowser.includes(script) ? attemptTwice(script) : attempt(script));
  const seconds = ((Date.now() - start) / 1000).toFixed(1);
  outcomes.push({ script, ok, seconds, notes });
  return ok;
}

prepare();
if (!findChromium() && process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
  run('apt-get update -qq && apt-get install -yqq --no-install-recommends chromium-headless-shell fonts-dejavu-core');
}
if (!findChromium())
  console.log(
    'The browser tests need Chromium: sudo apt-get install chromium-headless-shell, or set CHROMIUM to its path',
  );
// The browsers wait a lot, for pages and for what moves: meanwhile there is time for all that needs no built site.
const others = checks.map(check);
const isBuilt = await check('build');
await Promise.all([...others, ...(isBuilt ? checksOfBuild.map(check) : [])]);
if (isBuilt) await check('speed');
else console.log(`There is no build for: ${[...checksOfBuild, 'speed'].join(', ')}`);
