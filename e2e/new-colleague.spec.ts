/*
 * Walks through the care of a team: inviting by code, taking invitations back, giving and removing
 * roles, setting exceptions to permissions, changing codes and shutting people out. The steps go
 * through the page, while the checks read both the page and `demo.state`, the store behind it.
 * Some cases are written into that store directly, such as an invitation accepted meanwhile or a
 * team with one active owner. After a lost answer, the lists of invitations, roles and exceptions
 * are compared as a whole, so a repeated write would show up as an extra entry.
 */
import type { Page } from '@playwright/test';
import { found } from '#demo/engine/refusal';
import { addException } from '#demo/flows/teamAccess';
import { BRANCHES, RESTAURANT } from '#demo/seed/businesses';
import { memberId, SAMPLE_PASSWORD } from '#demo/seed/people';
import { roleId } from '#demo/seed/roles';
import { put } from '#demo/state';
import type { PermissionKey } from '@/core/permissions/permissionKeys';
import {
  button,
  expect,
  loseAnswer,
  openAs,
  openSheet,
  press,
  storeSession,
  tapTwice,
  test,
} from './fixtures';

/**
 * The button is named after the field and its present value, as in 'Rol: Caja'. Matching the part
 * up to the colon finds it whatever is chosen now, so the same call can set a value or change it.
 */
async function choose(page: Page, field: string, option: string) {
  await page.getByRole('button', { name: `${field}: ` }).click();
  await press(page, option);
}

test('a new colleague joins by code, and can do just what the role says', async ({
  page,
  demo,
  openDevice,
}) => {
  demo.settings.signInMode = 'legacy';
  // Emptied so that the last check can expect one till in all, the newcomer's own.
  demo.state.tills.clear();
  await openAs(page, demo, '/team/invitations');
  await press(page, 'Invitar persona');
  await page.getByLabel('Correo del empleado').fill('Paz');
  await choose(page, 'Rol', 'Caja');
  await press(page, 'Crear invitación');
  await expect(page.getByRole('alert')).toContainText('Revisá el correo');
  await page.getByLabel('Correo del empleado').fill(' Paz@Correo.test');
  await press(page, 'Crear invitación');
  await expect(page.getByRole('alert')).toHaveText('Este rol requiere elegir una sucursal.');
  // The branch offers no such role: it stays chosen, and goes nowhere without its branch.
  await page.route('**/api/roles/assignable?branchId=*', (route) => route.fulfill({ json: [] }));
  await choose(page, 'Sucursal', 'Boldo Centro');
  await expect(page.getByRole('button', { name: 'Rol: Caja' })).toBeVisible();
  await loseAnswer(page, '**/api/invitations');
  await tapTwice(page, page.getByRole('button', { name: 'Crear invitación' }));

  await expect(openSheet(page)).toHaveAccessibleName('Código generado');
  // Invitations without an address are left out. An array given to `toMatchObject` must also match
  // in length, so two taps and a lost answer may leave one invitation, not two.
  const sent = [...demo.state.invitations.values()].filter(({ email }) => email !== null);
  expect(sent).toMatchObject([
    { email: 'paz@correo.test', roleId: roleId('Caja'), branchId: BRANCHES.center },
  ]);
  const code = sent[0]?.shortCode ?? '';
  await expect(openSheet(page)).toContainText(code);
  await press(page, 'Listo');
  await expect(page.getByRole('button', { name: /paz@correo\.test, Pendiente/ })).toBeVisible();

  // The code gets lost, and whoever invites her again is given the one in force. Nobody asks for the only branch.
  Object.assign(demo.state.branches.get(BRANCHES.beach) ?? {}, { isActive: false });
  await openAs(page, demo, '/team/invitations');
  await press(page, 'Nueva invitación');
  await page.getByLabel('Correo del empleado').fill('paz@correo.test');
  await choose(page, 'Rol', 'Caja');
  await press(page, 'Crear invitación');
  await expect(openSheet(page)).toContainText(code);

  const phone = await openDevice();
  await phone.goto('/join-with-code');
  // The code has to be accepted in lower case too.
  await phone.getByLabel('Código de invitación').fill(code.toLowerCase());
  await phone.getByLabel('Nombre').fill('Paz');
  await phone.getByLabel('Contraseña', { exact: true }).fill(SAMPLE_PASSWORD);
  await press(phone, 'Crear mi cuenta');
  await expect(phone.getByRole('button', { name: /Boldo Centro/ })).toBeVisible();
  await expect(phone.getByRole('button', { name: /Boldo Concón/ })).toBeHidden();

  await storeSession(phone, demo, 'paz@correo.test');
  await phone.goto('/team');
  await expect(phone.getByText('Te falta el permiso "Ver el equipo".')).toBeVisible();
  await expect(phone).not.toHaveURL('/team');
  await openAs(phone, demo, '/pos-session', 'paz@correo.test');
  await phone.getByLabel('Fondo inicial (CLP)').fill('20000');
  await press(phone, 'Abrir caja');
  await expect(phone.getByText('Caja abierta').first()).toBeVisible();
  expect([...demo.state.tills.values()]).toMatchObject([{ openingFloat: '20000.00' }]);
});

