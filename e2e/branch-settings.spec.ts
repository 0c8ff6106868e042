/*
 * Changes branch settings, taxes, ways to pay, opening hours and tickets in a browser, and checks
 * what the demo service receives and keeps. Several tests let two parties work at once, either as
 * two devices or by writing to `demo.state` while a page is open. What they guard is that a save
 * carries only what was changed, that unsaved entries outlive news from elsewhere, and that a
 * repeated request does no harm. Where a page must notice a change by itself, its clock is
 * installed before it opens and then moved on by a minute.
 */
import type { Page } from '@playwright/test';
import { BRANCHES } from '#demo/seed/businesses';
import type { Demo } from '#demo/startDemo';
import { openDetails, pickDish } from './cart';
import {
  expect,
  isPhone,
  loseAnswer,
  openAs,
  openSheet,
  press,
  storeSession,
  tapTwice,
  test,
} from './fixtures';

/**
 * Gives the record the service works on, so tests can both read it and write to it as if a
 * colleague had saved. Without a branch it means the one in the center.
 */
const settingsOf = (demo: Demo, branchId = BRANCHES.center) => {
  const branch = demo.state.branches.get(branchId);
  if (!branch) throw new Error('No such branch.');
  return branch.settings;
};

/**
 * Bodies come in the order of arrival, from all devices and for all branches. Opening hours are
 * not among them, as they go to the branch itself and not to a path ending in '/settings'.
 */
const settingsSent = (demo: Demo) =>
  demo.switches.received
    .filter(({ method, path }) => method === 'PATCH' && path.endsWith('/settings'))
    .map(({ body }) => body);

const flip = (page: Page, name: string) => page.getByRole('switch', { name, exact: true }).click();
const field = (page: Page, name: string) => page.getByLabel(name, { exact: true });

test('two people edit the settings of one branch, and each finds what both have changed', async ({
  page: owner,
  openDevice,
  demo,
}) => {
  // Both people must start from the same values, so this comes before either page opens. The
  // amount is kept as text with decimals, '10000.00', and shown as '10.000'.
  Object.assign(settingsOf(demo), {
    largeDiscountAmountThreshold: '10000.00',
    notifyEmail: 'a@b.cl',
  });
  await owner.clock.install();
  await openAs(owner, demo, '/settings/branch');
  const manager = await openDevice();
  await manager.clock.install();
  await openAs(manager, demo, '/settings/branch', 'encargada@boldo.test');

  const discount = 'Descuento grande — monto (CLP)';
  await expect(field(owner, discount)).toHaveValue('10.000');
  // This stays unsaved while the manager saves other fields, so the refresh has to merge around
  // it.
  await field(owner, discount).fill('25.000');
  await expect(owner.getByText('Cambios sin guardar')).toBeVisible();

  await flip(manager, 'El cajero puede abrir caja');
  await expect(manager.getByText('Ajustes guardados')).toBeVisible();
  // An emptied address is sent as null, not as empty text, and goes out in one request with the
  // choice of 'A ciegas', which becomes 'BLIND'.
  await field(manager, 'Correo del gerente').fill('');
  await manager.getByRole('radio', { name: 'A ciegas' }).click();
  await press(manager, 'Guardar cambios');
  await expect(manager.getByText('Ajustes operativos')).toBeVisible();

  // What the owner touched waits; the rest follows within a minute.
  await owner.clock.fastForward('01:00');
  await expect(owner.getByRole('switch', { name: 'El cajero puede abrir caja' })).not.toBeChecked();
  await expect(field(owner, 'Correo del gerente')).toHaveValue('');
  await expect(field(owner, discount)).toHaveValue('25.000');

  // A switch saves itself beside what is not saved yet.
  await flip(owner, 'KDS activo');
  // Unlike the manager's switch above, this one asks before it saves.
  await press(owner, 'Aplicar cambio');
  await expect.poll(() => settingsOf(demo).kdsEnabled).toBe(false);
  // 24 is the first hour past the range. It and the malformed address are tried one at a time, so
  // that each is shown to block saving by itself.
  await field(owner, 'Hora en que empieza la jornada (0-23)').fill('24');
  await expect(owner.getByText('Poné una hora entre 0 y 23')).toBeVisible();
  await expect(owner.getByRole('button', { name: 'Guardar cambios' })).toBeDisabled();
  await field(owner, 'Hora en que empieza la jornada (0-23)').fill('6');
  await field(owner, 'Correo del gerente').fill('pedro arroba correo');
  await expect(owner.getByText('no parece una dirección válida')).toBeVisible();
  await expect(owner.getByRole('button', { name: 'Guardar cambios' })).toBeDisabled();
  await field(owner, 'Correo del gerente').fill('');
  await loseAnswer(owner, '**/settings');
  // The double tap may not add a request of its own: with the lost answer repeated once, exactly
  // two equal bodies are expected below.
  await tapTwice(owner, owner.getByRole('button', { name: 'Guardar cambios' }));
  await expect(owner.getByText('Ajustes operativos')).toBeVisible();

  // The typed '25.000' is sent as the number 25000. The address is missing because emptying it
  // brought it back to the null that the manager had saved, which is no change.
  const mine = { largeDiscountAmountThreshold: 25_000, businessDayStartHour: 6 };
  expect(settingsSent(demo)).toEqual([
    { cashierCanOpenSession: false },
    { notifyEmail: null, cashCloseMode: 'BLIND' },
    { kdsEnabled: false },
    mine,
    // The answer to the first one was lost.
    mine,
  ]);
  await manager.clock.fastForward('01:00');
  await expect(field(manager, discount)).toHaveValue('25.000');
  await expect(manager.getByRole('switch', { name: 'KDS activo' })).not.toBeChecked();
});

