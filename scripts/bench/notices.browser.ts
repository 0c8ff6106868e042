import type { Browser, CDPSession } from '@playwright/test';
import { startDemo } from '#demo/startDemo';
import { openCharge, payInCash, pickDish } from '../../e2e/cart';
import { button, closeMenu, storeSession } from '../../e2e/fixtures';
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
    // The rings of notices move all the same, and alerts about tickets that nobody prints here don't.
    reducedMotion: 'reduce',
  });
  const device = await page.context().newCDPSession(page);
  // Of the processor alone: what else the machine does counts for nothing.
  await device.send('Performance.enable', { timeDomain: 'threadTicks' });
  await storeSession(page, demo, 'caja@boldo.test');
  await page.goto('/pos');
  await closeMenu(page);

  async function workAfterSale(look: () => void) {
    await pickDish(page);
    await openCharge(page);
    await payInCash(page);
    await button(page, 'Cerrar aviso').first().waitFor();
    const before = await workOf(device);
    await page.evaluate(look);
    await page.waitForTimeout(WATCHED_MS);
    return (await workOf(device)) - before;
  }
  await workAfterSale(closeNotices);

  const times: { left: number; closed: number }[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    const left = await workAfterSale(() => undefined);
    times.push({ left, closed: await workAfterSale(closeNotices) });
  }
  await page.close();
  await demo.close();
  const middle = (side: 'left' | 'closed') => Math.round(median(times.map((one) => one[side])));
  return [
    {
      name: "the processor's work after a sale with its notices, against one whose notices are closed at once",
      ratio: median(times.map(({ left, closed }) => left / closed)),
      limit: 1.8,
      detail: `${middle('left')} and ${middle('closed')} ms`,
    },
  ];
}

/** In milliseconds, since the page was opened. */
async function workOf(device: CDPSession) {
  const { metrics } = await device.send('Performance.getMetrics');
  return 1000 * (metrics.find(({ name }) => name === 'TaskDuration')?.value ?? Number.NaN);
}

/** They play their exit, as others do once their time is over. */
function closeNotices() {
  for (const button of document.querySelectorAll<HTMLElement>('[aria-label="Cerrar aviso"]')) {
    button.click();
  }
}
