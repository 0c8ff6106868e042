// Runs every *.bench.ts beside it, then every *.browser.ts in a browser, and fails when one of them
// costs more than its limit allows.
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { type Browser, chromium } from '@playwright/test';
import { provideChromium } from '../project.mjs';
import { type Bench, measure, type Result } from './measure';

const number = new Intl.NumberFormat('en', { maximumFractionDigits: 2 });

let slow = 0;

function report({ name, ratio, limit, detail }: Result) {
  const isFast = ratio <= limit;
  if (!isFast) slow++;
  const verdict = isFast ? 'ok' : 'TOO SLOW';
  console.log(`${verdict}  ${name}: ${number.format(ratio)}x (at most ${limit}x), ${detail}`);
}

const filesWith = (ending: string) =>
  readdirSync(__dirname)
    .filter((file) => file.endsWith(ending))
    .map((file) => pathToFileURL(join(__dirname, file)).href);

async function main() {
  for (const file of filesWith('.bench.ts')) {
    const { benches }: { benches: Bench[] } = await import(file);
    for (const bench of benches) report(await measure(bench));
  }
  const browser = await chromium.launch({ executablePath: provideChromium() });
  for (const file of filesWith('.browser.ts')) {
    const module: { measure: (browser: Browser) => Promise<Result[]> } = await import(file);
    for (const result of await module.measure(browser)) report(result);
  }
  await browser.close();
  process.exit(slow > 0 ? 1 : 0);
}

void main();
