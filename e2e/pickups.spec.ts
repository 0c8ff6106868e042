/*
 * Takes pickup orders from the till to the hand-over, and reads their QR codes off the screen as a
 * customer's phone would. createPickup leaves the sheet with the code open; savePickup builds on
 * it, turns a picture of the code into text and closes the sheet. That text then goes to the
 * scanner, while payment and kitchen work also come in through calls to the demo. The assertions
 * read demo.state directly, where orders stand in the order of their creation.
 */
import type { Page } from '@playwright/test';
import { stationId } from '#demo/seed/stations';
import { openDetails, pickDish } from './cart';
import { expect, openAs, openSheet, press, stopClock, test } from './fixtures';
import { readQrCodes } from './readQrCodes';
import { scan } from './scanner';
import { callsOf, pay } from './sell';

/**
 * Answers a locator and not a picture, so a caller can take new screenshots of the code for as
 * long as the sheet stays open.
 */
async function createPickup(page: Page) {
  await pickDish(page);
  await openDetails(page);
  await press(page, 'Guardar');
  await openSheet(page).getByRole('radio', { name: 'Encargo' }).click();
  await press(page, 'Crear encargo');
  return openSheet(page).getByRole('img', { name: /^Código QR del encargo #/ });
}

/** Answers the code that the customer takes along. */
async function savePickup(page: Page): Promise<string> {
  const code = await createPickup(page);
  // The picture comes before "Listo", because the code goes away with the sheet.
  const { texts } = await readQrCodes(await code.screenshot());
  await press(page, 'Listo');
  await expect(openSheet(page)).toHaveCount(0);
  return texts[0] ?? '';
}

test('a pickup is ordered, shown, scanned, paid and handed over', async ({ page, demo }) => {
  await openAs(page, demo, '/pos');
  const unpaid = await savePickup(page);
  await scan(page, unpaid);
  await openSheet(page).getByRole('radio', { name: 'Débito' }).click();
  await press(page, 'Cobrar · $8.900');
  await expect(openSheet(page).getByText('Orden cobrada por $8.900.')).toBeVisible();
  await press(page, 'Listo');

  // Its customer is early.
  const [first] = demo.state.orders.values();
  const question = page.getByRole('alertdialog', { name: '¿Está todo listo?' });
  await expect(question).toContainText('En cocina falta terminar 1× Cazuela de vacuno.');
  await question.getByRole('button', { name: 'Volver' }).click();
  await expect(page.getByText('Orden #1 ya está pagada ✓')).toBeVisible();
  // "Volver" must leave the order paid but not handed over.
  expect(first?.status).toBe('AWAITING_PICKUP');
  const cook = await callsOf(demo, 'cocina@boldo.test');
  // The order has a single dish, so one item set to READY is enough for the next scan to hand it
  // over without the question.
  const line = `kds-screens/${stationId('Cocina')}/items/${first?.items[0]?.id}/status`;
  await cook(line, { status: 'READY' }, 'PATCH');
  await scan(page, unpaid);
  await expect(page.getByText('Orden #1 entregada ✓')).toBeVisible();

  // Whoever pays in the morning comes for it at noon.
  await savePickup(page);
  // Skips the first order: the map keeps the order of insertion, so the second entry is the one
  // just saved, which the page calls #2.
  const [, order] = demo.state.orders.values();
  await pay(await callsOf(demo, 'caja@boldo.test'), order?.id ?? '', 8900, 'Efectivo');
  expect(order?.status).toBe('AWAITING_PICKUP');
  await openAs(page, demo, '/orders');
  await press(page, 'Escanear retiro');
  await page.getByLabel('Código o número del pedido').fill('2');
  await press(page, 'Buscar');
  await expect(page.getByText(/^¿Es la orden #2\?$/)).toBeVisible();
  await press(page, 'Es esta');
  await question.getByRole('button', { name: 'Está todo listo' }).click();
  await expect(page.getByText('Orden #2 entregada ✓')).toBeVisible();
  const statuses = [...demo.state.orders.values()].map(({ status }) => status);
  expect(statuses).toEqual(['COMPLETED', 'COMPLETED']);
});

test('on a small phone, held either way, customers read the code while a notice is up', async ({
  page,
  demo,
}) => {
  // Comes before the app loads, so that the app's timers run on the clock that is stopped later.
  await page.clock.install();
  await openAs(page, demo, '/pos');
  const code = await createPickup(page);
  for (const [width, height] of [
    [360, 640],
    [844, 390],
  ] as const) {
    await page.setViewportSize({ width, height });
    await press(page, 'Imprimir comprobante');
    const notice = page.getByRole('alert', { name: /^Comprobante/ });
    await expect(notice).toBeVisible();
    // It leaves by itself, and a busy machine takes longer than that for a picture.
    await stopClock(page);
    // Each try moves the page on by 50 ms and takes a picture. The notice is checked after the
    // picture: if it is still there, it was there in the picture, too. A notice that has gone
    // gives false, which never equals 1.
    await expect
      .poll(async () => {
        await page.clock.runFor(50);
        const seen = await code.screenshot();
        return (await notice.isVisible()) && (await readQrCodes(seen)).texts.length;
      })
      .toBe(1);
    // Lets the notice run out, so that the next screen size starts without it.
    await page.clock.resume();
    await expect(notice).toHaveCount(0);
  }
});
