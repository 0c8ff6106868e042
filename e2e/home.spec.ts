/*
 * Follows the owner's errands from the home screen: a goal for the day, the cash drawer closed and
 * opened again, an online order accepted. In between it goes back to the home and expects the
 * cards there to have changed or gone.
 */
import { placeOnlineOrder } from '#demo/flows/guests';
import { expect, openAs, openSheet, press, test } from './fixtures';
import { sell } from './sell';

test('the owner follows the day from the home: what waits there is gone once it is done', async ({
  page,
  demo,
}) => {
  await (await sell(demo, 2))();
  await openAs(page, demo, '/home');
  await expect(
    page.getByRole('button', { name: 'Ventas de hoy $7.000. Ver reportes' }),
  ).toBeVisible();
  await press(page, 'Fijar meta del día');
  // The sales of $7.000 are half of 14000, hence the 50%.
  await openSheet(page).getByLabel('Meta (CLP)').fill('14000');
  await press(page, 'Guardar meta');
  await expect(page.getByText('Meta del día · 50%')).toBeVisible();

  await page.getByRole('button', { name: /^Caja abierta \$57\.000/ }).click();
  await press(page, 'Cerrar caja');
  // The counted cash is already filled in, so closing without a change leaves no difference, and
  // the home says "Cuadró".
  await expect(openSheet(page).getByLabel('Efectivo contado')).toHaveValue('57.000');
  await openSheet(page).getByRole('button', { name: 'Cerrar caja' }).click();
  await expect(page.getByText('Caja cerrada')).toBeVisible();
  await page.goBack();
  await expect(page.getByText('Cuadró')).toBeVisible();
  await expect(page.getByText(/^Última diferencia de arqueo/)).toHaveCount(0);

  await press(page, 'Abrir la caja');
  await page.getByLabel('Fondo inicial (CLP)').fill('30000');
  await press(page, 'Abrir caja');
  await expect(page.getByText('Caja abierta').first()).toBeVisible();
  // The order comes in while another screen is open, so the home has to show it on the way back,
  // without a reload.
  const order = placeOnlineOrder(demo, { items: [{ product: 'Barros Luco' }] });
  await page.goBack();
  await expect(page.getByRole('button', { name: /^Caja abierta \$30\.000/ })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Abrir la caja' })).toHaveCount(0);

  await press(page, '1 pedidos online por aceptar');
  await page.getByRole('button', { name: 'Aceptar pedido' }).click();
  await expect(page.getByText(/En cocina/).first()).toBeVisible();
  await page.goBack();
  await expect(page.getByText(/^Pedidos por aceptar/)).toHaveCount(0);
  expect(order.status).not.toBe('PENDING');
});
