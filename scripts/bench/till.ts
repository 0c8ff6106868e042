import type { Browser, CDPSession, Page } from '@playwright/test';
import type { Demo } from '#demo/startDemo';
import { openCharge, payInCash, pickDish } from '../../e2e/cart';
import { closeMenu, storeSession } from '../../e2e/fixtures';

/** A phone with the terminal open, and what tells how much its page has to do. */
export async function openTill(
  browser: Browser,
  demo: Demo,
  { hasMotion }: { hasMotion: boolean },
) {
  const page = await browser.newPage({
    baseURL: demo.url,
    viewport: { width: 390, height: 844 },
    reducedMotion: hasMotion ? 'no-preference' : 'reduce',
  });
  const device = await page.context().newCDPSession(page);
  // Of the processor alone: what else the machine does counts for nothing.
  await device.send('Performance.enable', { timeDomain: 'threadTicks' });
  await storeSession(page, demo, 'caja@boldo.test');
  await page.goto('/pos');
  await closeMenu(page);
  return { page, device };
}

export async function sell(page: Page) {
  await pickDish(page);
  await openCharge(page);
  await payInCash(page);
}

/** Since the page was opened. */
export async function workOf(device: CDPSession) {
  const { metrics } = await device.send('Performance.getMetrics');
  const read = (wanted: string) => metrics.find(({ name }) => name === wanted)?.value ?? Number.NaN;
  return { milliseconds: 1000 * read('TaskDuration'), styleChanges: read('RecalcStyleCount') };
}

/** They play their exit, as others do once their time is over. */
export const closeNotices = (page: Page) =>
  page.evaluate(() => {
    for (const button of document.querySelectorAll<HTMLElement>('[aria-label="Cerrar aviso"]')) {
      button.click();
    }
  });
