/*
 * Takes the owner through writing recipes and approving reviews, and compares what the screen says
 * with what the demo has stored. Saves are disturbed on purpose, by failures, lost answers and
 * double taps, and the records are then checked so that a duplicate would show. Some states, such
 * as a deleted ingredient, are written straight into the demo, and the page is opened again to
 * read them. The steps within a test build on each other: filters, half-filled forms and saved
 * lines carry over.
 */
import { productId, variantId } from '#demo/seed/catalog';
import { itemId } from '#demo/seed/inventory';
import {
  expect,
  field,
  goOn,
  loseAnswer,
  openAs,
  openSheet,
  press,
  tapTwice,
  test,
} from './fixtures';

test('the owner writes down a recipe, learns what the dish costs and which price pays for it', async ({
  page,
  demo,
}) => {
  // A function, because each call has to read the lines as they are at that moment. The count
  // taken next lets the later check look at the new ones alone.
  const lines = () => [...demo.state.recipeLines.values()];
  const before = lines().length;
  const row = page.getByRole('button', { name: /^Sopaipillas con pebre/ });
  // The list of products still loads when the summary fails. Its rows must then say nothing about
  // recipes, rather than claim that there is none; after the retry the same row ends in "sin
  // receta".
  demo.switches.add({ path: 'product-recipes/summary', answer: { status: 404 } });
  await openAs(page, demo, '/catalog/recipes');

  // Nobody knows yet which products have a recipe.
  await expect(page.getByText('No se pudieron cargar las recetas')).toBeVisible();
  await page.getByLabel('Buscar producto').fill('sopaip');
  await expect(row).toHaveAccessibleName('Sopaipillas con pebre, $2.990');
  await press(page, 'Reintentar');
  await page.getByRole('button', { name: /^Sin receta \(\d+\)$/ }).click();
  await expect(row).toHaveAccessibleName('Sopaipillas con pebre, $2.990, sin receta');
  await row.click();

  await press(page, 'Agregar ingrediente');
  // Nothing has been chosen yet, so the form has to refuse and say what it lacks.
  await press(page, 'Agregar');
  await expect(page.getByRole('alert')).toHaveText('Elegí un ingrediente.');
  await openSheet(page).getByText('Elegí un insumo').click();
  await page.getByLabel('Buscar', { exact: true }).fill('harina');
  await page.getByText('Harina (kg)').click();
  await page.getByLabel('Cantidad requerida (kg)*').fill('0,25');
  await loseAnswer(page, '**/api/product-recipes');
  await tapTwice(page, openSheet(page).getByRole('button', { name: 'Agregar', exact: true }));
  await expect(page.getByRole('button', { name: 'Harina, $238' })).toBeVisible();
  // The comma typed in the form is stored as a decimal point. Matching against an array also
  // checks its length, so a second line from the double tap or from a repeated request would fail
  // here.
  expect(lines().slice(before)).toMatchObject([
    { inventoryItemId: itemId('Harina'), quantityRequired: '0.25', wasteFactor: '0' },
  ]);
  await expect(page.getByLabel('Costo total: $238')).toBeVisible();
  const paused = page.getByText('Las ventas todavía no descuentan estos ingredientes');
  await expect(paused).toBeVisible();
  // A recipe alone doesn't reduce the stock. The switch has to arrive in the stored variant too,
  // not just hide the notice.
  await press(page, 'Activar descuento de ingredientes');
  await expect(paused).toBeHidden();
  expect(demo.state.variants.get(variantId('Sopaipillas con pebre'))?.trackInventory).toBe(true);
  await expect(page.getByText('Ya superás el objetivo.')).toBeVisible();

  // What the business never bought before is created on the spot, once.
  await press(page, 'Agregar ingrediente');
  await press(page, '+ Crear un insumo nuevo');
  const name = field(page, 'Nombre del insumo*');
  await name.fill('Mantequilla');
  // Cancelling with something typed asks first. Going on keeps the name, and discarding leads back
  // to where a new form can be opened.
  await press(page, 'Cancelar');
  await press(page, 'Seguir editando');
  await expect(name).toHaveValue('Mantequilla');
  await press(page, 'Cancelar');
  await press(page, 'Descartar');
  await press(page, '+ Crear un insumo nuevo');
  await name.fill('Manteca');
  // The name is filled in but the unit is not, so the form must not create anything yet.
  await press(page, 'Crear insumo');
  await expect(page.getByRole('dialog').getByRole('alert')).toHaveText(
    'Poné nombre y unidad del insumo.',
  );
  await page.getByLabel('Unidad*').fill('Kg');
  await loseAnswer(page, '**/api/inventory-items');
  await press(page, 'Crear insumo');
  // The ingredient is kept in Kg and the recipe takes it in g, so the 50 entered below has to show
  // as 0,05 Kg.
  await press(page, 'Unidad de la cantidad: Kg');
  await page.getByText('g', { exact: true }).click();
  await page.getByLabel('Cantidad requerida (g)*').fill('50');
  await press(page, 'Agregar');
  await expect(page.getByText('0,05 Kg')).toBeVisible();
  await expect(page.getByText('Sin costo')).toBeVisible();
  await expect(page.getByText(/^Falta el costo de Manteca\./)).toBeVisible();
  // With one cost unknown the total is too low, so the page may no longer say that the target is
  // met.
  await expect(page.getByText('Ya superás el objetivo.')).toBeHidden();
  // The name in this filter is that of the record, not the form field held above. One match shows
  // that the lost answer didn't lead to a second ingredient.
  const created = [...demo.state.inventoryItems.values()].filter(({ name }) => name === 'Manteca');
  expect(created).toHaveLength(1);

  await page.getByRole('button', { name: 'Manteca, $0' }).click();
  await press(page, 'Quitar ingrediente');
  await press(page, 'Quitar');
  await expect(page.getByRole('button', { name: 'Harina, $238' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Manteca, $0' })).toBeHidden();
  await openSheet(page).getByRole('button', { name: 'Cerrar' }).click();
  // The filter for products without a recipe is still on, and this product has one now, so the
  // list is empty until the filters are cleared.
  await expect(page.getByText('Nada sin receta con estos filtros.')).toBeVisible();
  await press(page, 'Limpiar filtros');
  await page.getByLabel('Buscar producto').fill('sopaip');
  // The margin is what the price leaves after the ingredients: (2990 - 238) / 2990 is 0.92.
  await expect(row).toHaveAccessibleName('Sopaipillas con pebre, $2.990, margen 92%');

  // What is in a combo is taken by itself.
  await page.getByLabel('Buscar producto').fill('colaci');
  await press(page, 'Colación, $9.900');
  await expect(openSheet(page).getByText('Lo que trae el combo se descuenta solo')).toBeVisible();

  // The ingredient is marked as deleted while the recipe still refers to it. The line has to stay
  // visible and say so.
  Object.assign(demo.state.inventoryItems.get(itemId('Harina')) ?? {}, {
    deletedAt: new Date().toISOString(),
  });
  await openAs(page, demo, '/catalog/recipes');
  await page.getByLabel('Buscar producto').fill('sopaip');
  await row.click();
  await expect(openSheet(page).getByText('Eliminado del inventario')).toBeVisible();
});

test('a recipe waits as it was left while somebody looks after what it lacks', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, `/catalog/${productId('Empanada de pino')}/inventory`);
  await press(page, 'Agregar ingrediente');
  // No ingredient is chosen yet, so the label has no unit. Once there is one, the label ends in
  // "(unidad)" and the field needs the second locator below.
  const quantity = field(page, 'Cantidad requerida*');
  await quantity.fill('0,75');
  await press(page, 'Crear otro insumo en Inventario');
  // Coming back without having created anything must keep the quantity, just as coming back with a
  // new ingredient does.
  await press(page, 'Cancelar');
  await expect(quantity).toHaveValue('0,75');
  await press(page, 'Crear otro insumo en Inventario');
  await field(page, 'Nombre*').fill('Ají verde');
  for (const step of ['Continuar', 'Continuar', 'Crear ingrediente']) {
    await goOn(page, step);
  }
  await expect(
    page.getByRole('button', { name: 'Ingrediente*: Ají verde (unidad)' }),
  ).toBeVisible();
  const pieces = field(page, 'Cantidad requerida (unidad)*');
  await expect(pieces).toHaveValue('0,75');
  await page.keyboard.press('Escape');
  await press(page, 'Seguir editando');
  await expect(pieces).toHaveValue('0,75');

  // With each ingredient deleted there is nothing to choose from, and the sheet offers the way to
  // the inventory instead.
  for (const item of demo.state.inventoryItems.values()) {
    item.deletedAt = new Date().toISOString();
  }
  await openAs(page, demo, '/catalog/recipes');
  await page.getByLabel('Buscar producto').fill('sopaip');
  await page.getByRole('button', { name: /^Sopaipillas con pebre/ }).click();
  await press(page, 'Agregar ingrediente');
  await press(page, 'Ir a Inventario');
  await expect(page).toHaveURL('/inventory/stock');
  // The sheet must not stay open over the inventory, yet going back has to bring it up again for
  // the same product.
  await expect(openSheet(page)).toHaveCount(0);
  await page.goBack();
  await expect(openSheet(page).getByText('Sopaipillas con pebre')).toBeVisible();
});

test('reviews are shown in the store once somebody has approved them', async ({ page, demo }) => {
  // Looks the review up afresh at each call. An unknown name gives undefined, which fails both
  // checks below instead of passing for unpublished.
  const isPublished = (name: string) =>
    [...demo.state.reviews.values()].find(({ customerFirstName }) => customerFirstName === name)
      ?.isPublished;
  await openAs(page, demo, '/catalog/reviews');
  // The average is that of the reviews listed: 11 stars over 3 make 3,7. Publishing one of 5 stars
  // takes it off this list and leaves 6 over 2, which is 3.
  await expect(page.getByText('Promedio visible: 3,7 ★ · 3')).toBeVisible();
  await expect(page.getByText('Sin comentario — sólo calificó.')).toBeVisible();
  // Two failures are lined up for one tap, and the person may see just one message about them.
  demo.switches.add({ method: 'PATCH', path: 'reviews/*', times: 2, answer: { status: 500 } });
  await page.getByRole('button', { name: 'Publicar' }).first().click();
  await expect(page.getByText('Error en el servidor')).toHaveCount(1);
  await loseAnswer(page, '**/api/reviews/*');
  await page.getByRole('button', { name: 'Publicar' }).first().click();
  await expect(page.getByText('Reseña publicada')).toBeVisible();
  await expect(page.getByText('Promedio visible: 3 ★ · 2')).toBeVisible();
  expect(isPublished('Sofía')).toBe(true);

  await press(page, 'Publicadas');
  await page.getByRole('button', { name: 'Quitar de la tienda' }).first().click();
  await expect(page.getByText('Promedio visible: 4,5 ★ · 2')).toBeVisible();
  expect(isPublished('Sofía')).toBe(false);
});
