/*
 * Tests the screen of tax rates for an owner, who creates, exchanges and deletes them, and for a
 * cashier, who can just look. The session has to be stored before the screen opens, since it
 * decides who is looking. The owner's test also compares the screen with the rate in the session
 * on the device, because the till computes with that one.
 */
import type { Page } from '@playwright/test';
import { expect, openScreen, press, storeSession, test, textsOnDevice } from './fixtures';

const openRates = async (page: Page) => {
  await openScreen(page, '/catalog/tax-rates');
};

/**
 * Reads the stored text anew at each call, so it can be polled. It needs a session: without one
 * there is no state to read from, and the call throws.
 */
const sessionRate = async (page: Page) =>
  JSON.parse((await textsOnDevice(page))['kova-current-user'] ?? '{}').state.taxRate;

test('the owner makes another rate the default, and the till computes with it at once', async ({
  page,
  demo,
}) => {
  await storeSession(page, demo, 'duena@boldo.test');
  await openRates(page);
  await expect(page.getByText('IVA por defecto 19% · 2 tasas')).toBeVisible();

  await press(page, 'Nueva tasa');
  await expect(page.getByText('Vale para todas tus sucursales.')).toBeVisible();
  await press(page, 'Crear tasa');
  await expect(page.getByRole('alert')).toHaveText('El nombre es obligatorio.');
  await page.getByLabel('Nombre*').fill('IVA reducido');
  // Typed with a decimal comma; the screen then shows 10.5%, and the session holds the number
  // 10.5.
  await page.getByLabel('Porcentaje*').fill('10,5');
  await page.getByRole('switch', { name: 'Tasa por defecto' }).click();
  await expect(
    page.getByText('Al guardar, «IVA» deja de ser la predeterminada.').first(),
  ).toBeVisible();
  await press(page, 'Crear tasa');
  await expect(page.getByText('IVA por defecto 10.5% · 3 tasas')).toBeVisible();
  await expect(page.getByText('El DTE declara 19% fijo')).toBeVisible();
  // Polled, because the session on the device may follow the saved rate a moment later.
  await expect.poll(() => sessionRate(page)).toBe(10.5);

  // A rate that was switched off can be made the default again, switched on.
  const isDefault = page.getByRole('switch', { name: 'Tasa por defecto' });
  const isActive = page.getByRole('switch', { name: 'Tasa activa' });
  // The words after the name keep this from matching "IVA reducido", which begins alike.
  await page.getByRole('button', { name: /^IVA Se aplica/ }).click();
  await isActive.click();
  // Switched off and made the default at once: saving has to refuse this pair.
  await isDefault.click();
  await press(page, 'Guardar cambios');
  await expect(page.getByRole('alert')).toContainText('no se puede desactivar');
  // Switched on again while it is to be the default, the rate is locked that way, so the refused
  // pair cannot be chosen a second time.
  await isActive.click();
  await expect(isActive).toBeDisabled();
  await press(page, 'Guardar cambios');
  await expect(page.getByText('IVA por defecto 19% · 3 tasas')).toBeVisible();

  // By now the other rate is the default again, and deleting this one leaves 2 of 3 rates and the
  // session at 19.
  await page.getByRole('button', { name: /^IVA reducido/ }).click();
  await press(page, 'Eliminar tasa');
  await press(page, 'Eliminar');
  await expect(page.getByText('IVA por defecto 19% · 2 tasas')).toBeVisible();
  await expect.poll(() => sessionRate(page)).toBe(19);
});

test('a cashier only reads the rates, and is told when there is no IVA', async ({ page, demo }) => {
  // Emptied before the screen opens, so that the first reading already finds no rate.
  demo.state.taxRates.clear();
  await storeSession(page, demo, 'caja@boldo.test');
  await openRates(page);
  await expect(page.getByText('Solo lectura')).toBeVisible();
  await expect(page.getByText('No hay IVA por defecto')).toBeVisible();
  await expect(page.getByText('Todavía no hay tasas de impuesto.')).toBeVisible();
  await expect(page.getByRole('button', { name: /Crear|Nueva tasa/ })).toHaveCount(0);
});
