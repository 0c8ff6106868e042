/*
 * Goes through the printer settings as an owner who connects, registers or replaces a printer, and
 * as somebody who may only look. Where a test prints, connectPrinter gives the page its printer
 * before the app opens, and stored texts tell it of one that it knew before. The results are
 * checked in two places: on the paper, through paperOf, and in demo.state, where a job has to end
 * as printed.
 */
import type { Page } from '@playwright/test';
import { addPrintJob } from '#demo/flows/printJobs';
import { BRANCHES, RESTAURANT } from '#demo/seed/businesses';
import { printerId } from '#demo/seed/printers';
import { cartButton, pickDish } from './cart';
import {
  button,
  expect,
  openAs,
  openScreen,
  openSheet,
  press,
  storeSession,
  storeTexts,
  tapTwice,
  test,
} from './fixtures';
import { connectPrinter, paperOf } from './shellPrinter';

/**
 * Signs nobody in: the tests call storeSession first.
 */
const openPrinters = async (page: Page) => {
  await openScreen(page, '/settings/printers');
};

test('an owner gets the first ticket out of a new printer, and registers one for the bar', async ({
  page,
  demo,
}) => {
  await connectPrinter(page, 'MTP-II');
  await storeSession(page, demo, 'duena@boldo.test');
  await openPrinters(page);
  await expect(page.getByText('Conecta una impresora')).toBeVisible();
  await press(page, 'Opciones avanzadas');
  await press(page, 'Conexiones Bluetooth y roles');
  await press(page, 'Buscar por Bluetooth');
  await press(page, 'Emparejar MTP-II');
  // Without "exact", longer texts that contain the word would match, too, and in small letters as
  // well.
  await expect(openSheet(page).getByText('Conectada', { exact: true })).toBeVisible();
  await press(page, 'Probar impresión');
  await expect.poll(() => paperOf(page)).toContain('PRUEBA DE IMPRESION');
  await openSheet(page).getByRole('button', { name: 'Cerrar' }).click();
  await expect(page.getByText('MTP-II · conectada')).toBeVisible();

  await press(page, 'Registrar impresora manualmente');
  await page.getByLabel('Nombre*').fill('Barra');
  await press(page, 'Barra');
  await press(page, 'Crear impresora');
  // The comma tells the entry of the printer, with its details, from a button that just says
  // "Barra".
  await page.getByRole('button', { name: /^Barra, / }).click();
  await press(page, 'Eliminar impresora');
  await press(page, 'Eliminar');
  // Waits until the printer is really off the list; otherwise the check after "Deshacer" could
  // find the entry that was never removed.
  await expect(page.getByRole('button', { name: /^Barra, / })).toHaveCount(0);
  await press(page, 'Deshacer');
  // Checks more than the name: it has to come back with its station, and active.
  await expect(
    page.getByRole('button', { name: /^Barra, Comandas de BARRA, activa/ }),
  ).toBeVisible();
});

test('step by step, this device takes over the kitchen tickets', async ({ page, demo }) => {
  // Waits in the branch before any device prints for the kitchen. It is the one that the button
  // counts as "(1)", and it comes out once automatic printing is on.
  const waiting = addPrintJob(demo, RESTAURANT, {
    printerId: printerId('Cocina'),
    orderId: null,
    type: 'COMANDA_COCINA',
    payloadJson: { lines: [{ name: 'Chacarero', quantity: 1 }] },
  });
  await connectPrinter(page, 'MTP-II');
  await storeSession(page, demo, 'duena@boldo.test');
  await openPrinters(page);
  await press(page, 'Configurar impresora de comandas');
  await press(page, 'Buscar impresora Bluetooth');
  await page.getByRole('radio', { name: 'MTP-II' }).click();
  await press(page, 'Conectar y continuar');
  await page.getByRole('radio', { name: 'Cocina · COCINA' }).click();
  await expect(page.getByRole('group', { name: 'Ancho del rollo' })).toBeVisible();
  await page.getByRole('switch', { name: 'Confirmo este cambio para la sucursal' }).click();
  await press(page, 'Continuar a la prueba');
  await press(page, 'Imprimir prueba');
  // Somebody impatient taps twice, and the second tap must not upset the step that follows.
  await tapTwice(page, button(page, 'Sí, salió correctamente'));
  // Needs no poll, because they have just said that the test page came out.
  expect(await paperOf(page)).toContain('PRUEBA DE IMPRESION');
  await page.getByRole('switch', { name: 'Imprimir automáticamente en este teléfono' }).click();
  await press(page, 'Revisar pendientes de la sucursal (1)');
  await expect(openSheet(page).getByText(/^Sin imprimir · /)).toBeVisible();
  await press(page, 'Listo');
  await press(page, 'Guardar y activar impresión automática');
  await expect.poll(() => paperOf(page)).toContain('Chacarero');
  // Paper alone isn't enough: if the server didn't hear of it, the job would stay open.
  await expect.poll(() => demo.state.printJobs.get(waiting.id)?.status).toBe('PRINTED');
  await expect(page.getByText('MTP-II · conectada')).toBeVisible();
});

