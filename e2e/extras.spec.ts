/*
 * Plays the screen with groups of extras in three ways: an owner builds, changes and deletes one,
 * a group arrives while another is being begun, and a cashier may only look. Forms are submitted
 * with a double click and some writes lose their answer, so a request may well be sent again. The
 * result is therefore also read from the demo's state, where a duplicate would show.
 */
import type { Page, Route } from '@playwright/test';
import { groupId, variantId } from '#demo/seed/catalog';
import {
  closeMenu,
  expect,
  loseAnswer,
  openAs,
  openSheet,
  press,
  storeSession,
  test,
} from './fixtures';

/** With two quick taps. */
const submit = (page: Page, name: string) =>
  openSheet(page).getByRole('button', { name, exact: true }).dblclick();

/**
 * Opens the form and submits it under the same button name, then waits until the option is listed,
 * so that the next one doesn't start while this one is being saved.
 */
async function addOption(page: Page, name: string, surcharge: string) {
  await press(page, 'Agregar opción');
  await page.getByLabel('Nombre*').fill(name);
  await page.getByLabel('Recargo por elegir esta opción').fill(surcharge);
  await submit(page, 'Agregar opción');
  await expect(page.getByRole('button', { name: `Editar ${name}` })).toBeVisible();
}

test('the owner builds a group of extras, and nothing exists twice', async ({ page, demo }) => {
  await openAs(page, demo, '/catalog/modifiers');
  await press(page, 'Nuevo grupo');
  await submit(page, 'Continuar: agregar opciones');
  await expect(page.getByRole('alert')).toHaveText('El nombre es obligatorio.');
  await page.getByLabel('Nombre*').fill('Para la pizza');
  await loseAnswer(page, '**/modifier-groups');
  await submit(page, 'Continuar: agregar opciones');

  await expect(page.getByText('Sin opciones todavía. Agregá la primera')).toBeVisible();
  // Takes the first write only, which is Rúcula's; the other two options get their answers.
  await loseAnswer(page, '**/options');
  await addOption(page, 'Rúcula', '900');
  await addOption(page, 'Sin borde', '-500');
  await addOption(page, 'Bebida', '');
  await press(page, 'Ordenar opciones');
  // Rúcula, Sin borde, Bebida becomes Rúcula, Bebida, Sin borde and then Bebida, Rúcula, Sin
  // borde. At the top, the button has nowhere left to go.
  await press(page, 'Subir Bebida');
  await press(page, 'Subir Bebida');
  await expect(page.getByRole('button', { name: 'Subir Bebida' })).toBeDisabled();
  await press(page, 'Terminar de ordenar');

  await press(page, 'Editar Bebida');
  await press(page, 'Configuración adicional · opcional');
  await page.getByRole('switch', { name: 'Preseleccionada en el POS' }).click();
  await press(page, 'Inventario de esta opción');
  await page.getByRole('switch', { name: 'Vincular a una variante vendible' }).click();
  await press(page, 'Producto: Elegí un producto…');
  await press(page, 'Bebida en lata');
  await press(page, 'Variante: Elegí una variante…');
  await press(page, 'Cola · $1.990');
  // Fills the surcharge that was left empty with the price of the linked Cola: $1.990 on the
  // screen, 1990.00 in the state below.
  await press(page, 'Usar su precio como recargo');
  await submit(page, 'Guardar cambios');
  await expect(page.getByText('+ $1.990')).toBeVisible();

  await press(page, 'Editar Rúcula');
  await press(page, 'Inventario de esta opción');
  await press(page, 'Insumo: Elegí un insumo');
  await press(page, 'Palta (kg)');
  await page.getByLabel('Cantidad (kg)').fill('0,25');
  await loseAnswer(page, '**/recipes');
  await submit(page, 'Agregar insumo');
  await expect(page.getByText('Palta · 0,25 kg')).toBeVisible();
  await submit(page, 'Guardar cambios');

  await press(page, 'Editar Sin borde');
  await press(page, 'Eliminar opción');
  await press(page, 'Eliminar');
  await expect(page.getByText('2 opciones')).toBeVisible();

  const groups = [...demo.state.modifierGroups.values()];
  const built = groups.filter(({ name }) => name === 'Para la pizza');
  // A map keeps the order in which entries were added, so the order made on the screen shows only
  // after sorting.
  const options = [...demo.state.modifierOptions.values()]
    .filter(({ modifierGroupId }) => modifierGroupId === built[0]?.id)
    .sort((a, b) => a.sortOrder - b.sortOrder);
  expect(built).toHaveLength(1);
  // The lengths must match too: a second Rúcula or a Sin borde left behind would fail here.
  expect(options).toMatchObject([
    {
      name: 'Bebida',
      priceDelta: '1990.00',
      isDefault: true,
      linkedVariantId: variantId('Bebida en lata', 'Cola'),
    },
    { name: 'Rúcula', priceDelta: '900.00', isDefault: false, linkedVariantId: null },
  ]);

  await press(page, 'Editar grupo');
  await page.getByLabel('Nombre*').fill('Extras de pizza');
  await submit(page, 'Guardar y ver opciones');
  await expect(openSheet(page)).toHaveAccessibleName('Extras de pizza');
  await press(page, 'Editar grupo');
  await press(page, 'Eliminar grupo');
  await press(page, 'Eliminar');
  // The same number as in the cashier's story, where nothing is built: the new group is gone and
  // no twin of it is left.
  await expect(page.getByText('6 grupos')).toBeVisible();
  await expect(openSheet(page)).toHaveCount(0);
});

