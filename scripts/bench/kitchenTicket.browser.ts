/*
 * Times the way of a kitchen ticket from the last press of a sale on one device until another
 * device, with a printer, has taken it up. Both are pages of the same demo, and the end is read
 * from the demo's print jobs, not from a screen. For each way to sell, a round prepares the sale
 * first and then hands its final press to timeToClaim, so that the preparation isn't counted.
 */
import type { Browser, Page } from '@playwright/test';
import { printerId } from '#demo/seed/printers';
import { type Demo, startDemo } from '#demo/startDemo';
import { cartButton, chargeButton, openCharge, pickDish } from '../../e2e/cart';
import { closeMenu, openSheet, press, storeSession, storeTexts } from '../../e2e/fixtures';
import { connectPrinter } from '../../e2e/shellPrinter';
import { buildWebApp, webRoot } from '../project.mjs';
import { median, type Result } from './measure';

const ROUNDS = 5;
const LATENCY_MS = 50;
/** So long a cook may wait for a ticket that comes from another device. */
const PATIENCE_MS = 2000;

const PRINTER = { deviceId: 'till', name: 'Térmica', cols: 48, hasAutoCutter: true };

/** A waiter's phone has no printer: its tickets come out of the device at the counter. */
export async function measure(browser: Browser): Promise<Result[]> {
  await buildWebApp();
  const demo = await startDemo({ webRoot });
  const station = await openDevice(browser, demo);
  await connectPrinter(station);
  // Stored before the page goes to the app, so that the app finds printer and station mode when it
  // starts.
  await storeTexts(station, {
    'kova.thermalPrinters.v1': JSON.stringify({
      printers: [{ ...PRINTER, printerId: printerId('Cocina') }],
    }),
    'kova.stationMode.v1': JSON.stringify({ enabled: true }),
  });
  await station.goto('/orders');
  const phone = await openDevice(browser, demo);
  await phone.goto('/pos');
  await closeMenu(phone);
  // Holds for both devices, so a ticket's way includes the delay of each request that it has to
  // wait for.
  demo.switches.add({ path: '**', times: Number.POSITIVE_INFINITY, delayMs: LATENCY_MS });

  const results: Result[] = [];
  for (const [name, sell] of Object.entries(WAYS)) {
    const times: number[] = [];
    for (let round = 0; round < ROUNDS; round++) {
      await pickDish(phone);
      // The sale is prepared before timeToClaim is called, as its arguments are awaited first.
      // What it gets is the press still to be made.
      times.push(await timeToClaim(demo, await sell(phone)));
    }
    const time = median(times);
    // A median of 1,500 ms gives 0.75. Anything above 2,000 ms exceeds the limit.
    results.push({
      name: `from "${name}" on a phone to its kitchen ticket at the counter, against two seconds`,
      ratio: time / PATIENCE_MS,
      limit: 1,
      detail: `${Math.round(time)} ms`,
    });
  }
  await Promise.all([station.close(), phone.close()]);
  await demo.close();
  return results;
}

/** Each goes as far as the press that ends the sale, and answers it. */
const WAYS: Record<string, (phone: Page) => Promise<() => Promise<void>>> = {
  // "Guardar" is pressed twice: the first press leads to the sheet with the choice of "Cuenta",
  // the second ends the sale and is left to the clock.
  async Guardar(phone) {
    await cartButton(phone).click();
    await press(phone, 'Guardar');
    await openSheet(phone).getByRole('radio', { name: 'Cuenta' }).click();
    return () => press(phone, 'Guardar');
  },
  async Cobrar(phone) {
    await openCharge(phone);
    await press(phone, 'Exacto');
    return () => chargeButton(phone).click();
  },
};

async function openDevice(browser: Browser, demo: Demo) {
  // Contexts share no storage, so the phone doesn't get the station's printer or its session.
  const context = await browser.newContext({
    baseURL: demo.url,
    viewport: { width: 390, height: 844 },
    reducedMotion: 'reduce',
  });
  const page = await context.newPage();
  await storeSession(page, demo, 'caja@boldo.test');
  return page;
}

async function timeToClaim(demo: Demo, finish: () => Promise<void>) {
  const tickets = () =>
    [...demo.state.printJobs.values()].filter(({ type }) => type === 'COMANDA_COCINA');
  // The station takes one after the other.
  while (tickets().some(({ status }) => status === 'PENDING' || status === 'SENT')) await pause();
  // Tickets of earlier sales have left PENDING too. Without their ids, the loop below would end on
  // one of them at once.
  const before = new Set(tickets().map(({ id }) => id));
  const start = performance.now();
  await finish();
  // A new ticket counts as soon as it is no longer PENDING, so the time of printing itself is left
  // out.
  while (!tickets().some(({ id, status }) => !before.has(id) && status !== 'PENDING'))
    await pause();
  return performance.now() - start;
}

/**
 * Gives the event loop room between two looks at the jobs, and makes a time up to about 10 ms too
 * long.
 */
const pause = () => new Promise((later) => setTimeout(later, 10));
