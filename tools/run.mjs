import { spawnSync } from 'node:child_process';

/**
 * Runs a command with its output on the screen; a failure ends this script with the same exit code.
 * @param {string} what said when it fails: "The type check"
 * @param {string} command
 */
export function run(what, command) {
  const code = exitCodeOf(command);
  if (code === 0) return;
  console.error(`\n${what} failed.`);
  process.exit(code);
}

/**
 * Through the shell: on Windows nothing else finds npm and npx, which are scripts there.
 * @param {string} command
 * @returns {number}
 */
export function exitCodeOf(command) {
  const { status, error } = spawnSync(command, { stdio: 'inherit', shell: true });
  if (error) console.error(error.message);
  return status ?? 1;
}
