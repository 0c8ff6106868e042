/*
 * Times how long three open screens take to show an event that is caused on the demo itself, not
 * by a press on a page. The pages stay open through the rounds, and each round makes a quiet pass
 * and then one during a rush. Both passes use the same table, so a pass has to pay and free it
 * before the next can seat guests there. The medians of the two sides give one ratio for each kind
 * of event.
 */
import type { Browser, Page } from '@playwright/test';
import { orderAt, payInCash } from '#demo/seed/staff';
import { type Demo, startDemo } from '#demo/startDemo';
import { storeSession } from '../../e2e/fixtures';
import { buildWebApp, webRoot } from '../project.mjs';
import { fillHouse, startRush } from './fullHouse';
import { median, type Result } from './measure';

const ROUNDS = 5;
/** How much slower than this machine's processor the pages run. */
const SLOWDOWN = 4;
const LATENCY_MS = 300;
const LIMIT = 1.5;
/** One of those that stand first on the screen. */
const TABLE = '1';

type Screens = { kitchen: Page; orders: Page; tables: Page };
/**
 * The keys are also words of the results' names, as in "from a freed table to its sight".
 */
type Times = { 'a new ticket': number; 'a new order': number; 'a freed table': number };

/** What happens elsewhere shows as soon in a rush as in a quiet hour. */
export async function measure(browser: Browser): Promise<Result[]> {
  await buildWebApp();
  const demo = await startDemo({ webRoot, situation: 'thousand-products' });
  fillHouse(demo);
  const screens = {
    kitchen: await open(browser, demo, '/kds'),
    orders: await open(browser, demo, '/orders'),
    tables: await open(browser, demo, '/pos-tables'),
  };
  // Added after the pages have loaded, so the delay weighs on the updates and not on the opening.
  demo.switches.add({ path: '**', times: Number.POSITIVE_INFINITY, delayMs: LATENCY_MS });

  const rounds: { quiet: Times; rush: Times }[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    const quiet = await serveGuests(demo, screens);
    // Starts once the quiet pass is over and stops before the next round, or quiet times would
    // hold some of the rush.
    const stopRush = startRush(demo);
    rounds.push({ quiet, rush: await serveGuests(demo, screens) });
    stopRush();
  }
  await Promise.all(Object.values(screens).map((page) => page.close()));
  await demo.close();

  // Medians of 600 ms in the rush and 400 ms in quiet give 1.5, which just passes. The numbers in
  // the name are plain text: they have to follow the defaults of fillHouse and the interval of
  // startRush.
  return (['a new ticket', 'a new order', 'a freed table'] as const).map((what) => {
    const rush = median(rounds.map((round) => round.rush[what]));
    const quiet = median(rounds.map((round) => round.quiet[what]));
    return {
      name: `from ${what} to its sight with 300 open orders, at five events a second against none`,
      ratio: rush / quiet,
      limit: LIMIT,
      detail: `${Math.round(rush)} and ${Math.round(quiet)} ms`,
    };
  });
}

async function open(browser: Browser, demo: Demo, path: string) {
  const page = await browser.newPage({
    baseURL: demo.url,
    viewport: { width: 1280, height: 800 },
    reducedMotion: 'reduce',
  });
  const device = await page.context().newCDPSession(page);
  await device.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  await storeSession(page, demo, 'duena@boldo.test');
  await page.goto(path);
  // The wheel turns what lies under the pointer, so it has to rest over the content before
  // serveGuests scrolls.
  await page.mouse.move(900, 500);
  return page;
}

/** Guests sit down at a free table, order, and pay. */
async function serveGuests(demo: Demo, { kitchen, orders, tables }: Screens): Promise<Times> {
  // The screens come to rest, or into the rhythm of the rush.
  await tables.waitForTimeout(1000 + Math.random() * 500);
  // New tickets stand last.
  await kitchen.mouse.wheel(0, 100_000);
  const order = orderAt(demo, TABLE, [['Barros Luco', 1]]);
  const seatedAt = performance.now();
  // The third time is dropped, but its wait matters: the table must be seen as taken before the
  // payment, or its earlier free label could end the last timing at once.
  const [ticket, sale] = await Promise.all([
    timeTo(kitchen, `[aria-label="Orden #${order.orderNumber}"]`, seatedAt),
    timeTo(orders, `[aria-label^="#${order.orderNumber}, "]`, seatedAt),
    timeTo(tables, `[aria-label^="Mesa ${TABLE}, ocupada"][aria-label*=" 1 pedido"]`, seatedAt),
  ]);
  await tables.waitForTimeout(1000 + Math.random() * 500);
  payInCash(demo, order);
  const paidAt = performance.now();
  // The comma keeps out tables such as 101, and the space before the 0 keeps out counts such as
  // 10.
  const free = `[aria-label^="Mesa ${TABLE}, disponible"][aria-label*=" 0 pedidos"]`;
  return {
    'a new ticket': ticket,
    'a new order': sale,
    'a freed table': await timeTo(tables, free, paidAt),
  };
}

async function timeTo(page: Page, selector: string, start: number) {
  await page.locator(selector).first().waitFor();
  return performance.now() - start;
}