test('a group that arrives late leaves alone who began another one', async ({ page, demo }) => {
  const path = `**/modifier-groups/${groupId('Salsas')}`;
  // Resolves with the first request for the group and leaves it hanging, until continue is called
  // on it further down.
  const held = new Promise<Route>((hold) => void page.route(path, hold));
  await openAs(page, demo, `/catalog/modifiers?groupId=${groupId('Salsas')}`);
  await press(page, 'Nuevo grupo');
  await page.getByLabel('Nombre*').fill('Masas');
  const arrival = page.waitForResponse(path);
  await (await held).continue();
  await arrival;
  // The form must still be that of Masas after the arrival, so it is filled in further and
  // submitted only now.
  await page.getByLabel('Descripción · opcional').fill('De la pizza');
  await submit(page, 'Continuar: agregar opciones');
  await expect(openSheet(page)).toHaveAccessibleName('Masas');
});

test('a cashier only looks at the group that the screen was asked for', async ({ page, demo }) => {
  // Not openAs, which closes the menu at once: here the sheet lies open first, and the menu's turn
  // on a phone comes after it.
  await storeSession(page, demo, 'caja@boldo.test');
  await page.goto(`/catalog/modifiers?groupId=${groupId('Salsas')}`);
  await expect(openSheet(page)).toHaveAccessibleName('Salsas');
  await expect(page.getByText('3 opciones')).toBeVisible();
  // Finding none proves something only because the options were awaited just before; an empty
  // sheet would pass as well.
  await expect(openSheet(page).getByRole('button', { name: /Editar|Agregar|Ordenar/ })).toHaveCount(
    0,
  );
  await openSheet(page).getByRole('button', { name: 'Cerrar' }).last().click();
  await closeMenu(page);
  await page.getByLabel('Buscar grupo').fill('nada así');
  await expect(page.getByText('No hay grupos que coincidan con tu búsqueda.')).toBeVisible();

  await openAs(page, demo, '/catalog/modifiers?groupId=borrado', 'caja@boldo.test');
  await expect(page.getByText('No se pudo abrir el grupo')).toBeVisible();
  await expect(page.getByText('6 grupos')).toBeVisible();
});
