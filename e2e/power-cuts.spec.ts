/*
 * Ends a browser's processes or takes away its storage in the middle of a sale, and checks that
 * sales, cart and unprinted tickets outlast it. startDevice starts a browser on the same profile
 * folder at each call, so a later device finds what the one before brought to the disk; the tests
 * close a device or cut its power before they start the next. What reached the server is read with
 * booked, and what the device keeps with textsOnDevice.
 */
import { randomBytes } from 'node:crypto';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { BrowserContext } from '@playwright/test';
import { BRANCHES } from '#demo/seed/businesses';
import { productId } from '#demo/seed/catalog';
import { SAMPLE_PASSWORD } from '#demo/seed/people';
import type { Demo } from '#demo/startDemo';
import { startBrowser } from './browserProfile';
import { cartButton, chargeButton, openCharge, payInCash, pickDish, saleSheetsOf } from './cart';
import {
  button,
  expect,
  fillIn,
  openAs,
  openScreen,
  press,
  storeSession,
  test as story,
  textsOnDevice,
  untilAnswered,
} from './fixtures';
import { connectPrinter } from './shellPrinter';

/**
 * The key under which the device keeps the cart; here it is both written as old text and read
 * back.
 */
const CART = 'kova-active-order';

type Device = Awaited<ReturnType<typeof deviceWith>>;

const test = story.extend<{ startDevice: () => Promise<Device> }>({
  /** The same one each time, with what it has kept. */
  startDevice: async ({ baseURL }, use, { project }) => {
    const folder = await mkdtemp(join(tmpdir(), 'power-'));
    let device: Device | undefined;
    await use(async () => {
      // The project's options go along, so that this browser has the same screen and touch as the
      // pages that the runner opens itself.
      device = await deviceWith(await startBrowser(folder, { ...project.use, baseURL }));
      return device;
    });
    // Closes the last device only, as the tests have ended the others. The folder goes after it,
    // because a running browser still writes there, and the retries give the system time to let go
    // of the files.
    await device?.context.close();
    await rm(folder, { recursive: true, force: true, maxRetries: 3 });
  },
});

async function deviceWith(context: BrowserContext) {
  // A browser may start with a page already open; another is made only if there is none.
  const [page = await context.newPage()] = context.pages();
  const browser = await context.browser()?.newBrowserCDPSession();

  /** All processes end at once, with whatever they have not brought to the disk. */
  async function cutPower() {
    // Without a browser session the list is empty, and the next line fails instead of letting a
    // cut pass that ended nothing.
    const { processInfo = [] } = (await browser?.send('SystemInfo.getProcessInfo')) ?? {};
    expect(processInfo.length).toBeGreaterThan(1);
    // Listens before the first process ends, or the event could pass before anybody waits for it.
    const isGone = context.waitForEvent('close');
    for (const { id } of processInfo) {
      try {
        process.kill(id, 'SIGKILL');
      } catch {
        // It has ended with the one before.
      }
    }
    await isGone;
  }

  return { context, page, cutPower };
}

/**
 * One list of amounts for each order, oldest first: a sale of 8900 paid at once gives [[8900]],
 * and an unpaid order would add an empty list. Comparing the whole result shows lost sales as well
 * as doubled ones.
 */
const booked = ({ state }: Demo) =>
  [...state.orders.values()].map(({ payments }) => payments.map(({ amount }) => Number(amount)));

const STEW = {
  localId: 'stew',
  productId: productId('Cazuela de vacuno'),
  variantId: null,
  name: 'Cazuela de vacuno',
  quantity: 1,
  unitPrice: '8900.00',
  options: [],
  notes: null,
  modifierFreeQuota: {},
};

/** As a browser leaves it that has refused the database until now. */
async function storeOldTexts({ page, context }: Device, texts: Record<string, object>) {
  // A picture has the same origin as the app, so its page reaches the same localStorage without
  // the app running and touching the texts.
  await page.goto('/icon.svg');
  const entries = Object.entries(texts).map(([key, value]) => [key, JSON.stringify(value)]);
  await page.evaluate((old) => Object.assign(localStorage, old), Object.fromEntries(entries));
  // This alone brings it to the disk at once.
  await context.close();
}

