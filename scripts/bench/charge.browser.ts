import type { Browser } from '@playwright/test';
import { startDemo } from '#demo/startDemo';
import { chargeButton, openCharge, pickDish } from '../../e2e/cart';
import { closeMenu, press, storeSession } from '../../e2e/fixtures';
import { buildWebApp, webRoot } from '../project.mjs';
import { median, type Result } from './measure';

const ROUNDS = 5;
const LATENCY_MS = 300;
/** The order, its promotions, the payment and its completion: none can be asked for before the last. */
const FEWEST_ANSWERS = 4;

/** A guest watches from the press to the end of the sale. */
export async function measure(browser: Browser): Promise<Result[]> {
  await buildWebApp();
  const demo = await startDemo({ webRoot });
  const page = await browser.newPage({
    baseURL: demo.url,
    viewport: { width: 390, height: 844 },
    reducedMotion: 'reduce',
  });
  await storeSession(page, demo, 'caja@boldo.test');
  await page.goto('/pos');
  await closeMenu(page);
  demo.switches.add({ path: '**', times: Number.POSITIVE_INFINITY, delayMs: LATENCY_MS });

  const times: number[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    await pickDish(page);
    await openCharge(page);
    await press(page, 'Exacto');
    // The hand is there by then: what a test waits for before it presses is no part of the sale.
    await chargeButton(page).hover();
    const sale = await page.evaluateHandle(watchSale);
    await page.mouse.down();
    await page.mouse.up();
    times.push(await sale.evaluate(({ time }) => time));
  }
  await page.close();
  await demo.close();
  const time = median(times);
  return [
    {
      name: `a cash sale while each answer takes ${LATENCY_MS} ms, against the fewest answers`,
      ratio: time / (FEWEST_ANSWERS * LATENCY_MS),
      limit: 1.2,
      detail: `${Math.round(time)} ms`,
    },
  ];
}

/** From the press to the first frame without a sheet. Asked from outside, the page tells that twice a second. */
const watchSale = () => ({
  time: new Promise<PointerEvent>((press) => {
    addEventListener('pointerdown', press, { capture: true, once: true });
  }).then(async ({ timeStamp }) => {
    do await new Promise(requestAnimationFrame);
    while (document.querySelector('[role=dialog]:not([inert] *)'));
    return performance.now() - timeStamp;
  }),
});