test('a till follows what is set elsewhere within a minute', async ({
  page: till,
  openDevice,
  demo,
}) => {
  await till.clock.install();
  await openAs(till, demo, '/pos', 'encargada@boldo.test');
  await pickDish(till);

  const office = await openDevice();
  await openAs(office, demo, '/settings/taxes');
  await press(office, 'IVA se agrega');
  await press(office, 'Guardar');
  await expect(office.getByText('Ajustes guardados')).toBeVisible();
  // Waits until nothing is left to save, because the next step leaves this page.
  await expect(office.getByRole('button', { name: 'Guardar' })).toBeHidden();
  await openAs(office, demo, '/settings/payment-methods');
  await flip(office, 'Transferencia');
  await expect(office.getByRole('switch', { name: 'Transferencia' })).not.toBeChecked();

  await till.clock.fastForward('01:00');
  await openDetails(till);
  // The dish was picked before the tax setting changed, so the amount on this button shows that an
  // order already begun is worked out anew.
  await press(till, 'Cobrar · $10.591');
  await expect(openSheet(till).getByRole('radio', { name: 'Efectivo' })).toBeVisible();
  // Absence means something only once the list is there, which is why cash is looked for first.
  await expect(openSheet(till).getByRole('radio', { name: 'Transferencia' })).toHaveCount(0);

  // The till that they shared is the cashier's.
  await openAs(office, demo, '/settings/branch');
  await flip(office, 'Una caja por cajero');
  // The service must have the new value before the till's clock moves on, or the till could fetch
  // the old one and not ask again.
  await expect.poll(() => settingsOf(demo).allowMultipleOpenSessions).toBe(true);
  await till.clock.fastForward('01:00');
  await expect(till.getByRole('button', { name: 'Abrir caja' })).toBeVisible();
});

