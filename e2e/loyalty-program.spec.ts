/*
 * Takes the loyalty screen through one long visit: the program's own form, then its tiers, then a
 * rule. `program` is the very object in the demo's state, so the test can change it behind the
 * page's back and later read from it what the page has saved. The steps build on each other: the
 * tier that is half typed in one step is still there in the next.
 */
import { RESTAURANT } from '#demo/seed/businesses';
import { expect, holdBack, openAs, press, test } from './fixtures';

test('two people look after the loyalty program, with tiers and rules of its own', async ({
  page,
  demo,
}) => {
  const program = [...demo.state.loyaltyPrograms.values()].find(
    ({ tenantId }) => tenantId === RESTAURANT,
  );
  if (!program) throw new Error('The restaurant has no program.');
  // A value to begin with, so that the `null` expected below can only come from the emptied field.
  program.pointsExpiryDays = 90;
  await openAs(page, demo, '/loyalty/programs');
  await expect(page.getByText('≈ $16.700')).toBeVisible();
  // The comma is a decimal sign and is stored as `12.50`. The estimate follows: 1.670 × 10 is
  // 16.700, and 1.670 × 12,5 is 20.875.
  await page.getByLabel('Valor de 1 punto (CLP)').fill('12,50');
  await page.getByLabel('Expiración (días)').fill('');
  // Meanwhile a colleague ends the program.
  program.isActive = false;
  await press(page, 'Guardar cambios');
  await expect(page.getByText('Programa actualizado')).toBeVisible();
  await expect(page.getByText('≈ $20.875')).toBeVisible();
  // The form was opened while the program was still active. Had saving sent that along, it would
  // have undone what the colleague did.
  await expect(page.getByRole('switch', { name: 'Programa activo' })).not.toBeChecked();
  expect(program).toMatchObject({
    pointValueAmount: '12.50',
    pointsExpiryDays: null,
    isActive: false,
  });

  await page.getByPlaceholder('Ej. Oro').fill('Platino');
  const least = page.getByRole('textbox', { name: 'Pts mínimos' });
  // A range is no number of points, so no tier is added, and the text stays there to be corrected.
  await least.fill('10-15');
  await press(page, 'Agregar nivel');
  await expect(least).toHaveValue('10-15');
  // The program's own form doesn't wait for it.
  await page.getByLabel('Expiración (días)').fill('60');
  await press(page, 'Guardar cambios');
  // Polled, because the press returns before the save has reached the state.
  await expect.poll(() => program.pointsExpiryDays).toBe(60);
  await page.getByRole('button', { name: 'Editar nivel' }).first().click();
  await press(page, 'Seguir editando');
  await expect(least).toHaveValue('10-15');
  // Here the dot parts the thousands: this is fifteen thousand and not fifteen.
  await least.fill('15.000');
  // While the new tier is on its way, no other may be opened for editing; holding the write makes
  // that moment long enough to see.
  const letThrough = await holdBack(page, '**/tiers');
  await press(page, 'Agregar nivel');
  await expect(page.getByRole('button', { name: 'Editar nivel' }).first()).toBeDisabled();
  letThrough();
  await expect(page.getByText('≥ 15.000 pts · ×1.5')).toBeVisible();
  await page.getByRole('button', { name: 'Editar nivel' }).last().click();
  await page.getByLabel('Multiplicador').fill('2,5');
  await page.getByRole('button', { name: 'Editar nivel' }).first().click();
  await press(page, 'Seguir editando');
  await expect(page.getByLabel('Multiplicador')).toHaveValue('2,5');
  await press(page, 'Cancelar');
  await press(page, 'Descartar');
  await page.getByRole('button', { name: 'Eliminar nivel' }).last().click();
  await expect(page.getByText('Platino')).toHaveCount(0);

  await press(page, 'Agregar regla');
  await expect(page.getByText('Elegí un producto.')).toBeVisible();
  await page.getByPlaceholder('Buscar producto…').fill('espr');
  await press(page, 'Selecciona un producto');
  await press(page, 'Espresso');
  await press(page, 'Agregar regla');
  await expect(page.getByText(/^PRODUCT · prod /)).toBeVisible();
  await press(page, 'Editar regla');
  await press(page, 'Alcance: Producto');
  await press(page, 'Todo');
  // The program's own form has a button of the same name; the rule's comes last.
  await page.getByRole('button', { name: 'Guardar cambios' }).last().click();
  await expect(page.getByText('ALL', { exact: true })).toBeVisible();
  // Widening the rule to everything must also clear the product it was made for.
  expect(program.rules).toMatchObject([{ ruleType: 'EXCLUSION', scope: 'ALL', productId: null }]);
});
