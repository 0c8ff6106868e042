import type { Browser, Page } from '@playwright/test';
import { median, type Result } from './measure';
import { buildMeasuringPage } from './measuringPage';

const ROUNDS = 15;

/** A long catalogue may not slow down the cashier. */
export async function measure(browser: Browser): Promise<Result[]> {
  const open = await buildMeasuringPage('terminal');
  const compare = async (name: string, few: number, limit: number, time: typeof timeToDialog) => {
    const short = await open(browser, `products=${few}`);
    const long = await open(browser, 'products=1000');
    const times: { short: number; long: number }[] = [];
    for (let round = 0; round < ROUNDS; round++) {
      times.push({ short: await time(short), long: await time(long) });
    }
    await short.close();
    await long.close();
    const middle = (list: 'short' | 'long') => Math.round(median(times.map((one) => one[list])));
    return {
      name: `${name} with 1,000 products, against ${few}`,
      ratio: median(times.map((one) => one.long / one.short)),
      limit,
      detail: `${middle('long')} and ${middle('short')} ms`,
    };
  };
  return [
    await compare('from a tap to the dialog', 20, 1.2, timeToDialog),
    await compare('from a key of the search to its result', 50, 1.5, timeToResult),
  ];
}

async function timeToDialog(page: Page) {
  const time = await page.getByRole('button', { name: 'Queso 3', exact: true }).evaluate(tapUntil);
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  return time;
}

async function tapUntil(product: HTMLElement) {
  const start = performance.now();
  product.click();
  do await new Promise(requestAnimationFrame);
  while (!document.querySelector('[role=dialog]'));
  return performance.now() - start;
}

async function timeToResult(page: Page) {
  const search = page.getByLabel('Buscar');
  await search.fill('');
  await page.getByRole('button', { name: 'Queso 3', exact: true }).waitFor();
  return search.evaluate(async (field: HTMLElement) => {
    field.focus();
    const start = performance.now();
    document.execCommand('insertText', false, '4');
    do await new Promise(requestAnimationFrame);
    while (document.querySelector('[aria-label="Queso 3"]'));
    return performance.now() - start;
  });
}
