/*
 * Takes the owner through the catalog, from ordering, renaming, deleting and restoring categories
 * to finding a product and changing where it is sold. It is one long story: later steps rely on
 * the names and categories that earlier ones left behind. Two views of the service serve the
 * checks, its records for what was stored and its log of requests for what the app really sent.
 */
import { categoryId, productId } from '#demo/seed/catalog';
import { button, expect, loseAnswer, openAs, openSheet, press, test } from './fixtures';
import { callsOf } from './sell';

test('the owner sorts the categories, deletes one and brings it back, and finds a product', async ({
  page,
  demo,
}) => {
  const category = (name: string) => demo.state.categories.get(categoryId(name));
  // Empties the log as it reads it, so a call returns only what came in since the one before.
  // Called without using the result, it draws a line before the step that counts. Reads are left
  // out, because pages fetch at moments of their own.
  const writes = () =>
    demo.switches.received
      .splice(0)
      .filter(({ method }) => method !== 'GET')
      .map(({ method, path, body }) => [method, path, body]);
  await openAs(page, demo, '/catalog/categories');

  await press(page, 'Ordenar categorías');
  await press(page, 'Subir Platos de fondo');
  // Moves a subcategory, which is listed under its parent's name but numbered in one sequence with
  // the others: it ends at 6, just before Cafetería at 7.
  await press(page, 'Subir Bebidas › Cervezas y copas');
  writes();
  await press(page, 'Guardar orden');
  await expect(page.getByText('Orden guardado')).toBeVisible();
  expect([category('Platos de fondo')?.sortOrder, category('Para empezar')?.sortOrder]).toEqual([
    0, 1,
  ]);
  const [beers, coffee] = [category('Cervezas y copas'), category('Cafetería')];
  expect([beers?.sortOrder, coffee?.sortOrder]).toEqual([6, 7]);

  // A colleague has just sent the desserts to the bar.
  Object.assign(category('Postres') ?? {}, { printStation: 'BAR' });
  await press(page, 'Postres');
  await openSheet(page).getByLabel('Nombre*').fill('Dulces');
  await press(page, 'Color #E0366E');
  writes();
  // Two quick clicks may send one request only, which the exact list of writes below proves.
  await page.getByRole('button', { name: 'Guardar cambios' }).dblclick();
  await expect(page.getByRole('button', { name: 'Dulces', exact: true })).toBeVisible();
  const changes = { name: 'Dulces', color: '#E0366E' };
  // The body holds just the two changed fields. With `printStation` in it, the save would undo the
  // colleague's change to the bar.
  expect(writes()).toEqual([['PATCH', `categories/${categoryId('Postres')}`, changes]]);

  await press(page, 'Nueva categoría');
  // Differs from the existing name only in its first letter's case, and still counts as a
  // repetition.
  await openSheet(page).getByLabel('Nombre*').fill('dulces');
  await press(page, 'Crear categoría');
  await expect(openSheet(page).getByRole('alert')).toContainText('Nombre repetido');
  await loseAnswer(page, '**/categories');
  await openSheet(page).getByLabel('Nombre*').fill('Sopas');
  await press(page, 'Crear categoría');
  // The locator accepts a single match, so a category created twice after the lost answer would
  // fail here too.
  await expect(page.getByRole('button', { name: 'Sopas', exact: true })).toBeVisible();

  const goTo = (name: string) => button(page, name).last().click();
  await goTo('Productos');
  // Leaves the product list filtered by the category that is deleted next. Afterwards the filter
  // has to fall back to all products, not to an empty list.
  await press(page, 'Dulces');
  await goTo('Categorías');
  await loseAnswer(page, '**/categories/*');
  await press(page, 'Dulces');
  await press(page, 'Eliminar categoría');
  await press(page, 'Eliminar');
  await expect(page.getByRole('button', { name: 'Dulces', exact: true })).toHaveCount(0);
  await goTo('Productos');
  await expect(page.getByRole('button', { name: 'Todos', pressed: true })).toBeVisible();
  await goTo('Categorías');
  await press(page, 'Categorías eliminadas');
  await press(page, 'Restaurar Dulces');
  await expect(page.getByText('"Dulces" restaurada')).toBeVisible();
  await press(page, 'Listo');
  await expect(page.getByRole('button', { name: 'Dulces', exact: true })).toBeVisible();

  // The list reuses its rows; the keyboard still goes down all of them.
  await goTo('Productos');
  // Asks the service itself for the order of the products, since the page may not have drawn them
  // all.
  const ask = await callsOf(demo, 'duena@boldo.test');
  const listed = await ask('products?limit=31', undefined, 'GET');
  const [first, ...below]: string[] = listed.items.map(({ name }: { name: string }) => name);
  await page.getByRole('button', { name: `${first} ` }).focus();
  for (const name of below) {
    // A busy browser draws the next rows later than a test presses keys.
    await page
      .getByRole('button', { name: `${name} ` })
      .first()
      .waitFor({ state: 'attached' });
    await page.keyboard.press('Tab');
  }
  await expect(page.locator(':focus')).toContainText(below.at(-1) ?? '');

  // Somebody who goes through the list comes back to where they were.
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL(`/catalog/${productId(below.at(-1) ?? '')}`);
  await page.goBack();
  const left = page.getByRole('button', { name: `${below.at(-1)} ` });
  await expect(left).toBeInViewport();
  // Both matter after going back: the row is scrolled into view, and the keyboard goes on from it.
  await expect(left).toBeFocused();

  await press(page, 'Buscar');
  // Typed into whatever has the focus, so pressing the search has to put the cursor in its field.
  // The space and the capitals must not hinder the match.
  await page.keyboard.type(' PLATEADA');
  await page.keyboard.press('Tab');
  await expect(button(page, 'Todos')).toBeFocused();
  await page.getByRole('button', { name: /^Plateada al horno/ }).dblclick();
  await expect(page).toHaveURL(`/catalog/${productId('Plateada al horno')}`);
  await press(page, 'Probar cómo se vende');
  await expect(page.getByText('Falta una opción obligatoria')).toBeVisible();
  await press(page, 'Ensalada chilena');
  await expect(page.getByText('Total simulado')).toBeVisible();
  await expect(page.getByText('$14.600')).toBeVisible();

  await press(page, 'Solo local');
  await loseAnswer(page, '**/products/*');
  writes();
  await press(page, 'Guardar disponibilidad');
  await expect(page.getByText('Disponibilidad actualizada')).toBeVisible();
  // Sent again, as its answer was lost.
  const change = { salesChannel: 'POS' };
  // Both tries carry the same single field, so repeating the change does no harm.
  expect(writes().map(([, , body]) => body)).toEqual([change, change]);
});
