/*
 * Drives the settings pages in a browser and checks them against the demo service's own records,
 * which the tests read and alter directly through `demo.state`. Changing a record after a page has
 * loaded stands for a colleague at work elsewhere, and `demo.switches` or `loseAnswer` makes a
 * request go wrong. These set-ups have to come before the press that sends the request. Screen
 * texts are mostly checked first, since they show that the app has finished, and the stored
 * records after them.
 */
import { BRANCHES } from '#demo/seed/businesses';
import {
  expect,
  loseAnswer,
  openAs,
  openSheet,
  press,
  storeSession,
  test,
  wholePage,
} from './fixtures';

// Creates a branch whose answer is lost, leaves its onboarding and finds the way back to it, then
// deletes another branch and undoes that. The state of the first part stays in place for the
// second.
test('an unfinished branch waits for its owner, and a deleted one comes back', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, '/settings');
  await page.getByRole('button', { name: 'Sucursales', exact: true }).last().click();
  await expect(page.getByText('2 sucursales')).toBeVisible();

  await press(page, 'Nueva sucursal');
  await page.getByLabel('Nombre*').fill('Boldo Ñuñoa');
  // A reserved name is refused with an alert and the form stays open, so the next lines only have
  // to correct the address.
  await page.getByLabel('Dirección pública').fill('admin');
  await press(page, 'Crear sucursal');
  await expect(page.getByRole('alert')).toContainText('no puede ser un nombre reservado');
  // Spaces around it and the capital letter are there on purpose: the preview has to show the
  // address as `nunoa`, the form in which it is stored.
  await page.getByLabel('Dirección pública').fill(' Nunoa ');
  await expect(page.getByText('Va a quedar en cocina-boldo.kova.example/nunoa')).toBeVisible();
  await loseAnswer(page, '**/api/branches');
  await press(page, 'Crear sucursal');
  await expect(page).toHaveURL(/onboarding/);
  // Collects every branch of that name instead of the first, because matching an array also
  // compares its length. A second branch, made by sending the lost request again, would fail here.
  const made = [...demo.state.branches.values()].filter(({ name }) => name === 'Boldo Ñuñoa');
  expect(made).toMatchObject([{ slug: 'nunoa', storefrontEnabled: false }]);

  await press(page, 'Cerrar');
  await expect(page).not.toHaveURL(/onboarding/);
  await openAs(page, demo, '/settings/branches');
  await press(page, 'Seguir configurando');
  // The question mark is escaped twice, once for the string and once for the pattern. The id comes
  // from the stored record, so the link has to resume this very branch.
  await expect(page).toHaveURL(new RegExp(`onboarding/branch-setup\\?branchId=${made[0]?.id}`));

  await openAs(page, demo, '/settings/branches');
  await page.getByRole('button', { name: 'Boldo Centro, abierta' }).click();
  await press(page, 'Eliminar sucursal');
  // An open till is mentioned in the question, but doesn't prevent the deletion that follows.
  await expect(page.getByText(/^Tiene una caja abierta/)).toBeVisible();
  await press(page, 'Eliminar');
  await expect(page.getByText('Elegí tu sucursal')).toBeVisible();
  await expect(page.getByRole('button', { name: /Boldo Concón/ })).toBeVisible();
  await expect(page.getByRole('button', { name: /Boldo Centro/ })).toBeHidden();
  // Two refusals are prepared, yet one press ends in doubt and the next one succeeds. That works
  // if the app itself tries a second time before it tells the user.
  demo.switches.add({
    method: 'PATCH',
    path: 'branches/*/restore',
    times: 2,
    answer: { status: 503 },
  });
  await press(page, 'Deshacer');
  await expect(page.getByText('No sabemos si volvió Boldo Centro')).toBeVisible();
  // The notice of the deletion must not stay beside a message that leaves the outcome open.
  await expect(page.getByText('Sucursal eliminada')).toBeHidden();
  await press(page, 'Deshacer');
  await expect(page.getByText('Sucursal restaurada')).toBeVisible();
  await expect(page.getByRole('button', { name: /Boldo Centro/ })).toBeVisible();
});