test('an invitation is taken back, unless somebody has just used it', async ({ page, demo }) => {
  // Puts a pending invitation, good for five hours, straight into the store, with the address
  // serving as id and token as well. `put` hands back the entry, which the test keeps to read or
  // change later.
  const invite = (email: string) =>
    put(demo.state.invitations, {
      id: email,
      tenantId: RESTAURANT,
      token: email,
      shortCode: 'K7PQ2MXA',
      email,
      roleId: roleId('Caja'),
      branchId: BRANCHES.center,
      expiresAt: new Date(Date.now() + 5 * 3_600_000).toISOString(),
      acceptedAt: null,
      revokedAt: null,
    });
  const [luis, ana] = ['luis@correo.test', 'ana@correo.test'].map(invite);
  await openAs(page, demo, '/team/invitations');
  async function revoke(email: string) {
    // The name must still say pending: an invitation shown as revoked or accepted is not found
    // here.
    await page.getByRole('button', { name: `${email}, Pendiente, vence en` }).click();
    await openSheet(page).getByRole('button', { name: 'Revocar' }).click();
    await page.getByRole('alertdialog').getByRole('button', { name: 'Revocar' }).click();
  }
  await revoke('luis@correo.test');
  await expect(page.getByRole('button', { name: 'luis@correo.test, Revocada' })).toBeVisible();
  expect(luis?.revokedAt).not.toBeNull();

  // Accepted after the list was loaded: the page still shows it as pending and lets the owner try,
  // so the refusal can only come once she has confirmed. Afterwards the row must read as accepted.
  Object.assign(ana ?? {}, { acceptedAt: new Date().toISOString() });
  await revoke('ana@correo.test');
  await expect(page.getByText('La invitación ya fue aceptada')).toBeVisible();
  await expect(page.getByRole('button', { name: 'ana@correo.test, Aceptada' })).toBeVisible();
});

test('an owner decides what a colleague may do, and shuts them out', async ({ page, demo }) => {
  const colleague = memberId('encargada@boldo.test');
  // A function, not a list, since the store has to be read afresh at each call and `expect.poll`
  // needs something to repeat. It gives pairs of role and branch in the order they entered the
  // map.
  const rolesHeld = () =>
    [...demo.state.roleAssignments.values()]
      .filter(({ memberId: id }) => id === colleague)
      .map(({ roleId: role, branchId }) => [role, branchId]);
  const manager = [roleId('Encargado'), BRANCHES.center];
  // With the tills in her name, shutting her out later has to warn of the one open at Centro.
  for (const till of demo.state.tills.values()) till.userId = colleague;
  await openAs(page, demo, '/team');
  await page.getByLabel('Buscar por nombre o email').fill(' cárcamo ');
  await expect(page.getByText('1 personas')).toBeVisible();
  await page.getByRole('button', { name: /^Daniela Cárcamo, Encargado/ }).click();

  await choose(page, 'Asignar rol', 'Caja');
  // Choosing the role stores nothing yet; it waits for the answer about the branch.
  expect(rolesHeld()).toEqual([manager]);
  await loseAnswer(page, '**/api/users/*/roles');
  await choose(page, '¿En qué sucursal?', 'Boldo Concón');
  await expect(page.getByText('Encargado +1')).toBeVisible();
  expect(rolesHeld()).toEqual([manager, [roleId('Caja'), BRANCHES.beach]]);
  await press(page, 'Quitar Caja');
  await press(page, 'Quitar rol');
  await expect(page.getByText('Encargado +1')).toBeHidden();
  expect(rolesHeld()).toEqual([manager]);
  // A role of the whole business has no branch to be asked for.
  await choose(page, 'Asignar rol', 'Dueño');
  await press(page, 'Quitar Dueño');
  await press(page, 'Quitar rol');
  // No text on the page is awaited after this removal, so the store is asked until it agrees.
  await expect.poll(rolesHeld).toEqual([manager]);

  await press(page, 'Agregar excepción de permiso');
  await choose(page, 'Permiso*', 'Punto de Venta · Hacer reembolsos');
  // Searching for something else after the choice must not drop the choice, though the filter no
  // longer fits it.
  await page.getByLabel('Buscar permiso').fill('KDS');
  await expect(page.getByRole('button', { name: /^Permiso\*: .*Hacer reembolsos$/ })).toBeVisible();
  await page.getByRole('switch', { name: 'Concede el permiso' }).click();
  await expect(page.getByText('Se lo quitamos aunque su rol sí lo tenga.')).toBeVisible();
  await choose(page, '¿Solo en una sucursal?', 'Boldo Centro');
  await loseAnswer(page, '**/api/users/*/permission-overrides');
  await press(page, 'Aplicar excepción');
  await expect(page.getByText('Excepción aplicada')).toBeVisible();
  await expect(page.getByText('Revoca', { exact: true })).toBeVisible();
  await expect(page.getByText('solo en Boldo Centro')).toBeVisible();
  // One exception in all despite the lost answer. The switch was turned off, hence `granted:
  // false`, and no duration was chosen, hence no expiry.
  expect([...demo.state.permissionOverrides.values()]).toMatchObject([
    { permission: 'POS_REFUND', granted: false, branchId: BRANCHES.center, expiresAt: null },
  ]);

  for (const field of ['Código nuevo (4 a 6 dígitos)', 'Repetí el código']) {
    await page.getByLabel(field).fill('7531');
  }
  await loseAnswer(page, '**/api/users/*/pin');
  await press(page, 'Cambiar código');
  await expect(page.getByText('Avisale el código ahora')).toBeVisible();
  expect(demo.state.members.get(colleague)?.pin).toBe('7531');
  await press(page, 'Revocar código');
  await press(page, 'Revocar');
  await expect(page.getByText('No tiene un código de autorización.')).toBeVisible();
  await expect(page.getByText('Avisale el código ahora')).toBeHidden();
  await press(page, 'Desactivar acceso');
  await expect(page.getByText(/Tiene una caja abierta en Boldo Centro/)).toBeVisible();
  await press(page, 'Desactivar');
  await expect(page.getByText('Sin acceso', { exact: true })).toBeVisible();
  // The code was already revoked above, so `pin: null` holds before this step; what deactivating
  // adds is `isActive: false`.
  expect(demo.state.members.get(colleague)).toMatchObject({ isActive: false, pin: null });
  await press(page, 'Activar acceso');
  await expect(page.getByText('Activo', { exact: true })).toBeVisible();
});

