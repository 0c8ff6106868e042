import { itemId } from '#demo/seed/inventory';
import { closeMenu, expect, press, storeSession, test } from './fixtures';

test('the kitchen sees what can no longer be sold, and which ingredient is missing', async ({
  page,
  demo,
}) => {
  demo.switches.add({ path: 'products', answer: { status: 404 } });
  await storeSession(page, demo, 'duena@boldo.test');
  await page.goto('/inventory/sellable');
  await expect(page.getByText('No se pudo calcular el stock disponible.')).toBeVisible();
  await expect(page.getByText('Todo con stock')).toBeHidden();
  await closeMenu(page);
  await press(page, 'Reintentar');
  await expect(page.getByText('1 sin stock')).toBeVisible();
  await expect(
    page.getByRole('button', { name: 'Ceviche de reineta, quedan 5. Limita Reineta' }),
  ).toBeVisible();
  await expect(
    page.getByRole('button', { name: 'Queso de campo, se vende por peso. Limita Queso de campo' }),
  ).toBeVisible();
  await press(page, 'Machas a la parmesana, quedan 0. Limita Machas');
  await expect(page).toHaveURL(`/inventory/${itemId('Machas')}`);
});