test('what was typed for one branch is never saved for another', async ({ page, demo }) => {
  test.skip(isPhone(page), 'The same page behind another menu.');
  // Gives the second branch an address of its own, so that a draft carried over from the first
  // would show.
  settingsOf(demo, BRANCHES.beach).notifyEmail = 'concon@boldo.test';
  await storeSession(page, demo, 'duena@boldo.test');
  await page.goto('/settings/branch');
  await field(page, 'Correo del gerente').fill('centro@boldo.test');
  await page.getByRole('button', { name: 'Cambiar de sucursal' }).first().click();
  await openSheet(page).getByRole('button', { name: 'Boldo Concón' }).click();
  await press(page, 'Descartar');
  await expect(page).toHaveURL('/settings/apps/pos');
  await press(page, 'Datos de la sucursal');
  await expect(field(page, 'Correo del gerente')).toHaveValue('concon@boldo.test');
  // '12,5' may be a decimal or two numbers. The page has to refuse it and not save 10, 12 and 5,
  // while '10,15,20' is clear and comes back with spaces.
  await field(page, 'Porcentajes sugeridos').fill('10, 12,5');
  await expect(page.getByText(/^Van enteros de 1 a 100/)).toBeVisible();
  await expect(page.getByRole('button', { name: 'Guardar cambios' })).toBeDisabled();
  await field(page, 'Porcentajes sugeridos').fill('10,15,20');
  await press(page, 'Guardar cambios');
  await expect(page.getByText('Ajustes operativos')).toBeVisible();
  await expect(field(page, 'Porcentajes sugeridos')).toHaveValue('10, 15, 20');
  expect(settingsOf(demo, BRANCHES.beach)).toMatchObject({
    notifyEmail: 'concon@boldo.test',
    tipsSuggestedPercents: [10, 15, 20],
  });
  // The first branch keeps its values: the discarded address did not reach it, nor did the
  // percentages typed after the change of branch.
  expect(settingsOf(demo)).toMatchObject({ notifyEmail: null, tipsSuggestedPercents: [10, 15] });
});

test('a branch opens on Mondays, too', async ({ page, demo }) => {
  const hours = () => demo.state.branches.get(BRANCHES.center)?.openingHoursJson;
  const before = hours() as { weekly: object };
  await openAs(page, demo, '/settings/branch');
  await press(page, 'Horarios de atención');
  await press(page, 'Agregar franja a Lunes');
  const opening = field(page, 'Apertura Lunes, franja 1');
  // No such time exists, so the press must leave the stored hours as they were.
  await opening.fill('25:00');
  await press(page, 'Guardar horarios');
  await expect(page.getByText('Revisá el horario')).toBeVisible();
  expect(hours()).toEqual(before);
  await opening.fill('10:00');
  // A colleague is at another day.
  const sun = [{ open: '12:00', close: '16:00' }];
  // Copies both levels, so `before` keeps the old week and only Sunday differs.
  const changed = { ...before, weekly: { ...before.weekly, sun } };
  Object.assign(demo.state.branches.get(BRANCHES.center) ?? {}, { openingHoursJson: changed });
  // The first save and its repetition both fail. After that the page shows the colleague's Sunday
  // but still holds the Monday typed here, and the second press saves the two together.
  demo.switches.add({ method: 'PATCH', path: 'branches/*', times: 2, answer: { status: 503 } });
  await press(page, 'Guardar horarios');
  await expect(field(page, 'Apertura Domingo, franja 1')).toHaveValue('12:00');
  await expect(opening).toHaveValue('10:00');
  await press(page, 'Guardar horarios');
  await expect(page.getByText('Horario de atención guardado')).toBeVisible();
  // Nobody typed 18:00: it is the closing time a newly added window starts with.
  expect(hours()).toEqual({
    ...changed,
    weekly: { ...changed.weekly, mon: [{ open: '10:00', close: '18:00' }] },
  });

  // Two shifts end alike, until one of them ends later.
  await press(page, 'Agregar turno nocturno a Lunes');
  await press(page, 'Agregar turno nocturno a Lunes');
  // Tuesday has a second window, too.
  await field(page, 'Cierre Martes, franja 2').first().fill('03:00');
  // A list asks for exactly two notes in this order: the shift that now ends at 03:00 and the one
  // still ending at 02:00.
  await expect(page.getByText(/continúa el turno de lunes/)).toHaveText([/03:00/, /02:00/]);
});