test('whoever saves undoes nothing that a colleague has changed', async ({ page, demo }) => {
  await openAs(page, demo, '/settings/branches');
  const center = page.getByRole('button', { name: 'Boldo Centro, abierta' });
  await expect(center).toBeVisible();
  // Taken after the list has been drawn with the branch open, so that the page holds an outdated
  // value when the sheet opens. The same object is checked again at the end.
  const branch = demo.state.branches.get(BRANCHES.center);
  Object.assign(branch ?? {}, { isOpen: false });
  await center.click();
  await expect(page.getByRole('switch', { name: 'Abierta' })).not.toBeChecked();
  await page.getByLabel('Teléfono').fill('+56 2 2999 0000');
  // A code of nothing but a space has to be stored as null, not as a blank text.
  await page.getByLabel('Código').fill(' ');
  await press(page, 'Guardar cambios');
  await expect(page.getByRole('button', { name: 'Boldo Centro, cerrada' })).toBeVisible();
  expect(branch).toMatchObject({ isOpen: false, phone: '+56 2 2999 0000', code: null });

  await openAs(page, demo, '/settings/general');
  const header = page.getByLabel('Encabezado del recibo');
  const save = page.getByRole('button', { name: 'Guardar cambios' });
  await header.fill('  ');
  await expect(page.getByText('Encabezado y pie del recibo')).toBeVisible();
  await header.fill('Cocina Boldo\nMerced 480');
  const receipt = [...demo.state.tenantSettings.values()][0];
  // The footer changes behind the open form. Saving the header must neither send back the old
  // footer nor go on showing it.
  Object.assign(receipt ?? {}, { receiptFooter: '¡Vuelva pronto!' });
  demo.switches.add({
    method: 'PATCH',
    path: 'tenant-settings',
    times: 2,
    answer: { status: 503 },
  });
  await save.click();
  await expect(page.getByRole('alert')).toContainText('Puede que ya esté hecho');
  await save.click();
  await expect(page.getByText('Configuración guardada')).toBeVisible();
  await expect(save).toBeHidden();
  await expect(header).toHaveValue('Cocina Boldo\nMerced 480');
  await expect(page.getByLabel('Pie del recibo')).toHaveValue('¡Vuelva pronto!');
  // Emptying the field clears the header to null, while the colleague's footer has to survive this
  // second save as well.
  await header.fill('');
  await save.click();
  await expect(save).toBeHidden();
  expect(receipt).toMatchObject({ receiptHeader: null, receiptFooter: '¡Vuelva pronto!' });
});

test('a new key is shown once, and the log tells who changed it', async ({ page, demo }) => {
  await openAs(page, demo, '/settings/integrations');
  await press(page, 'Rotar Sistema contable');
  await press(page, 'Rotar');
  const key = openSheet(page).getByText(/^kv_live_sk_\w{32}$/);
  // Read while the sheet is open, as the full key has to be gone from the page once it closes.
  // Only its last four characters are looked for in the list.
  const secret = (await key.textContent()) ?? '';
  await press(page, 'Ya la guardé');
  await expect(openSheet(page)).toHaveCount(0);
  await expect(page.getByText(`····${secret.slice(-4)} · 2 permiso(s)`)).toBeVisible();
  await expect(wholePage(page).getByText(secret)).toHaveCount(0);
  await expect(page.getByText('90ad · 2 permiso(s) · REVOCADA')).toBeVisible();

  // A Map keeps the order of insertion, so the last entry is the newest one. Its metadata is
  // replaced by a body with a PIN and a reason, to see which of them the log shows.
  const latest = [...demo.state.auditLogs.values()].at(-1);
  Object.assign(latest ?? {}, {
    metadata: { body: { posPin: '2468', reason: 'Cambio de turno' } },
  });
  await openAs(page, demo, '/settings/audit');
  await expect(page.getByText('33 eventos')).toBeVisible();
  await press(page, 'Siguiente');
  await expect(page.getByText('Página 2 de 2')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Siguiente' })).toBeDisabled();
  // The filter is chosen on page 2 and leaves one event, so the list has to go back to its first
  // page to show it.
  await press(page, 'Crítico');
  await expect(page.getByText('1 eventos')).toBeVisible();
  await press(page, 'Llave de API · Rotate');
  await expect(openSheet(page)).toContainText('Camila Rojas');
  await expect(openSheet(page)).toContainText('Cambio de turno');
  // Comes after two texts that must be there: on a sheet that is still empty, this check would
  // pass without proving anything.
  await expect(openSheet(page)).not.toContainText('2468');
});

test('people find what their role may see, and their account without any role', async ({
  page,
  demo,
}) => {
  // Changes the person and opens an address directly, as somebody would who types it or follows an
  // old link.
  const visitAs = async (email: string, path: string) => {
    await storeSession(page, demo, email);
    await page.goto(path);
  };
  await openAs(page, demo, '/settings', 'garzon@boldo.test');
  await page.getByRole('button', { name: 'Sucursales', exact: true }).last().click();
  // Waits for the list as plain text. Without this, the count of zero buttons below could be met
  // before anything was drawn.
  await expect(page.getByText('CEN · Santiago')).toBeVisible();
  await expect(
    page.getByRole('button', { name: /Boldo Centro, abierta|Nueva sucursal/ }),
  ).toHaveCount(0);

  await visitAs('garzon@boldo.test', '/settings/apps');
  await expect(page.getByText('No tenés permiso para ver esto')).toBeVisible();
  await expect(page).not.toHaveURL(/settings\/apps/);
  // An account without a role is led from the settings to the same subject under its own account,
  // instead of being refused.
  await visitAs('nuevo@boldo.test', '/settings/sessions');
  await expect(page).toHaveURL(/account\/sessions/);
});
