// What a fresh clone lacks: packages and, for the browser tests, Chromium.
import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync, statSync } from 'node:fs';

/** The least minor version of each major one, as our tools want it. */
const LEAST = { 20: 19, 21: Infinity, 22: 12 };
const [major, minor] = process.versions.node.split('.').map(Number);
if (major < 20 || minor < LEAST[major]) fail(`Node 20.19, 22.12 or newer is needed, this is ${process.version}.`);

/** Runs a command to its end with our output; a failure ends this process with its code, and the last word on it. */
export function run(command, args, options = {}, lastWord = undefined) {
  const { status, signal, error } = spawnSync(command, args, { stdio: 'inherit', ...options });
  if (error?.code === 'ENOENT') fail(`${command} is missing on this machine: install it.`);
  if (error) fail(`${command}: ${error.message}`);
  if (signal) fail(`${command} ${args[0]} was ended by ${signal}.`);
  if (status && lastWord) console.error(lastWord);
  if (status) process.exit(status);
}

export function fail(text) {
  console.error(text);
  process.exit(1);
}

/** Installs the packages when there are none or the lock file is newer. */
export function installPackages() {
  const installed = 'node_modules/.package-lock.json';
  if (existsSync(installed) && statSync(installed).mtimeMs >= statSync('package-lock.json').mtimeMs) return;
  if (existsSync(installed) && sameVersions(installed)) return;
  console.log('Installing packages ...');
  run('npm', ['ci', '--prefer-offline', '--fetch-retry-maxtimeout=10000', '--no-audit', '--no-fund', '--loglevel=error'], {},
    'The packages could not be fetched: npm says above why. Without a network there is no first start.');
}

function sameVersions(installed) {
  const read = (file) => JSON.parse(readFileSync(file, 'utf8')).packages;
  const have = read(installed);
  return Object.entries(read('package-lock.json')).every(
    ([name, { version, optional }]) => !name || optional || have[name]?.version === version,
  );
}

/** How to start a browser that this machine has: named in CHROMIUM, on the path, fetched earlier, or in its usual place. */
async function findBrowser() {
  for (const name of [process.env.CHROMIUM, 'chromium', 'chromium-browser', 'google-chrome'].filter(Boolean)) {
    const { status, stdout } = spawnSync('which', [name], { encoding: 'utf8' });
    if (status === 0) return { executablePath: stdout.trim() };
  }
  const { chromium } = await import('playwright-core');
  const executablePath = chromium.executablePath();
  if (existsSync(executablePath)) return { executablePath };
  for (const channel of ['chrome', 'msedge']) {
    const browser = await chromium.launch({ channel }).catch(() => undefined);
    await browser?.close();
    if (browser) return { channel };
  }
  return undefined;
}

/** As `findBrowser`, and installs one where there is none. */
export async function anyBrowser() {
  const found = await findBrowser();
  if (found) return found;
  console.log('Installing Chromium ...');
  if (existsSync('/etc/debian_version') && process.getuid?.() === 0) {
    run('apt-get', ['update', '-qq']);
    run('apt-get', ['install', '-y', '-qq', 'chromium'], { stdio: ['ignore', 'ignore', 'inherit'] });
  } else run('node', ['node_modules/playwright-core/cli.js', 'install', '--no-shell', 'chromium']);
  return await findBrowser() ?? fail('Chromium is missing: install it, or name it in CHROMIUM.');
}
