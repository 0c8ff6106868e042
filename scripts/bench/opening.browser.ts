import type { Browser } from '@playwright/test';
import { type Demo, startDemo } from '#demo/startDemo';
import { storeSession } from '../../e2e/fixtures';
import { buildWebApp, webRoot } from '../project.mjs';
import { median, type Result } from './measure';

const ROUNDS = 5;
/** How much slower than this machine's processor the page runs. */
const SLOWDOWN = 4;

const TERMINAL = { path: '/pos', row: '[id^="sell-"]' };
const PRODUCTS = { path: '/catalog', row: '[aria-label="Platos de fondo"]' };
const OTHERS = [
  { path: '/pos-tables', row: '[aria-label^="Mesa 1,"]' },
  { path: '/inventory', row: '[aria-label^="Machas,"]' },
  PRODUCTS,
  { path: '/team', row: '[aria-label^="Camila Rojas,"]' },
];

const AFTER_YEARS = [
  ['to tap', TERMINAL],
  ['in "Productos"', PRODUCTS],
] as const;

/** People open the terminal most often, and it has the most to show: 1,000 products here. */
export async function measure(browser: Browser): Promise<Result[]> {
  await buildWebApp();
  const demo = await startDemo({ webRoot, situation: 'thousand-products' });
  const times = new Map([TERMINAL, ...OTHERS].map((screen) => [screen, [] as number[]]));
  for (let round = 0; round < ROUNDS; round++) {
    for (const [screen, all] of times) all.push(await timeToFirstRow(browser, demo, screen));
  }
  await demo.close();
  const [terminal = 0, ...others] = [...times.values()].map(median);
  const slowest = Math.max(...others);
  return [
    {
      name: 'from the frame to the first product on a new device, against the next slowest screen',
      ratio: terminal / slowest,
      limit: 1.3,
      detail: `${Math.round(terminal)} and ${Math.round(slowest)} ms`,
    },
    ...(await measureAfterYears(browser)),
  ];
}

/** With 3,000 products and all that a business gathers, against the sample restaurant. */
async function measureAfterYears(browser: Browser): Promise<Result[]> {
  const young = await startDemo({ webRoot });
  const old = await startDemo({ webRoot, situation: 'years' });
  const results: Result[] = [];
  for (const [name, screen] of AFTER_YEARS) {
    const times: { young: number; old: number }[] = [];
    for (let round = 0; round < ROUNDS; round++) {
      times.push({
        young: await timeToFirstRow(browser, young, screen),
        old: await timeToFirstRow(browser, old, screen),
      });
    }
    const middle = (side: 'young' | 'old') => Math.round(median(times.map((one) => one[side])));
    results.push({
      name: `from the frame to the first product ${name} of 3,000, against the sample restaurant`,
      ratio: median(times.map((one) => one.old / one.young)),
      limit: 1.5,
      detail: `${middle('old')} and ${middle('young')} ms`,
    });
  }
  await Promise.all([young.close(), old.close()]);
  return results;
}

/** From the app's frame to the first row in it. */
async function timeToFirstRow(
  browser: Browser,
  demo: Demo,
  { path, row }: { path: string; row: string },
) {
  const page = await browser.newPage({ baseURL: demo.url, viewport: { width: 390, height: 844 } });
  await storeSession(page, demo, 'duena@boldo.test');
  const device = await page.context().newCDPSession(page);
  await device.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  await page.goto(path, { waitUntil: 'commit' });
  const time = await page.evaluate(async (selector) => {
    while (!document.querySelector('[aria-label="Dock"]')) {
      await new Promise(requestAnimationFrame);
    }
    const start = performance.now();
    while (!document.querySelector(selector)) await new Promise(requestAnimationFrame);
    return performance.now() - start;
  }, row);
  await page.close();
  return time;
}