test('a till that loses its power after its browser has taken a database has its sales, its cart and its kitchen tickets', async ({
  demo,
  startDevice,
}) => {
  await storeOldTexts(await startDevice(), {
    'kova.thermalPrinters.v1': {
      printers: [{ deviceId: 'dead', name: 'Térmica', cols: 48 }],
      kitchenId: 'dead',
    },
    [CART]: { state: { items: [STEW] }, version: 0 },
  });

  const updated = await startDevice();
  // The dead printer has the id that the stored texts name for the kitchen, so the ticket of this
  // sale stays behind as "Sin imprimir · 1".
  await connectPrinter(updated.page, 'MTP-II', { deadId: 'dead' });
  // Starts to wait before the page opens, since what it waits for may come while the page loads.
  // Together with the payment methods it has to be there before the device goes offline.
  const saleSheets = saleSheetsOf(updated.page);
  await openAs(updated.page, demo, '/pos');
  await saleSheets;
  await untilAnswered(demo, `locations/${BRANCHES.center}/payment-methods`);
  await updated.context.setOffline(true);
  await openCharge(updated.page);
  await payInCash(updated.page);
  await expect(button(updated.page, /Sin imprimir · 1/)).toBeVisible();
  await pickDish(updated.page, 'Charquicán', '$7.900');
  // The cart may reach the disk some time after the tap. The cut waits for that, or a missing cart
  // would prove nothing.
  const cartOnDevice = async () => (await textsOnDevice(updated.page))[CART];
  await expect.poll(cartOnDevice).toContain('Charquicán');
  await updated.cutPower();
  expect(booked(demo)).toEqual([]);

  // Being offline belonged to the browser that was cut off. This one is online, so the stored sale
  // goes out without anybody pressing anything, and the cart still holds the Charquicán.
  const { page, cutPower } = await startDevice();
  await openAs(page, demo, '/pos');
  await expect.poll(() => booked(demo)).toEqual([[8900]]);
  await expect(button(page, /Sin imprimir · 1/)).toBeVisible();
  await expect(cartButton(page)).toHaveAccessibleName('Carrito (1)');
  await openCharge(page);
  await payInCash(page);
  // Nothing waits between payment and cut here: once payInCash is through, the sale of 7900 has to
  // last, and be booked once.
  await cutPower();

  const after = await startDevice();
  await openAs(after.page, demo, '/pos');
  await expect(button(after.page, /Sin imprimir/)).toBeVisible();
  await expect(cartButton(after.page)).toHaveAccessibleName('Carrito');
  expect(booked(demo)).toEqual([[8900], [7900]]);
});

test('a till without room gives up what it can read again, and keeps its sale', async ({
  demo,
  baseURL: origin = '',
  startDevice,
}) => {
  const leftBranch = 'kova:rq-left-branch';
  const before = await startDevice();
  await storeSession(before.page, demo, 'duena@boldo.test');
  // 500,000 bytes make 666,668 characters of base64, more than the quota of 500,000 set below.
  // They are random, so that compression can't make them small.
  await textsOnDevice(before.page, { [leftBranch]: randomBytes(500_000).toString('base64') });
  await before.context.close();

  const { page, context } = await startDevice();
  const browser = await context.newCDPSession(page);
  // Comes before the app opens, so that it starts with its storage already over the limit.
  await browser.send('Storage.overrideQuotaForOrigin', { origin, quotaSize: 500_000 });
  const saleSheets = saleSheetsOf(page);
  await openScreen(page, '/pos');
  await saleSheets;
  await untilAnswered(demo, `locations/${BRANCHES.center}/payment-methods`);
  await expect(button(page, 'Cazuela de vacuno, $8.900')).toBeVisible();
  await context.setOffline(true);
  await pickDish(page);
  await openCharge(page);
  await payInCash(page);
  // The sale needs room while the device is offline, and what was read for another branch has made
  // way for it.
  expect(Object.keys(await textsOnDevice(page))).not.toContain(leftBranch);
  await context.setOffline(false);
  await expect.poll(() => booked(demo)).toEqual([[8900]]);
});

test('a till whose disk was full at the start goes on with its cart once there is room', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, '/pos', 'caja@boldo.test');
  await pickDish(page);
  await expect.poll(async () => (await textsOnDevice(page))[CART]).toContain(STEW.name);

  // Runs at each later page load, before the app's own code, so the database is refused from the
  // first attempt. The cart above was stored while it still worked.
  await page.addInitScript(() => {
    // Bound, because the browser's own open fails when it is called without its object.
    const open = indexedDB.open.bind(indexedDB);
    indexedDB.open = (...asked) => {
      // Looked up at each call, so the test can make room in the open page, without a reload.
      if ('hasRoom' in window) return open(...asked);
      const error = new DOMException('Encountered full disk', 'QuotaExceededError');
      const request = { error } as IDBOpenDBRequest;
      // Fires later, as a real request does: the caller can set onerror only after open has
      // answered.
      setTimeout(() => request.onerror?.(new Event('error')));
      return request;
    };
  });
  await page.goto('/pos');
  // The session can't be read from the database either, so they sign in by hand and fill a new
  // cart.
  await fillIn(page, { 'Correo electrónico': 'caja@boldo.test', Contraseña: SAMPLE_PASSWORD });
  await press(page, 'Iniciar sesión');
  await page.getByRole('button', { name: /Boldo Centro/ }).click();
  await pickDish(page, 'Arroz graneado', '$2.500');
  await openCharge(page);
  await press(page, 'Exacto');
  await chargeButton(page).click();
  await expect(page.getByText(/^Este equipo no tiene espacio para guardar la venta/)).toBeVisible();

  await page.evaluate(() => Object.assign(window, { hasRoom: true }));
  await chargeButton(page).click();
  await expect(page.getByText('Volvió lo que quedó a medias')).toBeVisible();
  await openCharge(page);
  await payInCash(page);
  // The refused sale of 2500 goes through first. Then the old cart with the stew comes back and is
  // charged as a sale of its own.
  expect(booked(demo)).toEqual([[2500], [8900]]);
});
