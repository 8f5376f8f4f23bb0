import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { findChromium } from './chromium.mjs';
import { run } from './run.mjs';

/** Installs the packages of the lock file when any is missing or of another version. */
export function installPackages() {
  // npm leaves out what another Node needs, and the build then blames npm and the lock file.
  const [major = 0, minor = 0] = process.versions.node.split('.').map(Number);
  if (major < 20 || major === 21 || (major === 20 && minor < 19) || (major === 22 && minor < 12)) {
    console.error(`This needs Node 20.19, 22.12 or later, and found ${process.version}.`);
    process.exit(1);
  }
  if (packagesAreInstalled()) return;
  console.log('Installing packages …');
  // Only errors: the database engine asks for a newer Node, but runs in the browser alone.
  run('Installing the packages', 'npm install --no-save --no-audit --no-fund --loglevel=error');
}

/** Installs Debian's Chromium, which runs the tests and benches, when no browser is found. */
export function installChromium() {
  if (findChromium()) return;
  if (spawnSync('apt-get', ['--version']).error) {
    console.error('The tests need Chromium. Install it, or name its path in CHROMIUM.');
    process.exit(1);
  }
  console.log('Installing Chromium …');
  const sudo = process.getuid?.() === 0 ? '' : 'sudo ';
  for (const parameters of ['update', 'install -y --no-install-recommends chromium-headless-shell'])
    run('Installing Chromium (as root or with sudo)', `${sudo}apt-get ${parameters}`);
}

/** npm notes in `node_modules` what it put there; packages for other machines are left out. */
function packagesAreInstalled() {
  const note = 'node_modules/.package-lock.json';
  if (!existsSync(note)) return false;
  const installed = packagesOf(note);
  return Object.entries(packagesOf('package-lock.json')).every(
    ([path, { version, optional }]) =>
      path === '' || installed[path]?.version === version || (optional && !installed[path]),
  );
}

/**
 * @param {string} lockFile
 * @returns {Record<string, { version: string, optional?: boolean }>}
 */
function packagesOf(lockFile) {
  return JSON.parse(readFileSync(lockFile, 'utf8')).packages;
}
