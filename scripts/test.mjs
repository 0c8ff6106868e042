// Types, lint, unit tests and browser tests; the last line counts both kinds of tests.
import { mkdirSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { bin, buildWebApp, installDependencies, provideChromium, root, run } from './project.mjs';
import { runStories } from './stories.mjs';

const results = join(root, '.build', 'results');

const readReport = () => {
  try {
    return JSON.parse(readFileSync(join(results, 'unit.json'), 'utf8'));
  } catch {
    return undefined;
  }
};

/** A fault, too: in the test, or one that people meet on a busy till. */
const secondTries = [];

const unitTests = async () => {
  const { code } = await run(bin('jest'), [
    '--ci',
    '--reporters=default',
    '--json',
    `--outputFile=${join(results, 'unit.json')}`,
  ]);
  const report = readReport();
  const tests = report?.testResults.flatMap(({ assertionResults }) => assertionResults) ?? [];
  for (const { fullName, status, invocations } of tests) {
    if (status === 'passed' && invocations > 1) secondTries.push(fullName);
  }
  const passed = report?.numPassedTests ?? 0;
  const failed = (report?.numFailedTests ?? 0) + (report?.numRuntimeErrorTestSuites ?? 0);
  return { passed, failed: code === 0 ? failed : Math.max(failed, 1) };
};

await installDependencies();
const chromium = provideChromium();
rmSync(results, { recursive: true, force: true });
mkdirSync(results, { recursive: true });

const [check, unit] = await Promise.all([
  run('npm', ['run', '--silent', 'check'], { quiet: true }),
  unitTests(),
  buildWebApp(),
]);
const browser = await runStories('e2e/playwright.config.ts', { CHROMIUM_PATH: chromium });

if (check.code !== 0) console.log(`\nTypes or lint failed:\n${check.output}`);
for (const name of secondTries) console.log(`Passed at the second try only: ${name}`);
const passed = unit.passed + browser.passed;
const failed = unit.failed + browser.failed + (check.code === 0 ? 0 : 1);
console.log(`\n${passed} passed, ${failed} failed`);
process.exit(failed === 0 && passed > 0 ? 0 : 1);