test('the only owner is warned, and stays one', async ({ page, demo }) => {
  const owner = memberId('duena@boldo.test');
  // All others are made inactive, which leaves her as the last one in charge. The page warns and
  // lets her confirm; the refusal comes after that, and the role stays on show.
  for (const member of demo.state.members.values()) member.isActive = member.id === owner;
  await openAs(page, demo, '/team');
  await page.getByRole('button', { name: /^Camila Rojas, / }).click();
  await press(page, 'Quitar Dueño');
  await expect(page.getByText(/solo otro administrador puede devolvértelos/)).toBeVisible();
  await press(page, 'Quitar rol');
  await expect(page.getByText('Es el último ADMIN del tenant')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Quitar Dueño' })).toBeVisible();
});

test('a manager who looks after the team changes nothing of the owner', async ({ page, demo }) => {
  const manager = found(demo.state.members.get(memberId('encargada@boldo.test')), 'the manager');
  const allow = (permission: PermissionKey) =>
    addException(demo.state, manager, { permission, granted: true, branchId: BRANCHES.center });
  allow('USERS_MANAGE_PIN');
  allow('USERS_MANAGE_PERMISSIONS');
  await openAs(page, demo, '/team', 'encargada@boldo.test');
  await page.getByRole('button', { name: /^Matías Soto, / }).click();
  await press(page, 'Agregar excepción de permiso');
  await page.getByRole('button', { name: 'Permiso*: ' }).click();
  // What she may do herself, and no more.
  const offered = (label: string) =>
    page.getByRole('button', { name: `Punto de Venta · ${label}`, exact: true });
  // This comes before the check for zero: a list not yet there would also count as zero.
  await expect(offered('Hacer reembolsos')).toHaveCount(1);
  await expect(offered('Cambiar el precio de un producto en la venta')).toHaveCount(0);
  await offered('Hacer reembolsos').click();
  // She has it at Centro only.
  await expect(button(page, '¿Solo en una sucursal?: Boldo Centro')).toBeVisible();
  await press(page, '7 días');
  await press(page, 'Aplicar excepción');
  await expect(page.getByText('Excepción aplicada')).toBeVisible();
  // A map keeps the order of insertion, so the last entry is the one just applied. '7 días' gives
  // it an expiry, where the exception without a duration has null.
  expect([...demo.state.permissionOverrides.values()].at(-1)).toMatchObject({
    memberId: memberId('caja@boldo.test'),
    permission: 'POS_REFUND',
    branchId: BRANCHES.center,
    expiresAt: expect.any(String),
  });

  // Seeing the roles must change nothing: the same refusal is expected without and with
  // `ROLES_VIEW`.
  for (const seesRoles of [false, true]) {
    if (seesRoles) allow('ROLES_VIEW');
    await openAs(page, demo, '/team', 'encargada@boldo.test');
    await page.getByRole('button', { name: /^Camila Rojas, / }).click();
    await expect(page.getByText('Su rol está por encima del tuyo')).toBeVisible();
    // These texts show that the person has loaded; the two zero counts below would pass on an
    // empty page too.
    await expect(page.getByText('Sin excepciones')).toBeVisible();
    await expect(page.getByLabel('Repetí el código')).toHaveCount(0);
    await expect(page.getByRole('button', { name: 'Agregar excepción de permiso' })).toHaveCount(0);
  }
});
