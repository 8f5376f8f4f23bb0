import { spawnSync } from 'node:child_process';

/**
 * Runs a command with its output on the screen; a failure ends this script with the same exit code.
 * @param {string} what said when it fails: "The type check"
 * @param {string} command
 * @param {string[]} parameters
 */
export function run(what, command, parameters) {
  const code = exitCodeOf(command, parameters);
  if (code === 0) return;
  console.error(`\n${what} failed.`);
  process.exit(code);
}

/**
 * @param {string} command
 * @param {string[]} parameters
 * @returns {number}
 */
export function exitCodeOf(command, parameters) {
  const { status, error } = spawnSync(command, parameters, { stdio: 'inherit' });
  if (error) console.error(error.message);
  return status ?? 1;
}
