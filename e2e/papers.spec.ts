import type { Page } from '@playwright/test';
import { productId } from '../demo/seed/catalog';
import type { Demo } from '../demo/startDemo';
import { expect, loseAnswer, openSheet, press, storeSession, storeTexts, test } from './fixtures';
import { placeOrder } from './sell';
import { connectPrinter, paperOf } from './shellPrinter';

const PRINTER = { deviceId: 'till', name: 'Térmica', cols: 48, hasAutoCutter: true };

async function openTerminal(page: Page, demo: Demo) {
  await storeSession(page, demo, 'duena@boldo.test');
  await page.goto('/pos');
  if ((page.viewportSize()?.width ?? 0) < 768) await press(page, 'Cerrar menú');
}

async function fillCart(page: Page) {
  await press(page, 'Cazuela de vacuno');
  await press(page, 'Agregar $8.900');
  await page
    .getByLabel('Dock')
    .getByRole('button', { name: /^Carrito/ })
    .click();
}

async function sell(page: Page) {
  await fillCart(page);
  await press(page, 'Continuar');
  await openSheet(page).getByRole('radio', { name: 'Para llevar' }).click();
  const charge = openSheet(page).getByRole('button', { name: /^Cobrar · / });
  await charge.click();
  await press(page, 'Exacto');
  await charge.click();
  await expect(openSheet(page)).toHaveCount(0);
}

/** Receipts end in a total, and kitchen tickets don't. */
const papers = async (page: Page) =>
  (await paperOf(page))
    .split('\x1dV')
    .slice(0, -1)
    .map((paper) => (/total/i.test(paper) ? 'receipt' : 'kitchen'));

test('each sale leaves its papers, once', async ({ page, context, demo }) => {
  await connectPrinter(page);
  await storeTexts(page, {
    'kova.thermalPrinters.v1': JSON.stringify({ printers: [PRINTER], receiptId: 'till' }),
  });
  await openTerminal(page, demo);
  const expected = ['receipt', 'kitchen'];
  await sell(page);
  await expect.poll(() => papers(page)).toEqual(expected);

  await fillCart(page);
  await press(page, 'Guardar');
  await press(page, 'Guardar');
  await expect(openSheet(page)).toHaveCount(0);
  expected.push('kitchen');
  await expect.poll(() => papers(page)).toEqual(expected);

  await context.setOffline(true);
  await sell(page);
  await expect(page.getByText(/^Venta offline cobrada — ticket impreso/)).toBeVisible();
  await context.setOffline(false);
  await expect.poll(() => demo.state.orders.size).toBe(3);
  expected.push('receipt');
  expect(await papers(page)).toEqual(expected);
});

test('a charged order gets its boleta, though the tax service refuses it first', async ({
  page,
  demo,
}) => {
  const rice = { productId: productId('Arroz graneado'), unitPrice: '2500.00', quantity: 1 };
  const { order } = await placeOrder(demo, { diningMode: 'DINE_IN', items: [rice] });
  demo.settings.rejectsTaxDocuments = true;
  await storeSession(page, demo, 'duena@boldo.test');
  await page.goto(`/pos?recoverOrderId=${order.id}`);
  const sheet = openSheet(page);
  await press(page, 'Exacto');
  await press(page, 'Cobrar · $2.500');
  await expect(sheet).toContainText('Orden cobrada por $2.500.');

  await loseAnswer(page, '**/dte/*/retry');
  await press(page, 'Emitir boleta');
  await expect(sheet).toContainText('Rechazada por el SII');
  demo.settings.rejectsTaxDocuments = false;
  await press(page, 'Reintentar emisión');
  await expect(sheet).toContainText('Aceptada por el SII');
  await expect(sheet).toContainText('Folio 1');
  expect(demo.state.taxDocuments.size).toBe(1);
  await press(page, 'Listo');
  await expect(openSheet(page)).toHaveCount(0);
});
