/*
 * Takes one kitchen station through its whole life as the owner sees it: orders are set to wait
 * for the kitchen, the station is created, its display link is shared and renewed, and it is
 * deleted. Creation and renewal run with `loseAnswer`, so the test checks the demo's state beside
 * the page to learn what was really done. The steps depend on each other, since the station made
 * early on is the one shared and removed later.
 */
import { BRANCHES } from '#demo/seed/businesses';
import { categoryId } from '#demo/seed/catalog';
import { expect, loseAnswer, openAs, openSheet, press, tapTwice, test } from './fixtures';

test('the owner sets up a station on a bad line, and a display for those who wait', async ({
  page,
  demo,
}) => {
  // Reads the state afresh at each call and keeps every match, so that a duplicate would show.
  const made = () => [...demo.state.kdsScreens.values()].filter(({ name }) => name === 'Terraza');
  const link = openSheet(page).getByText(/^https:/);
  await openAs(page, demo, '/kds-screens');

  await press(page, 'Esperar a cocina antes de cerrar');
  await expect(page.getByText('Las ventas cobradas en caja no llegan a cocina')).toBeHidden();
  const settings = demo.state.branches.get(BRANCHES.center)?.settings;
  expect(settings?.posOrderCompletionMode).toBe('AUTO_UNLESS_IN_KITCHEN');

  await press(page, 'Nueva pantalla');
  await openSheet(page).getByLabel('Nombre').fill('Terraza');
  await press(page, 'Bebidas');
  await loseAnswer(page, '**/kds-screens');
  await tapTwice(page, openSheet(page).getByRole('button', { name: 'Crear pantalla' }));
  await expect(page.getByRole('heading', { name: 'Terraza', exact: true })).toBeVisible();
  // The array must match in length too: a second station from the double tap or from a repeat
  // after the lost answer would fail here.
  expect(made()).toMatchObject([{ filterCategoryIds: [categoryId('Bebidas')] }]);

  await page.getByRole('button', { name: 'Pantalla para clientes y más' }).last().click();
  await press(page, 'Compartir enlace para otra pantalla');
  const firstLink = await link.textContent();
  await page.keyboard.press('Escape');

  // The displays go dark with the renewal, whether or not this device hears of it.
  await loseAnswer(page, '**/display-token/rotate');
  await press(page, 'Renovar enlace de acceso');
  await press(page, 'Renovar enlace');
  await expect(page.getByText('Enlace regenerado')).toBeVisible();
  await expect(link).not.toHaveText(firstLink ?? '');
  // The token is read from the state after the renewal and encoded as it stands in a URL, which
  // ties the new link to what the server now holds.
  await expect(link).toContainText(encodeURIComponent(made()[0]?.displayToken ?? ''));
  await page.keyboard.press('Escape');

  await press(page, 'Eliminar estación');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Eliminar estación' }).click();
  await expect(page.getByRole('heading', { name: 'Terraza', exact: true })).toBeHidden();
});
