import { itemId } from '#demo/seed/inventory';
import { expect, openAs, press, test } from './fixtures';

test('the kitchen sees what can no longer be sold, and which ingredient is missing', async ({
  page,
  demo,
}) => {
  await page.clock.install();
  demo.switches.add({ path: 'products', answer: { status: 404 } });
  await openAs(page, demo, '/inventory/sellable');
  await expect(page.getByText('No se pudo calcular el stock disponible.')).toBeVisible();
  await expect(page.getByText('Todo con stock')).toBeHidden();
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

  // Somebody has brought some meanwhile.
  Object.assign(demo.state.inventoryItems.get(itemId('Machas')) ?? {}, { quantityOnHand: '72' });
  await page.clock.fastForward('01:00');
  await page.goBack();
  await expect(
    page.getByRole('button', { name: 'Machas a la parmesana, quedan 6. Limita Machas' }),
  ).toBeVisible();
});
