import type { Page } from '@playwright/test';
import { customerId } from '#demo/seed/customers';
import { tableId } from '#demo/seed/floor';
import { SAMPLE_PASSWORD } from '#demo/seed/people';
import { cartButton, pickDish } from './cart';
import { button, expect, fillIn, isPhone, openAs, openSheet, press, test } from './fixtures';

async function signOut(page: Page) {
  if (isPhone(page)) await press(page, 'Atrás o menú');
  await press(page, 'Cuenta');
  await press(page, 'Cerrar sesión');
}

/** As a shared tablet changes hands: nobody closes the app. */
async function handOver(page: Page, email: string) {
  await signOut(page);
  await fillIn(page, { 'Correo electrónico': email, Contraseña: SAMPLE_PASSWORD });
  await press(page, 'Iniciar sesión');
  await press(page, 'Entrar a Boldo Centro');
  await expect(page).toHaveURL('/pos');
}

async function leaveCart(page: Page) {
  while ((await openSheet(page).count()) > 0) await page.keyboard.press('Escape');
}

test("a waiter goes on with the cashier's cart: same table, and out with what they may not give", async ({
  page,
  demo,
}) => {
  await openAs(page, demo, '/pos', 'caja@boldo.test');
  await pickDish(page);
  await cartButton(page).click();
  await press(page, 'Descuento');
  await fillIn(page, { 'Monto (CLP)': '900' });
  await press(page, 'Aplicar');
  await press(page, 'Continuar');
  await openSheet(page).getByRole('radio', { name: 'Comer aquí' }).click();
  await press(page, 'Buscar o escanear mesa');
  await openSheet(page)
    .getByRole('radio', { name: /^Mesa T3,/ })
    .click();
  await press(page, 'Agregar cliente');
  await press(page, 'Sofía Henríquez');
  await expect(button(page, 'Cliente: Sofía Henríquez')).toBeVisible();
  await leaveCart(page);

  await handOver(page, 'garzon@boldo.test');
  await cartButton(page).click();
  await expect(openSheet(page).getByText('Mesa T3 · Sofía Henríquez').first()).toBeVisible();
  await press(page, 'Guardar');
  await openSheet(page).getByRole('button', { name: 'Guardar', exact: true }).click();
  await expect(openSheet(page).getByText(/tiene un descuento.*Quitalo/)).toBeVisible();
  expect(demo.state.orders.size).toBe(0);
  await page.keyboard.press('Escape');
  await press(page, 'Quitar descuento');
  await press(page, 'Quitar');
  await press(page, 'Guardar');
  await openSheet(page).getByRole('button', { name: 'Guardar', exact: true }).click();
  await expect(openSheet(page)).toHaveCount(0);
  expect([...demo.state.orders.values()]).toMatchObject([
    {
      tableId: tableId('T3'),
      customerId: customerId('sofia.henriquez@correo.test'),
      adjustments: [],
    },
  ]);
});

test('whoever signs out without a network hears first that nobody gets in after that', async ({
  page,
  context,
  demo,
}) => {
  await openAs(page, demo, '/pos', 'caja@boldo.test');
  await expect(cartButton(page)).toBeVisible();
  await context.setOffline(true);
  await signOut(page);
  await expect(page.getByText(/^Nadie va a poder entrar/)).toBeVisible();
  await press(page, 'Salir igual');
  await expect(page).toHaveURL(/login/);
});
