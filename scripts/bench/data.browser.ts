/*
 * Compares what a device loads from the demo service in a demanding situation with what it loads
 * in a plain one, in requests and in bytes. Each comparison starts its own demo, opens a page with
 * a simulated clock and counts traffic only around the work in question. Minutes thus pass as fast
 * as the page settles, and the ratios are returned with their limits.
 */
import type { Browser, Page } from '@playwright/test';
import type { Order } from '#demo/records/sales';
import { orderAt, payInCash } from '#demo/seed/staff';
import { type Demo, startDemo } from '#demo/startDemo';
import { storeSession } from '../../e2e/fixtures';
import { buildWebApp, webRoot } from '../project.mjs';
import { countTraffic, type Traffic } from './countTraffic';
import { DISHES, fillHouse } from './fullHouse';
import type { Result } from './measure';

const ORDERS_A_MINUTE = 14;
const MINUTES = 2;
const HOUSE = { tables: 75, openOrders: 60 };
/** The tables that are free at first. */
const ROOM = 6;

/** What waiters pay for on their own phones. */
export async function measure(browser: Browser): Promise<Result[]> {
  await buildWebApp();
  return [...(await compareMinutes(browser)), ...(await compareStarts(browser))];
}

/** Events tell of what colleagues do, so that nothing has to be read again for it. */
async function compareMinutes(browser: Browser) {
  const demo = await startDemo({ webRoot });
  fillHouse(demo, HOUSE);
  const device = await openDevice(browser, demo, '/pos-tables');
  // The first loading is over before the quiet minutes are counted.
  await device.pass(20);
  const quiet = await device.count(() => device.pass(60 * MINUTES));
  const sales: Order[] = [];
  let count = 0;
  // Every second order goes to a table, 1 to 6 in turn: count 1 takes table 1, count 11 table 6
  // and count 13 table 1 again. From the seventh order on, the oldest is paid each time, so table
  // 1 is free again long before its next turn.
  function sell() {
    const table = String(1 + (Math.floor(count / 2) % ROOM));
    sales.push(orderAt(demo, count % 2 ? table : null, DISHES));
    const [paid] = sales.length > ROOM ? sales.splice(0, 1) : [];
    if (paid) payInCash(demo, paid);
    count++;
  }
  // One order for each step of 60 / 14, or about 4.3 seconds, makes about 28 orders in the two
  // minutes.
  const busy = await device.count(() => device.pass(60 * MINUTES, 60 / ORDERS_A_MINUTE, sell));
  await device.close();
  await demo.close();
  return compare(
    `${MINUTES} minutes on "Mesas" with ${ORDERS_A_MINUTE} orders a minute, against quiet ones`,
    busy,
    quiet,
    { requests: 1.6, bytes: 8 },
  );
}

/** What the device has kept of the menu isn't read again, however much there is to choose. */
async function compareStarts(browser: Browser) {
  const starts: Traffic[] = [];
  for (const hasOptions of [true, false]) {
    const demo = await startDemo({ webRoot, situation: 'thousand-products' });
    if (!hasOptions) takeOptionsAway(demo);
    const device = await openDevice(browser, demo, '/pos');
    // The first start fills what the device keeps; only the second one, in the same page, is
    // counted.
    await device.pass(120);
    const startAgain = async () => {
      await device.open('/pos');
      await device.pass(60);
    };
    starts.push(await device.count(startAgain));
    await device.close();
    await demo.close();
  }
  // In the order of the loop: with options first, then without.
  const [kept, plain] = starts;
  if (!kept || !plain) return [];
  return compare(
    'a start with the kept options of 1,000 products, against a menu without any',
    kept,
    plain,
    { requests: 1.2, bytes: 1.2 },
  );
}

/**
 * Has to run before the device opens, or it would already have loaded the options.
 */
function takeOptionsAway({ state }: Demo) {
  state.modifierAssignments.clear();
  for (const product of state.products.values()) product.productType = 'SIMPLE';
}

function compare(what: string, much: Traffic, little: Traffic, limits: Traffic): Result[] {
  const kilobytes = ({ bytes }: Traffic) => Math.round(bytes / 1000);
  return [
    {
      name: `requests of ${what}`,
      ratio: much.requests / little.requests,
      limit: limits.requests,
      detail: `${much.requests} and ${little.requests}`,
    },
    {
      name: `data of ${what}`,
      ratio: much.bytes / little.bytes,
      limit: limits.bytes,
      detail: `${kilobytes(much)} and ${kilobytes(little)} kB`,
    },
  ];
}

/** A device whose time passes as soon as it has nothing more to do. */
async function openDevice(browser: Browser, demo: Demo, path: string) {
  const page = await browser.newPage({
    baseURL: demo.url,
    viewport: { width: 390, height: 844 },
    reducedMotion: 'reduce',
  });
  // Installed before the first page loads, so that the app's timers run on this clock from the
  // start.
  await page.clock.install();
  const { traffic, settle } = countTraffic(page);

  async function open(at: string) {
    await storeSession(page, demo, 'duena@boldo.test');
    await page.goto(at);
  }

  async function pass(seconds: number, step = 2, happen = () => {}) {
    for (let passed = 0; passed < seconds; passed += step) {
      happen();
      // What the last step or the new order has started is finished before time moves on, or
      // requests would seem to take seconds.
      await settle();
      await page.clock.runFor(step * 1000);
    }
    await settle();
  }

  // Set up before the page opens, as the time limit comes with the first answer of the connection.
  await keepLinkUp(page);
  await open(path);
  return {
    open,
    pass,
    // The counters run on for the life of the page, so the work's share is the difference: 50
    // requests before and 62 after make 12.
    async count(work: () => Promise<void>): Promise<Traffic> {
      const { requests, bytes } = traffic;
      await work();
      return { requests: traffic.requests - requests, bytes: traffic.bytes - bytes };
    },
    close: () => page.close(),
  };
}

/** The service gives its signs of life in its own time, which is slower. */
const keepLinkUp = (page: Page) =>
  page.route('**/socket.io/*', async (route) => {
    // The page's clock runs ahead of the service's, so the usual limit would pass between two
    // signs of life and the page would drop the link. An hour outlasts the simulated minutes;
    // answers without this field go through unchanged.
    const response = await route.fetch();
    const body = (await response.text()).replace(/"pingTimeout":\d+/, '"pingTimeout":3600000');
    await route.fulfill({ response, body });
  });