test('the ticket loses its footer, and a way to pay comes and goes', async ({ page, demo }) => {
  const { paymentMethods } = demo.state;
  await openAs(page, demo, '/settings/apps/pos');
  await press(page, 'Impresión');
  // A footer of nothing but a space counts as empty and is stored as null.
  await field(page, 'Texto al final').fill(' ');
  await press(page, 'Grande');
  const saving = { method: 'PATCH', path: 'branches/*/settings', delayMs: 500 };
  // One refusal is enough here, since a 422 is not repeated as a 503 is.
  demo.switches.add({ ...saving, answer: { status: 422 } });
  await press(page, 'Guardar');
  await expect(page.getByText(/Solicitud rechazada/)).toBeVisible();
  await press(page, 'Venta');
  // Going back with unsaved entries asks first. After staying, the footer and the size typed
  // earlier must still be there to be saved.
  await page.goBack();
  await press(page, 'Seguir editando');
  await press(page, 'Impresión');
  // A colleague is at it, too.
  settingsOf(demo).ticketHeaderText = 'Boldo del Centro';
  // The page opened before the colleague wrote the header. Sending the whole form would put the
  // old header back, so only the changed fields may go out.
  await press(page, 'Guardar');
  await expect(page.getByRole('button', { name: 'Guardar' })).toBeHidden();
  await expect(field(page, 'Texto al inicio')).toHaveValue('Boldo del Centro');
  await expect(field(page, 'Texto al final')).toHaveValue('');
  expect(settingsOf(demo)).toMatchObject({
    ticketHeaderText: 'Boldo del Centro',
    ticketFooterText: null,
    kitchenTicketFontSize: 'LARGE',
  });

  // Two failures cover the request and its repetition, so the error reaches the person.
  demo.switches.add({
    method: 'PATCH',
    path: 'branches/*/settings',
    times: 2,
    answer: { status: 503 },
  });
  const kitchenTicket = page.getByRole('switch', { name: 'Comanda al enviar a cocina' });
  await kitchenTicket.click();
  await expect(page.getByText(/^Si la apagas, cocina deja de recibir/)).toBeVisible();
  await press(page, 'Aplicar cambio');
  await expect(page.getByText(/^Error en el servidor/).first()).toBeVisible();
  // The switch has to return to what the service still holds.
  await expect(kitchenTicket).toBeChecked();

  await openAs(page, demo, '/settings/payment-methods');
  const count = paymentMethods.size;
  await press(page, 'Nuevo');
  await press(page, 'Crear método');
  await expect(page.getByRole('alert')).toHaveText('El nombre es obligatorio.');
  await field(page, 'Nombre*').fill(' Cheque ');
  await openSheet(page).getByRole('button', { name: 'Otro' }).click();
  await loseAnswer(page, '**/pos-payment-methods');
  await tapTwice(page, page.getByRole('button', { name: 'Crear método' }));
  await expect(page.getByRole('switch', { name: 'Cheque' })).toBeChecked();
  // Neither the second tap nor the repetition after the lost answer may create another 'Cheque'.
  expect(paymentMethods.size).toBe(count + 1);

  await flip(page, 'Cheque');
  await expect(page.getByRole('button', { name: 'Configurar recargo de Cheque' })).toBeHidden();
  await press(page, 'Cheque, activo');
  await press(page, 'Eliminar método');
  await press(page, 'Eliminar');
  // The sheet has to be gone first, as its own text could name the method and spoil the count that
  // follows.
  await expect(openSheet(page)).toHaveCount(0);
  await expect(page.getByText('Cheque')).toHaveCount(0);
});