test('a kitchen whose printer has died puts another one in its place, and cooks what comes out', async ({
  page,
  demo,
}) => {
  const kitchen = printerId('Cocina');
  const { settings } = demo.state.branches.get(BRANCHES.center) ?? {};
  Object.assign(settings ?? {}, { defaultKitchenPrinterId: kitchen });
  const waiting = addPrintJob(demo, RESTAURANT, {
    printerId: kitchen,
    orderId: null,
    type: 'COMANDA_COCINA',
    payloadJson: { lines: [{ name: 'Chacarero', quantity: 1 }] },
  });
  // This one printer serves receipts and kitchen tickets, so its end leaves the device without
  // either.
  const dead = { deviceId: 'dead', name: 'Vieja', cols: 48, hasAutoCutter: true };
  // The page offers MTP-II as well as the dead printer, whose id is the one in the stored texts.
  await connectPrinter(page, 'MTP-II', { deadId: dead.deviceId });
  await storeTexts(page, {
    'kova.thermalPrinters.v1': JSON.stringify({
      printers: [{ ...dead, printerId: kitchen, station: 'COCINA' }],
      receiptId: dead.deviceId,
      kitchenId: dead.deviceId,
    }),
  });
  await openAs(page, demo, '/settings/printers');
  await press(page, 'Revisar configuración');
  await press(page, 'Buscar impresora Bluetooth');
  await page.getByRole('radio', { name: 'MTP-II' }).click();
  await press(page, 'Conectar y continuar');
  await press(page, 'Registrar como una nueva impresora de comandas');
  await expect(page.getByText(/^Los de COCINA, en Cocina\./)).toBeVisible();
  await page.getByRole('radio', { name: 'Cocina · COCINA' }).click();
  // The station has a printer already. Choosing it isn't enough to go on; they have to say
  // "Reemplazar" first.
  await expect(button(page, 'Continuar a la prueba')).toBeDisabled();
  await press(page, 'Reemplazar');
  await press(page, 'Continuar a la prueba');
  await press(page, 'Imprimir prueba');
  await press(page, 'Sí, salió correctamente');
  await page.getByRole('switch', { name: 'Imprimir automáticamente en este teléfono' }).click();
  await press(page, 'Guardar y activar impresión automática');
  // The ticket was made for the registered kitchen printer before the change, and still comes out
  // of the new device.
  await expect.poll(() => paperOf(page)).toContain('Chacarero');
  await expect.poll(() => demo.state.printJobs.get(waiting.id)?.status).toBe('PRINTED');

  // A new order shows that the change outlasts the setup page: it is made at the till and printed
  // by the same device.
  await openAs(page, demo, '/pos');
  await pickDish(page, 'Charquicán', '$7.900');
  await cartButton(page).click();
  await press(page, 'Guardar');
  await openSheet(page).getByRole('radio', { name: 'Cuenta' }).click();
  await press(page, 'Guardar');
  await expect.poll(() => paperOf(page)).toMatch(/Charquic.n/);
  // The cook signs in on that device and takes the dish through both steps, after which its order
  // is ready.
  await openAs(page, demo, '/kds', 'cocina@boldo.test');
  await press(page, 'Empezar: 1 Charquicán');
  await press(page, 'Listo: 1 Charquicán');
  await expect
    .poll(() => [...demo.state.orders.values()].map(({ status }) => status))
    .toEqual(['READY']);
});

test('who may only look sees where tickets go, and changes nothing', async ({ page, demo }) => {
  await storeSession(page, demo, 'caja@boldo.test');
  await openPrinters(page);
  await expect(page.getByText(/^Un administrador debe configurar/)).toBeVisible();
  await press(page, 'Opciones avanzadas');
  // Comes before the check for missing buttons, which would also pass on a page that hasn't loaded
  // yet.
  await expect(page.getByLabel('Cocina, Comandas de COCINA, activa')).toBeVisible();
  // The entry for the kitchen is there as a label but not as a button, so it can't be opened, and
  // nothing offers to connect or register a printer.
  await expect(page.getByRole('button', { name: /Bluetooth|Registrar|^Cocina,/ })).toHaveCount(0);
});
