// Runs every *.bench.ts beside it, then every *.browser.ts in a browser, and fails when one of them
// costs more than its limit allows. `npm run bench -- charge` runs those with "charge" in the file's name.
import '#tests/device/keepInMemory';
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { type Browser, chromium } from '@playwright/test';
import { fail, provideChromium } from '../project.mjs';
import { type Bench, measure, type Result } from './measure';

/**
 * Rounds for print only; the verdict is taken from the exact ratio.
 */
const number = new Intl.NumberFormat('en', { maximumFractionDigits: 2 });

/**
 * Measurements over their limit. One is enough to make the whole run exit with 1, but the others
 * still get their turn.
 */
let slow = 0;

/**
 * A ratio equal to its limit passes. NaN fails, because no comparison with it holds.
 */
function report({ name, ratio, limit, detail }: Result) {
  const isFast = ratio <= limit;
  if (!isFast) slow++;
  const verdict = isFast ? 'ok' : 'TOO MUCH';
  console.log(`${verdict}  ${name}: ${number.format(ratio)}x (at most ${limit}x), ${detail}`);
}

const wanted = process.argv.slice(2);

/**
 * One matching word is enough, and without words every file is taken. Paths become file URLs
 * because import() does not accept a Windows path with a drive letter.
 */
const filesWith = (ending: string) =>
  readdirSync(__dirname)
    .filter((file) => file.endsWith(ending))
    .filter((file) => wanted.length === 0 || wanted.some((part) => file.includes(part)))
    .map((file) => pathToFileURL(join(__dirname, file)).href);

/**
 * One browser serves all files, and they run one after the other so that none takes processor time
 * from another.
 */
async function measureInBrowser(files: string[]) {
  const browser = await chromium.launch({ executablePath: provideChromium() });
  for (const file of files) {
    const module: { measure: (browser: Browser) => Promise<Result[]> } = await import(file);
    for (const result of await module.measure(browser)) report(result);
  }
  await browser.close();
}

async function main() {
  const quick = filesWith('.bench.ts');
  const inBrowser = filesWith('.browser.ts');
  if (quick.length + inBrowser.length === 0) fail(`No measurement is called ${wanted.join(', ')}.`);
  for (const file of quick) {
    const { benches }: { benches: Bench[] } = await import(file);
    for (const bench of benches) report(await measure(bench));
  }
  // The browser starts only when a file needs it.
  if (inBrowser.length > 0) await measureInBrowser(inBrowser);
  process.exit(slow > 0 ? 1 : 0);
}

void main();
