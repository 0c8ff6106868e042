import type { Browser } from '@playwright/test';
import { startDemo } from '#demo/startDemo';
import { button } from '../../e2e/fixtures';
import { buildWebApp, webRoot } from '../project.mjs';
import { median, type Result } from './measure';
import { closeNotices, openTill, sell, workOf } from './till';

const ROUNDS = 7;
/** Longer than the notices of a sale stay. */
const WATCHED_MS = 5000;

/** The next customer orders while the notices of the last sale are still there. */
export async function measure(browser: Browser): Promise<Result[]> {
  await buildWebApp();
  const demo = await startDemo({ webRoot });
  // The rings of notices move all the same, and alerts about tickets that nobody prints here don't.
  const { page, device } = await openTill(browser, demo, { hasMotion: false });

  async function workAfterSale(hasNotices: boolean) {
    await sell(page);
    await button(page, 'Cerrar aviso').first().waitFor();
    const before = await workOf(device);
    if (!hasNotices) await closeNotices(page);
    await page.waitForTimeout(WATCHED_MS);
    return (await workOf(device)).milliseconds - before.milliseconds;
  }
  await workAfterSale(false);

  const times: { left: number; closed: number }[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    const left = await workAfterSale(true);
    times.push({ left, closed: await workAfterSale(false) });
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
