/*
 * Drives the production and forecast pages in a browser against a demo restaurant, and checks both
 * what the page says and what the demo's state holds. The first test creates one recipe and runs
 * it twice, so the stock expected after the second run builds on the first. The second test
 * dismisses a forecast alert and gets it back by recalculating. Quantities are typed and shown
 * with a decimal comma, but the state keeps them as text with a point.
 */
import { itemId } from '#demo/seed/inventory';
import { expect, loseAnswer, openAs, openSheet, press, tapTwice, test } from './fixtures';

test('the kitchen bakes ahead, and the stock is right to the gram whatever the line does', async ({
  page,
  demo,
}) => {
  const stockOf = (name: string) => demo.state.inventoryItems.get(itemId(name))?.quantityOnHand;
  const pick = async (button: string, item: string) => {
    await press(page, button);
    await page.getByLabel('Buscar ingrediente').fill(item);
    await openSheet(page)
      .getByRole('button', { name: new RegExp(`^${item}, `) })
      .click();
  };
  await openAs(page, demo, '/inventory/production');

  await press(page, 'Nueva receta');
  await page.getByLabel('Nombre').fill('Pan de la casa');
  await pick('Agregar insumo', 'Harina');
  await press(page, 'Crear receta');
  await expect(page.getByRole('alert')).toHaveText('Necesitás al menos un insumo y un resultado.');
  await pick('Agregar resultado', 'Pan frica');
  await page.getByLabel('Harina').fill('0,75');
  await press(page, 'Crear receta');
  await expect(page.getByRole('alert')).toHaveText('Completá las cantidades.');
  await page.getByLabel('Pan frica').fill('10');
  // The answer to this request gets lost, and the page must still arrive at the success message.
  await loseAnswer(page, '**/api/production/recipes');
  await press(page, 'Crear receta');
  await expect(page.getByText('Receta de producción creada')).toBeVisible();

  const recipe = page.getByRole('button', { name: 'Pan de la casa, 2 ingredientes' });
  const batches = page.getByLabel('Multiplicador (lotes)');
  const execute = page.getByRole('button', { name: 'Ejecutar producción' });
  await recipe.click();
  await batches.fill('0');
  await execute.click();
  await expect(page.getByText('Poné cuántos lotes, más de 0.')).toBeVisible();
  // Meant as kilos: there isn't as much flour.
  await batches.fill('200');
  // 200 × 0,75 kg is more than the 80 kg in stock, and the page says so before anything runs.
  await expect(page.getByText('150 kg')).toBeVisible();
  await expect(page.getByText('No alcanza: hay 80 kg')).toBeVisible();
  await batches.fill('1,5');
  await expect(page.getByText('1,125 kg')).toBeVisible();
  // Two taps must make one run: 1,5 lots take 1,5 × 0,75 = 1,125 kg and give 15 pieces, so 80
  // becomes 78.875. A second run would leave 77.75.
  await tapTwice(page, execute);
  await expect(page.getByText('-1,125')).toBeVisible();
  await expect(page.getByText('+15')).toBeVisible();
  expect([stockOf('Harina'), stockOf('Pan frica')]).toEqual(['78.875', '275']);

  // The work is done, but nobody hears of it.
  await recipe.click();
  // The multiplier is back at 1, so the next run takes 0,75 kg and gives 10 pieces: 78.125 and
  // 285.
  await expect(batches).toHaveValue('1');
  await loseAnswer(page, '**/api/production/runs');
  await execute.click();
  await expect(page.getByText('La conexión se cortó antes de la respuesta.')).toBeVisible();
  expect([stockOf('Harina'), stockOf('Pan frica')]).toEqual(['78.125', '285']);

  await press(page, 'Eliminar Pan de la casa');
  await press(page, 'Eliminar');
  await expect(recipe).toBeHidden();
});

test('what will run out is told, until somebody has seen it', async ({ page, demo }) => {
  await openAs(page, demo, '/inventory/forecast');
  await expect(page.getByText('Stock bajo previsto · 7 días').first()).toBeVisible();
  const seen = page.getByRole('button', { name: 'OK, Machas' });
  await seen.click();
  await expect(seen).toBeHidden();
  await press(page, 'Recalcular');
  await expect(seen).toBeVisible();

  // The state writes the year first and the page writes it last, hence the reversal below.
  const { forecastDate = '' } =
    [...demo.state.forecastDays.values()].find(
      ({ inventoryItemId }) => inventoryItemId === itemId('Café en grano'),
    ) ?? {};
  await page.getByRole('button', { name: /^Café en grano, / }).click();
  await expect(page.getByText(forecastDate.split('-').reverse().join('-'))).toBeVisible();
  await expect(page.getByText('Confianza 90%')).toBeVisible();
  await press(page, 'Elegir otro');
  await expect(page.getByText('Alertas activas')).toBeVisible();
});
