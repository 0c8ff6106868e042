/*
 * Tests what roles and rights do, on the screen where they are set and beyond it. In the first
 * test two devices share one demo: the owner changes a right on one, and the cashier's sheet on
 * the other has to follow without being reloaded. The second test takes one role from its creation
 * to its deletion on a single page, then checks that a role of the system offers no way to change
 * it.
 */
import { found } from '#demo/engine/refusal';
import { grantsOf } from '#demo/flows/teamAccess';
import { memberId } from '#demo/seed/people';
import { cartButton, pickDish } from './cart';
import { expect, openAs, openSheet, press, test } from './fixtures';

test('an owner takes a right from a cashier who is working, and it is gone there within a minute', async ({
  page,
  demo,
  openDevice,
}) => {
  // Installed on the cashier's page alone and before it opens, so that a minute can be skipped
  // there later. The owner's device keeps its own time.
  await page.clock.install();
  await openAs(page, demo, '/pos', 'caja@boldo.test');
  await pickDish(page, 'Arroz graneado', '$2.500');
  await cartButton(page).click();
  // Kept as a locator and looked up again at each check, so the same sheet can first show the
  // button and later lack it.
  const discount = openSheet(page).getByRole('button', { name: 'Descuento' });
  await expect(discount).toBeVisible();

  const office = await openDevice();
  await openAs(office, demo, '/team/roles');
  await press(office, 'Rol Caja');
  await press(office, 'Rurezo, 9 de 20 permisos');
  const right = office.getByRole('switch', { name: 'Aplicar descuentos', exact: true });
  await expect(right).toBeChecked();
  await right.click();
  await expect(right).not.toBeChecked();
  await expect(office.getByRole('button', { name: 'Rurezo, 8 de 20 permisos' })).toBeVisible();

  // Means one minute. The cashier's page is neither reloaded nor touched: it has to learn of the
  // change by itself.
  await page.clock.fastForward('01:00');
  await expect(discount).toBeHidden();
  // The sale goes on.
  await expect(openSheet(page)).toContainText('$2.500');

  // What a right includes shows with it, and is not a right of its own.
  await office.getByLabel('Buscar permiso').fill('usuarios');
  await expect(office.getByText('Sin permisos que coincidan.')).toBeVisible();
  await office.getByLabel('Buscar permiso').fill('kds');
  await office.getByRole('switch', { name: 'Marcar platos como listos' }).click();
  await expect(office.getByText('Incluido por «Marcar platos como listos»')).toBeVisible();
  // One right brings the other along, so the included one is shown but cannot be switched by
  // itself.
  await expect(office.getByRole('switch', { name: 'Ver la pantalla de cocina' })).toBeDisabled();
  const cashier = found(demo.state.members.get(memberId('caja@boldo.test')), 'the cashier');
  // Asks the demo what the cashier may really do: one switch was pressed, and two rights have to
  // be there. The other rights of the role may be in the list as well.
  expect(Object.keys(grantsOf(demo, cashier))).toEqual(
    expect.arrayContaining(['KDS_VIEW', 'KDS_MARK_READY']),
  );
  // Closes the whole second device, not just its page.
  await office.context().close();
});

test('a role is made, named anew and deleted, and the system’s own stays as it is', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, '/team/roles');
  await press(page, 'Nuevo rol');
  // Looked up anew at each use, so it serves for the sheet of the new role and for the two that
  // edit it later.
  const sheet = openSheet(page);
  await sheet.getByLabel('Nombre*').fill('Barra');
  await sheet.getByRole('button', { name: 'Por sucursal' }).click();
  await sheet.getByRole('button', { name: 'Crear rol' }).click();
  await expect(page.getByText('Rol creado')).toBeVisible();

  await press(page, 'Editar Barra');
  await sheet.getByLabel('Nombre*').fill('Barra y terraza');
  await sheet.getByRole('button', { name: 'Guardar cambios' }).click();
  await expect(page.getByRole('button', { name: 'Rol Barra y terraza' })).toBeVisible();

  await press(page, 'Editar Barra y terraza');
  await sheet.getByRole('button', { name: 'Eliminar rol' }).click();
  // The question is looked for on the whole page, and exactly, because "Eliminar rol" contains the
  // same word.
  await page.getByRole('button', { name: 'Eliminar', exact: true }).click();
  await expect(page.getByRole('button', { name: 'Rol Barra y terraza' })).toBeHidden();

  await expect(page.getByRole('button', { name: 'Editar Dueño' })).toBeHidden();
  await press(page, 'Rol Dueño, de sistema');
  await expect(page.getByText(/^Es un rol de sistema/)).toBeVisible();
  // All 15 are granted, so a role that could be changed would have something to take away here.
  // That makes the missing button below tell something.
  await press(page, 'Equipo, 15 de 15 permisos');
  await expect(page.getByRole('switch', { name: 'Ver el equipo' })).toBeDisabled();
  await expect(page.getByRole('button', { name: /^Quitar todos/ })).toBeHidden();
});
