import type { Browser } from '@playwright/test';
import { type Demo, startDemo } from '#demo/startDemo';
import { storeSession } from '../../e2e/fixtures';
import { buildWebApp, webRoot } from '../project.mjs';
import { median, type Result } from './measure';

/** An opening lasts for seconds, and other work on the machine slows some of them down. */
const ROUNDS = 11;
/** How much slower than this machine's processor the page runs. */
const SLOWDOWN = 4;

type Screen = {
  path: string;
  row: string;
  /** What tells a row from other buttons there. */
  says?: string;
};

const TERMINAL: Screen = { path: '/pos', row: '[id^="sell-"]' };
const PRODUCTS: Screen = { path: '/catalog', row: '[role="button"]', says: '$' };
const OTHERS: Screen[] = [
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
  const [terminal = [], ...others] = await takeTurns(
    [TERMINAL, ...OTHERS].map((screen) => () => timeToFirstRow(browser, demo, screen)),
  );
  await demo.close();
  const slowest = others.reduce((a, b) => (median(a) > median(b) ? a : b));
  return [
    compare('on a new device, against the next slowest screen', terminal, slowest, 1.3),
    ...(await measureAfterYears(browser)),
  ];
}

/** With 3,000 products and all that a business gathers, against the sample restaurant. */
async function measureAfterYears(browser: Browser): Promise<Result[]> {
  const young = await startDemo({ webRoot });
  const old = await startDemo({ webRoot, situation: 'years' });
  const results: Result[] = [];
  for (const [name, screen] of AFTER_YEARS) {
    const [long = [], short = []] = await takeTurns(
      [old, young].map((demo) => () => timeToFirstRow(browser, demo, screen)),
    );
    results.push(compare(`${name} of 3,000, against the sample restaurant`, long, short, 1.5));
  }
  await Promise.all([young.close(), old.close()]);
  return results;
}

/** Each is the first as often as the last: a machine that gets busier favours neither. */
async function takeTurns(sides: readonly (() => Promise<number>)[]) {
  const times = sides.map((time) => ({ time, all: [] as number[] }));
  for (let round = 0; round < ROUNDS; round++) {
    for (const { time, all } of round % 2 ? [...times].reverse() : times) all.push(await time());
  }
  return times.map(({ all }) => all);
}

/** Round by round: what slows the machine down for longer than that hits both sides. */
function compare(
  name: string,
  side: readonly number[],
  baseline: readonly number[],
  limit: number,
): Result {
  const ratios = side.map((time, round) => time / (baseline[round] ?? Number.NaN));
  return {
    name: `from the frame to the first product ${name}`,
    ratio: median(ratios),
    limit,
    detail: `${Math.round(median(side))} and ${Math.round(median(baseline))} ms`,
  };
}

/** From the app's frame to the first row in it. */
async function timeToFirstRow(browser: Browser, demo: Demo, { path, row, says = '' }: Screen) {
  const page = await browser.newPage({ baseURL: demo.url, viewport: { width: 390, height: 844 } });
  await storeSession(page, demo, 'duena@boldo.test');
  const device = await page.context().newCDPSession(page);
  await device.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  await page.goto(path, { waitUntil: 'commit' });
  const time = await page.evaluate(
    // A function with a name of its own wouldn't arrive in the page.
    async ([selector, text]) => {
      while (!document.querySelector('[aria-label="Dock"]')) {
        await new Promise(requestAnimationFrame);
      }
      const start = performance.now();
      while (
        ![...document.querySelectorAll(selector)].some((row) => row.textContent?.includes(text))
      ) {
        await new Promise(requestAnimationFrame);
      }
      return performance.now() - start;
    },
    [row, says] as const,
  );
  await page.close();
  return time;
}
