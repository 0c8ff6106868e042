import type { Browser, CDPSession, Page } from '@playwright/test';
import { startDemo } from '#demo/startDemo';
import { openCharge, payInCash, pickDish } from '../../e2e/cart';
import { closeMenu, storeSession } from '../../e2e/fixtures';
import { buildWebApp, webRoot } from '../project.mjs';
import { median, type Result } from './measure';

const ROUNDS = 7;
/** Longer than the notices of a sale stay. */
const WATCHED_MS = 5000;

/** The next customer orders while the notices of the last sale are still there. */
export async function measure(browser: Browser): Promise<Result[]> {
  await buildWebApp();
  const demo = await startDemo({ webRoot });
  const page = await browser.newPage({
    baseURL: demo.url,
    viewport: { width: 390, height: 844 },
  });
  const device = await page.context().newCDPSession(page);
  // Of the processor alone: what else the machine does counts for nothing.
  await device.send('Performance.enable', { timeDomain: 'threadTicks' });
  await storeSession(page, demo, 'caja@boldo.test');
  await page.goto('/pos');
  await closeMenu(page);
  await workAfterSale(page, device);

  const times: { noticed: number; silent: number }[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    const noticed = await workAfterSale(page, device);
    const letNoticesStand = await page.evaluateHandle(closeNotices);
    const silent = await workAfterSale(page, device);
    await letNoticesStand.evaluate((stop) => stop());
    times.push({ noticed, silent });
  }
  await page.close();
  await demo.close();
  const middle = (side: 'noticed' | 'silent') => Math.round(median(times.map((one) => one[side])));
  return [
    {
      name: "the processor's work after a sale with its notices, against one whose notices are closed at once",
      ratio: median(times.map(({ noticed, silent }) => noticed / silent)),
      limit: 1.8,
      detail: `${middle('noticed')} and ${middle('silent')} ms`,
    },
  ];
}

/** In milliseconds, from the end of a sale on. */
async function workAfterSale(page: Page, device: CDPSession) {
  await pickDish(page);
  await openCharge(page);
  await payInCash(page);
  const before = await workOf(device);
  await page.waitForTimeout(WATCHED_MS);
  return (await workOf(device)) - before;
}

async function workOf(device: CDPSession) {
  const { metrics } = await device.send('Performance.getMetrics');
  return 1000 * (metrics.find(({ name }) => name === 'TaskDuration')?.value ?? Number.NaN);
}

/** Each as soon as it is drawn. Answers how to end that. */
const closeNotices = () => {
  const observer = new MutationObserver(() => {
    for (const button of document.querySelectorAll<HTMLElement>('[aria-label="Cerrar aviso"]')) {
      button.click();
    }
  });
  observer.observe(document.body, { childList: true, subtree: true });
  return () => observer.disconnect();
};
