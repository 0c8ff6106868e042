/*
 * Checks sheets while they move: pulled at, tapped before they stand, closed under a finger, or
 * resized as a phone is turned. Most checks compare places on the screen, taken before and after.
 * Fingers are played with raw mouse and touch input, because an ordinary click would wait for the
 * sheet to come to rest.
 */
import type { Page } from '@playwright/test';
import { cartButton, chargeButton, openDetails, pickDish, startCharge } from './cart';
import {
  button,
  centerOf,
  expect,
  holdNextWrite,
  isPhone,
  openAs,
  openSheet,
  press,
  stopClock,
  test,
  wholePage,
} from './fixtures';

// The tests need sheets that take time to rise and close, so that they can be caught on the way.
test.use({ hasMotion: true });

/** A finger pulls a little at the sheet's handle, up and down, until it is let go. */
async function pullAtSheet(page: Page) {
  const box = await openSheet(page).boundingBox();
  if (!box) throw new Error('No sheet is open.');
  // The middle of the sheet, 12 pixels below its upper edge, where the handle is.
  const [x, y] = [box.x + box.width / 2, box.y + 12];
  await page.mouse.move(x, y);
  await page.mouse.down();
  let isHeld = true;
  // Not awaited here, so it goes on pulling beside the test, between 20 and 39 pixels below the
  // grip. The caller has to call the function it gets back, or the pulling never ends.
  const pulling = (async () => {
    for (let step = 0; isHeld; step++) await page.mouse.move(x, y + 20 + (step % 20));
  })();
  return async () => {
    isHeld = false;
    // The last move has to be over before the button is let go; otherwise it would come after the
    // release.
    await pulling;
    await page.mouse.up();
  };
}

/** Also while the finger is still there, and not only closing. */
const isGone = (page: Page) => expect(wholePage(page).getByRole('dialog')).toHaveCount(0);

test('a sheet that closes slides out of the hand that pulls at it', async ({ page, demo }) => {
  await startCharge(page, demo);
  await press(page, 'Exacto');
  await centerOf(chargeButton(page));
  // The payment is held so that the sheet is still open when it is gripped. Its answer then closes
  // the sheet under the finger.
  const letPay = await holdNextWrite(page, '**/pos-orders/*/payments');
  await chargeButton(page).click();
  const letGoOfCharge = await pullAtSheet(page);
  letPay();
  await isGone(page);
  await letGoOfCharge();

  await pickDish(page);
  await openDetails(page);
  await press(page, 'Guardar');
  await expect(openSheet(page)).toHaveAccessibleName('Guardar pedido');
  const letOrder = await holdNextWrite(page, '**/pos-orders');
  await press(page, 'Guardar');
  const letGoOfOrder = await pullAtSheet(page);
  letOrder();
  await isGone(page);
  await letGoOfOrder();
  // One order was paid and the other only saved, so the pulling neither lost an order nor sent one
  // twice.
  expect(demo.state.orders.size).toBe(2);
});

test('a finger on a sheet that still rises presses what lies there once it stands', async ({
  page,
  demo,
}) => {
  await page.clock.install();
  await startCharge(page, demo);
  const sheet = openSheet(page);
  // Taken while the sheet stands, so that later taps aim at where the row is going to be.
  const transfer = await centerOf(sheet.getByRole('radio', { name: 'Transferencia' }));

  /** Answers how far below its place the sheet is. */
  async function openAgain(risenFor: number) {
    await press(page, 'Volver a los detalles');
    const place = await centerOf(chargeButton(page));
    // Gives the closing sheet time to be gone before the clock stops. After that, only `runFor`
    // moves time, and the sheet can be met partway up.
    await page.clock.runFor(1000);
    await stopClock(page);
    await page.mouse.click(...place);
    await expect(wholePage(page).getByRole('dialog', { name: 'Cobrar' })).toHaveCount(1);
    await page.clock.runFor(risenFor);
    // At rest, the sheet's upper edge is at 10: an edge at 90 means that it is still 80 too low.
    // Without a sheet the answer is −10, which fails a check for more than 50.
    return ((await sheet.boundingBox())?.y ?? 0) - 10;
  }

  // Nothing lies there yet, and then another row.
  for (const risenFor of [50, 150]) {
    expect(await openAgain(risenFor)).toBeGreaterThan(50);
    await page.touchscreen.tap(...transfer);
    await page.clock.resume();
    await button(page, 'Cambiar el medio de pago, hoy Transferencia').click();
  }

  const low = await openAgain(100);
  // `touchscreen` can only tap; a pull needs single touch events from the browser itself.
  const browser = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    browser.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: y === undefined ? [] : [{ x: transfer[0], y }],
    });
  // The sheet's edge is at `low + 10`, so the finger lands 15 pixels below it and then pulls down
  // by 45.
  await touch('touchStart', low + 25);
  for (const pulled of [15, 30, 45]) await touch('touchMove', low + 25 + pulled);
  await touch('touchEnd');
  await page.clock.resume();
  // It is neither closed nor paid by that.
  await centerOf(sheet.getByRole('radio', { name: 'Efectivo', checked: true }));

  expect(await openAgain(100)).toBeGreaterThan(50);
  // On a tablet, that is beside the sheet.
  await page.touchscreen.tap(10, isPhone(page) ? 4 : 400);
  await page.clock.resume();
  await isGone(page);
});

test('the ways to pay stay where they are as the network goes', async ({ page, context, demo }) => {
  await startCharge(page, demo);
  // The second size is a phone on its side, where a new notice has the least room and would most
  // easily push the rows away.
  for (const size of [page.viewportSize(), { width: 844, height: 390 }]) {
    if (size) await page.setViewportSize(size);
    const transfer = openSheet(page).getByRole('radio', { name: 'Transferencia' });
    const place = await centerOf(transfer);
    await context.setOffline(true);
    await expect(openSheet(page)).toContainText('Sin conexión no se aplican promociones.');
    expect(await centerOf(transfer)).toEqual(place);
    await context.setOffline(false);
    await expect(openSheet(page)).not.toContainText('Sin conexión');
  }
});

test('going back closes what somebody pulls at, and it opens again as it was', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, '/pos');
  await pickDish(page);
  await cartButton(page).click();
  const place = await centerOf(button(page, 'Continuar'));
  const letGo = await pullAtSheet(page);
  await page.keyboard.press('Escape');
  await isGone(page);
  await letGo();
  await cartButton(page).click();
  // What the finger had pulled must not remain: the sheet opens at its full height again.
  expect(await centerOf(button(page, 'Continuar'))).toEqual(place);
});

test('a sheet that filled a turned phone is as high as before once that is turned back', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, '/pos-session');
  await press(page, 'Cerrar caja');
  const close = openSheet(page).getByRole('button', { name: 'Cerrar caja' });
  const place = await centerOf(close);
  const upright = page.viewportSize();
  await page.setViewportSize({ width: 844, height: 390 });
  // On its side, the phone leaves the sheet only the 10 pixels above it. Polled, since the sheet
  // takes a while to follow the new size.
  await expect.poll(async () => (await openSheet(page).boundingBox())?.y).toBe(10);
  if (upright) await page.setViewportSize(upright);
  await expect.poll(() => centerOf(close)).toEqual(place);
});
