/*
 * Follows the cash of a shift to its end, once with the expected amount in view and once with a
 * blind count. Sales are made straight in the demo, and the function that sell returns takes the
 * payment, so a sale stays unpaid until it is called. The first test uses two devices: the
 * cashier's till, which can't be closed with money missing, and the manager's, which closes it.
 * Each amount follows from the float of 50.000, the sales of 7.000 and 3.500, and the 12.000 taken
 * out.
 */
import type { Page } from '@playwright/test';
import { BRANCHES } from '#demo/seed/businesses';
import { SAMPLE_TILL } from '#demo/seed/tills';
import type { Demo } from '#demo/startDemo';
import { expect, openAs, openSheet, press, storeSession, test, wholePage } from './fixtures';
import { scan } from './scanner';
import { sell } from './sell';

const counted = (page: Page) => openSheet(page).getByLabel('Efectivo contado');

async function openTill(page: Page, demo: Demo) {
  await openAs(page, demo, '/pos-session', 'caja@boldo.test');
  await expect(page.getByText('Caja actual')).toBeVisible();
}

async function typePin(page: Page, pin: string) {
  for (const key of pin) await press(page, key);
  await press(page, 'Autorizar');
}

test('a shift ends with money missing, and the manager closes the till', async ({
  page: till,
  openDevice,
  demo,
}) => {
  await (await sell(demo, 2))();
  // Kept unpaid for now. It has to stop the till from closing, and is charged later.
  const chargeLastOrder = await sell(demo, 1);
  await openTill(till, demo);
  // The float of 50.000 and the paid sale of 7.000; the open sale of 3.500 isn't in the drawer.
  await expect(till.getByText('$57.000', { exact: true })).toBeVisible();

  await press(till, 'Salida');
  await till.getByLabel('Monto').fill('12000');
  await till.getByLabel('Motivo').fill('Verduras de la feria');
  await press(till, 'Registrar movimiento');
  await press(till, 'Autoriza Daniela Cárcamo');
  // Somebody goes on with the next customer's goods.
  await scan(till, '7801234500024');
  await expect(till.getByText('No se leyó el código')).toBeVisible();
  await expect(till.getByRole('img', { name: '0 dígitos escritos' })).toBeVisible();
  await typePin(till, '1111');
  await expect(till.getByText('PIN inválido o sin autorización')).toBeVisible();
  // A refused PIN stays on the display, so its four digits are taken back one by one.
  for (const _ of '1111') await press(till, 'Borrar');
  demo.switches.add({ method: 'POST', path: 'pos-sessions/*/cash-movements', lose: 'answer' });
  await typePin(till, '8642');
  await expect(till.getByText('Movimiento registrado')).toBeVisible();
  const approvals = demo.switches.received.filter(({ path }) => path === 'pos/approve-action');
  // One wrong PIN and one right one. The lost answer of the movement must not ask for another
  // approval.
  expect(approvals.map(({ status }) => status)).toEqual([401, 200]);
  await expect(till.getByText('$45.000', { exact: true })).toBeVisible();
  // The request whose answer was lost may be repeated, but the money leaves the drawer once:
  // 57.000 - 12.000 = 45.000.
  expect(demo.state.cashMovements.size).toBe(1);

  await press(till, 'Cerrar caja');
  await expect(openSheet(till)).toContainText('1 venta(s) sin cobrar en el turno');
  await expect(openSheet(till).getByRole('button', { name: 'Cerrar caja' })).toBeDisabled();
  await openSheet(till).getByRole('button', { name: 'Cerrar', exact: true }).click();
  await chargeLastOrder();
  await press(till, 'Cerrar caja');
  // 45.000 and the 3.500 just paid. The field starts with the expected amount, and all that was
  // collected is 7.000 + 3.500 = 10.500.
  await expect(counted(till)).toHaveValue('48.500');
  await expect(wholePage(till).getByText(/Cobrado \$10\.500$/)).toBeVisible();
  // Nobody has counted it yet, so nothing is missing.
  await counted(till).fill('40000+6500');
  await expect(openSheet(till)).toContainText('Escribí un solo número');
  await expect(openSheet(till)).not.toContainText('Faltante');
  await counted(till).fill('46500');
  await expect(openSheet(till)).toContainText('Faltante de $2.000');
  // 46.500 is 2.000 short of 48.500. The cashier's attempt is turned down and the till stays open,
  // which is what the manager finds.
  await press(till, 'Cerrar caja');
  await expect(till.getByText('El efectivo no cuadra')).toBeVisible();

  const office = await openDevice();
  await office.setViewportSize({ width: 1280, height: 800 });
  // The session has to be stored before the first page is opened on this device.
  await storeSession(office, demo, 'encargada@boldo.test');
  await office.goto('/pos-all-sessions');
  await press(office, 'Caja de Matías Soto');
  await expect(office.getByText('$48.500', { exact: true })).toBeVisible();
  await press(office, 'Cerrar caja');
  await counted(office).fill('46500');
  await office.getByLabel('Notas de cierre').fill('Vuelto mal dado');
  await press(office, 'Cerrar caja');
  await expect(office.getByText('diferencia -$2.000')).toBeVisible();
  await expect(office.getByText('No hay cajas abiertas ahora mismo.')).toBeVisible();
  // The cashier's page learns of the closing by itself and offers the next opening without a
  // reload.
  await expect(wholePage(till).getByText('Caja actual')).toBeHidden();
  await till.getByLabel('Fondo inicial (CLP)').fill('30000');
  await press(till, 'Abrir caja');
  await expect(till.getByText('Vuelto mal dado · La cerró Daniela Cárcamo')).toBeVisible();
});

test('who counts blind never sees what should be in the drawer', async ({ page, demo }) => {
  await (await sell(demo, 2))();
  // The settings are changed in place. If the branch were missing, the change would go to a
  // throwaway object and the blind text below would never come.
  Object.assign(demo.state.branches.get(BRANCHES.center)?.settings ?? {}, {
    cashCloseMode: 'BLIND',
  });
  await openTill(page, demo);
  // With the float, the cash taken would tell it.
  await expect(
    page.getByText('Conteo a ciegas: lo cobrado en efectivo no se muestra.'),
  ).toBeVisible();
  // A text search also matches parts, so '7.000' finds 57.000 as well as the 7.000 that was
  // collected.
  await expect(wholePage(page).getByText('7.000')).toHaveCount(0);
  await press(page, 'Cerrar caja');
  await expect(openSheet(page)).toContainText('Conteo a ciegas');
  await expect(counted(page)).toHaveValue('');
  await expect(openSheet(page).getByRole('button', { name: 'Cerrar caja' })).toBeDisabled();
  await expect(wholePage(page).getByText('57.000')).toHaveCount(0);
  await counted(page).fill('56500');
  // 56.500 is 500 short of 57.000, but the screen keeps quiet about it. Only the stored till shows
  // the -500.00.
  await expect(openSheet(page)).not.toContainText('Faltante');
  await press(page, 'Cerrar caja');
  await expect(page.getByText('Caja cerrada')).toBeVisible();
  expect(demo.state.tills.get(SAMPLE_TILL)).toMatchObject({ difference: '-500.00' });
});
