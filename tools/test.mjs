/** `npm test`: installs what is missing and runs every check, stopping at the first that fails. */
import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { installChromium, installPackages } from './install.mjs';
import { exitCodeOf, run } from './run.mjs';

process.chdir(fileURLToPath(new URL('..', import.meta.url)));

installPackages();
installChromium();
run('The style check', 'npx biome check --error-on-warnings');
run('The type check', 'npx tsc --noEmit');
run('The check of the imports', 'node tools/rooms.mjs');

const total = { passed: 0, failed: 0 };
const code = test('') || test('--config walks/vitest.config.ts');
if (code) console.error('\nThe tests failed.');
console.log(`${total.passed} passed, ${total.failed} failed`);
process.exit(code);

/**
 * Runs one set of tests, adds them to the total and tells the exit code.
 * @param {string} options
 */
function test(options) {
  const folder = mkdtempSync(join(tmpdir(), 'results-'));
  const results = join(folder, 'results.json');
  const reporters = `--reporter=default --reporter=json --outputFile.json="${results}"`;
  const code = exitCodeOf(`npx vitest run ${options} ${reporters}`);
  // Without results the tests never ran, and the lines above say why.
  if (existsSync(results)) {
    const { numPassedTests, numFailedTests } = JSON.parse(readFileSync(results, 'utf8'));
    total.passed += numPassedTests;
    total.failed += numFailedTests;
  }
  rmSync(folder, { recursive: true });
  return code;
}
