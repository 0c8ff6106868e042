/*
 * Measures how soon a signed-in person can begin to sell when the app starts against a service in
 * trouble, compared with one that answers. Each round starts the app once normally and once per
 * trouble, always on a new page with a stored session, and keeps the times as one row. The ratios
 * are taken within a row and only then reduced to a median, so a slow moment of the machine weighs
 * on both sides.
 */
import type { Browser, Page } from '@playwright/test';
import type { Fault } from '#demo/engine/switches';
import { type Demo, startDemo } from '#demo/startDemo';
import { storeSession } from '../../e2e/fixtures';
import { buildWebApp, webRoot } from '../project.mjs';
import { median, type Result } from './measure';

const ROUNDS = 5;
/** How much slower than this machine's processor the page runs. */
const SLOWDOWN = 4;

/**
 * Matches every path and never wears off, so the fault lasts through the whole start, retries
 * included.
 */
const ALWAYS = { path: '**', times: Number.POSITIVE_INFINITY };
const TROUBLES: readonly (readonly [service: string, fault: Fault])[] = [
  ['that never answers', { ...ALWAYS, lose: 'silence' }],
  ['that fails', { ...ALWAYS, answer: { status: 503 } }],
  ["that can't be reached", { ...ALWAYS, lose: 'request' }],
];

/** Whoever is signed in opens the app as fast without the service as with it. */
export async function measure(browser: Browser): Promise<Result[]> {
  await buildWebApp();
  const demo = await startDemo({ webRoot });
  const times: number[][] = [];
  for (let round = 0; round < ROUNDS; round++) {
    const answered = await timeToFirstScreen(browser, demo);
    const troubled: number[] = [];
    for (const [, fault] of TROUBLES) troubled.push(await timeToFirstScreen(browser, demo, fault));
    // Column 0 is the healthy start, and the trouble at index i stands in column i + 1. The
    // results below count on that order.
    times.push([answered, ...troubled]);
  }
  await demo.close();
  const middle = (column: number) => Math.round(median(times.map((round) => round[column] ?? 0)));
  // With 800 ms answered and 840 ms troubled, a round gives 1.05, which is within the limit of
  // 1.1.
  return TROUBLES.map(([service], index) => ({
    name: `start with a stored session and a service ${service}, against one that answers`,
    ratio: median(times.map(([answered = 0, ...troubled]) => (troubled[index] ?? 0) / answered)),
    limit: 1.1,
    detail: `${middle(index + 1)} and ${middle(0)} ms`,
  }));
}

/**
 * The order matters: session, fault and slowdown are all set before the page is opened, so that
 * they hold from its first moment.
 */
async function timeToFirstScreen(browser: Browser, demo: Demo, fault?: Fault) {
  demo.reset();
  const page = await browser.newPage({ baseURL: demo.url, viewport: { width: 390, height: 844 } });
  await storeSession(page, demo, 'duena@boldo.test');
  if (fault) demo.switches.add(fault);
  const device = await page.context().newCDPSession(page);
  await device.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  // Waits only until the navigation is committed, not for the load event, so that watching for the
  // dock begins early.
  await page.goto('/', { waitUntil: 'commit' });
  const time = await whenUsable(page);
  await page.close();
  return time;
}

/** Milliseconds from opening the page until the person can begin to sell. */
async function whenUsable(page: Page) {
  // The time is the value that ends the wait. performance.now() counts from the start of the
  // navigation, so no starting mark is needed.
  const time = await page.waitForFunction(
    () => document.querySelector('[aria-label="Dock"] [aria-label="Vender"]') && performance.now(),
  );
  return Number(await time.jsonValue());
}
