// Types, lint, unit tests and browser tests; the last line counts both kinds of tests.
import { existsSync, mkdirSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { bin, buildWebApp, installDependencies, provideChromium, root, run } from './project.mjs';
import { runStories } from './stories.mjs';

const results = join(root, '.build', 'results');

/** With more than these, the change is at fault, and not a busy machine. */
const MOST_TO_REPEAT = 20;

/** A fault, too: in the test, or one that people meet on a busy till. */
const secondTries = [];

const hasFailed = ({ status }) => status === 'failed';
const testsIn = (files) => files.flatMap(({ assertionResults }) => assertionResults);

const runJest = async (options = []) => {
  const file = join(results, 'unit.json');
  rmSync(file, { force: true });
  const report = ['--ci', '--reporters=default', '--json', `--outputFile=${file}`];
  const { code } = await run(bin('jest'), [...report, ...options]);
  return {
    code,
    files: existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')).testResults : [],
  };
};

const unitTests = async () => {
  let { code, files } = await runJest();
  const broken = files.filter(hasFailed);
  const upset = testsIn(broken).filter(hasFailed);
  // As for browser tests, what a busy machine has upset doesn't hold up a change: it is tried once more alone.
  if (process.env.CI && broken.length > 0 && broken.length <= MOST_TO_REPEAT) {
    const names = broken.map(({ name }) => name);
    const again = await runJest(['--maxWorkers=2', '--runTestsByPath', ...names]);
    code = again.code;
    files = [...files.filter((file) => !hasFailed(file)), ...again.files];
  }
  const passed = testsIn(files).filter(({ status }) => status === 'passed');
  const isLate = ({ fullName }) => upset.some((test) => test.fullName === fullName);
  secondTries.push(...passed.filter(isLate).map(({ fullName }) => fullName));
  // Of a file that can't even be loaded, no test is known.
  const failed = Math.max(testsIn(files).filter(hasFailed).length, files.filter(hasFailed).length);
  return { passed: passed.length, failed: code === 0 ? failed : Math.max(failed, 1) };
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
for (const name of secondTries) console.log(`Failed at first: ${name}`);
const passed = unit.passed + browser.passed;
const failed = unit.failed + browser.failed + (check.code === 0 ? 0 : 1);
console.log(`\n${passed} passed, ${failed} failed`);
process.exit(failed === 0 && passed > 0 ? 0 : 1);
