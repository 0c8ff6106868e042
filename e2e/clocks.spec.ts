/*
 * Runs two screens in a browser whose clock the test moves, to show that they hold on to the right
 * figures and times. Dates are swapped out before the page loads, and every later reading is the
 * real time plus an offset that the tests change. One test sets the clock back while the office
 * adds cash; the other loads a kitchen screen years in the past from what the device has kept,
 * then gives it the network back.
 */
import type { Page } from '@playwright/test';
import { productId } from '#demo/seed/catalog';
import { SAMPLE_TILL } from '#demo/seed/tills';
import {
  expect,
  openAs,
  openScreen,
  openSheet,
  press,
  storeSession,
  test,
  textsOnDevice,
} from './fixtures';
import { callsOf, placeOrder } from './sell';

const HOUR = 3_600_000;

/** People and time syncs set the clock of a device, while the time since its start goes on. */
async function withClock(page: Page) {
  await page.addInitScript(() => {
    const RealDate = Date;
    const device = Object.assign(globalThis, { clock: { ahead: 0 } });
    const now = () => RealDate.now() + device.clock.ahead;
    // Only a bare new Date() and Date.now() are shifted. A date built from values, such as one
    // from the server, passes through unchanged, as do parse and UTC.
    const SetDate = new Proxy(RealDate, {
      construct: (target, values, caller) =>
        Reflect.construct(target, values.length > 0 ? values : [now()], caller),
      get: (target, name) => (name === 'now' ? now : Reflect.get(target, name)),
    });
    Object.assign(device, { Date: SetDate });
  });
  // The offset lives in the page, so each load starts again from the init scripts, and changes add
  // up within one load.
  return (milliseconds: number) =>
    page.evaluate((by) => {
      (globalThis as unknown as { clock: { ahead: number } }).clock.ahead += by;
    }, milliseconds);
}

test('a till whose clock is set goes on, and shows the cash of now', async ({ page, demo }) => {
  const setClock = await withClock(page);
  await openAs(page, demo, '/pos-session', 'caja@boldo.test');
  const shows = (sum: string) => expect(page.getByText(sum, { exact: true }).first()).toBeVisible();
  await shows('$50.000');
  let sum = 50_000;
  const office = await callsOf(demo, 'encargada@boldo.test');
  // The changes add up to 1 hour, 5 minutes and 200 ms behind, while the sum goes 51.000, 52.000,
  // 53.000. The money comes in through the office's calls, so the page has to learn of it from the
  // server.
  for (const change of [-200, -5 * 60_000, -HOUR]) {
    const money = { type: 'CASH_IN', amount: 1000, reason: 'Sencillo' };
    await office(`pos-sessions/${SAMPLE_TILL}/cash-movements`, money);
    sum += 1000;
    await setClock(change);
    await shows(`$${sum.toLocaleString('es-CL')}`);
  }
  await press(page, 'Salida');
  await expect(openSheet(page).getByLabel('Monto')).toBeVisible();
});

test('a kitchen screen that starts in 2015 without network shows when its tickets were ordered', async ({
  page,
  demo,
}) => {
  await withClock(page);
  const items = [{ productId: productId('Barros Luco'), unitPrice: '7900.00', quantity: 1 }];
  await placeOrder(demo, { diningMode: 'TAKEAWAY', items });
  await openAs(page, demo, '/kds', 'cocina@boldo.test');
  const ticket = page.getByRole('heading', { name: 'Orden #1' });
  await expect(ticket).toBeVisible();
  for (const [name, text] of [
    ['tickets', 'Barros Luco'],
    ['catalog', '["kds","screens"'],
  ]) {
    // Polled because the device is written to some time after the ticket shows. Going offline
    // earlier could leave the next load with nothing to read.
    const kept = async () => (await textsOnDevice(page))[`kova:rq-${name}`];
    await expect.poll(kept).toContain(text);
  }

  await storeSession(page, demo, 'cocina@boldo.test');
  demo.switches.setOffline(true);
  // This replaces the whole clock object, which works because now() looks it up at each call.
  // Eleven times 365 days is 4,015 days, without the leap days.
  await page.addInitScript((years) => {
    Object.assign(globalThis, { clock: { ahead: -years * 365 * 24 * 3_600_000 } });
  }, 11);
  await openScreen(page, '/kds');
  await expect(ticket).toBeVisible();
  await expect(page.getByText(/^Sin actualizar desde el \d+ \w+, \d\d:\d\d/)).toBeVisible();
  // With a clock that is years behind, an age would make no sense, so the ticket carries a date
  // until the network returns.
  await expect(page.getByLabel(/^\d+ \w+, \d\d:\d\d$/)).toBeVisible();
  demo.switches.setOffline(false);
  await expect(page.getByLabel(/^Hace \d:\d\d$/)).toBeVisible();
  await expect(page.getByText(/^Sin actualizar/)).toBeHidden();
});
