import type { Page } from '@playwright/test';
import { expect, openSheet, press, storeSession, test } from './fixtures';
import { connectPrinter, paperOf } from './shellPrinter';

const openPrinters = async (page: Page) => {
  await page.goto('/settings/printers');
  const close = page.getByRole('button', { name: 'Cerrar menú' });
  await expect(close).toBeVisible();
  if ((page.viewportSize()?.width ?? 0) < 768) await close.click();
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
  await expect(openSheet(page).getByText('Conectada', { exact: true })).toBeVisible();
  await press(page, 'Probar impresión');
  await expect.poll(() => paperOf(page)).toContain('PRUEBA DE IMPRESION');
  await openSheet(page).getByRole('button', { name: 'Cerrar' }).click();
  await expect(page.getByText('MTP-II · conectada')).toBeVisible();

  await press(page, 'Registrar impresora manualmente');
  await page.getByLabel('Nombre*').fill('Barra');
  await press(page, 'Barra');
  await press(page, 'Crear impresora');
  await page.getByRole('button', { name: /^Barra, / }).click();
  await press(page, 'Eliminar impresora');
  await press(page, 'Eliminar');
  await expect(page.getByRole('button', { name: /^Barra, / })).toHaveCount(0);
  await press(page, 'Deshacer');
  await expect(
    page.getByRole('button', { name: /^Barra, Comandas de BARRA, activa/ }),
  ).toBeVisible();
});

test('who may only look sees where tickets go, and changes nothing', async ({ page, demo }) => {
  await storeSession(page, demo, 'caja@boldo.test');
  await openPrinters(page);
  await expect(page.getByText(/^Un administrador debe configurar/)).toBeVisible();
  await press(page, 'Opciones avanzadas');
  await expect(page.getByLabel('Cocina, Comandas de COCINA, activa')).toBeVisible();
  await expect(page.getByRole('button', { name: /Bluetooth|Registrar|^Cocina,/ })).toHaveCount(0);
});
