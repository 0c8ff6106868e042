/*
 * Plays the reservation screens through a service day: the calendar, the queue at the door, the
 * free hours and the rules of a branch. The tests press what guests' hosts would press, and
 * compare the screen with the records in demo.state. A colleague on another device is played by
 * writing into those records directly, without telling the page. Time runs on two clocks, one in
 * the demo and one in the page, which have to be moved together. Most tests begin with
 * startFriday, whose seeds give the counts that the later numbers build on.
 */
import type { Page } from '@playwright/test';
import { settingsOf } from '#demo/flows/reservationBook';
import { BRANCHES } from '#demo/seed/businesses';
import { tableId } from '#demo/seed/floor';
import { addQueue, addReservations, bookTheEvening, reservationId } from '#demo/seed/reservations';
import type { Demo } from '#demo/startDemo';
import {
  button,
  expect,
  holdBack,
  isPhone,
  openAs,
  openScreen,
  openSheet,
  press,
  storeSession,
  tapBeside,
  tapTwice,
  test,
} from './fixtures';

/**
 * The offset is written out, so these instants don't depend on the time zone of the machine that
 * runs the tests.
 */
const FRIDAY_LUNCH = new Date('2026-05-08T13:12:00-04:00');
const AFTER_MIDNIGHT = new Date('2026-05-09T00:10:00-04:00');
const SATURDAY_MORNING = new Date('2026-05-09T10:00:00-04:00');

/** Forty parties have reserved for this Friday, and others wait at the door. */
async function startFriday(page: Page, demo: Demo) {
  demo.clock.set(FRIDAY_LUNCH);
  // Whatever the demo started with would be added to the counts, such as the 40 on the button of
  // that Friday.
  demo.state.reservations.clear();
  for (const seed of [addReservations, bookTheEvening, addQueue]) seed(demo);
  // The page gets its clock before anything is opened, so that its first reading of the time
  // already agrees with the demo.
  await page.clock.install({ time: FRIDAY_LUNCH });
  await storeSession(page, demo, 'duena@boldo.test');
}

/**
 * Hands out the record itself, not a copy: writing into it changes what the service knows. It is
 * looked up anew on each call. An unknown name gives undefined, and the writes below that fall
 * back to an empty object then change nothing, so that the next expectation is what fails.
 */
const stored = (demo: Demo, name: string) => demo.state.reservations.get(reservationId(name));

test('a Friday of forty reservations: a deposit, an early party, one that never comes, one that moves', async ({
  page,
  demo,
}) => {
  test.slow();
  await startFriday(page, demo);
  await openScreen(page, '/reservations/calendar');
  // The dot is optional because the short name of a weekday may be written with or without it. The
  // number after the day is how many reservations it still counts, and the steps below bring it
  // down from 40 to 37.
  const friday = button(page, /^vie.? 8 · 40$/);
  await expect(friday).toHaveAttribute('aria-pressed', 'true');
  await expect(page.getByText('113 personas esperadas')).toBeVisible();

  // It can't be confirmed before its deposit is in. The browser sends that a second time by itself.
  const birthday = 'Cumpleaños de Martina Sepúlveda';
  // It is 13:12, so "en 18 min" puts this party at 13:30.
  await button(page, new RegExp(`${birthday}, 10 personas, Pendiente, en 18 min$`)).click();
  await expect(button(page, 'Confirmar reserva')).toBeDisabled();
  await button(page, 'Registrar depósito').first().click();
  const sheet = openSheet(page);
  await expect(sheet.getByLabel('Monto (CLP)')).toHaveValue('30.000');
  demo.switches.add({ method: 'POST', path: 'reservations/*/charge-deposit', lose: 'answer' });
  await sheet.getByRole('button', { name: 'Registrar depósito' }).click();
  await press(page, 'Registrar ingreso');
  await expect(page.getByText('Ingreso de $30.000 registrado')).toBeVisible();
  await expect(page.getByText('$30.000 · Cobrado el 08-05-2026')).toBeVisible();
  await expect(sheet).toHaveCount(0);

  // "Check-in" takes the place of the button, under the second tap.
  await tapTwice(page, button(page, 'Confirmar reserva'));
  await expect(page.getByText('Reserva confirmada')).toBeVisible();
  await expect(button(page, 'Check-in')).toBeEnabled();
  // Had the second tap reached "Check-in", the party would have moved on from CONFIRMED, or a
  // sheet would ask for its table.
  expect(stored(demo, birthday)?.status).toBe('CONFIRMED');

  // They come early and have no table yet.
  await press(page, 'Check-in');
  await expect(sheet).toHaveAccessibleName('¿En qué mesa se sientan?');
  await expect(sheet.getByText('La reserva todavía no tiene mesa.')).toBeVisible();
  // A missing table is asked for in the sheet. It must not come up as an error as well.
  await expect(page.getByText('Falta la mesa')).toHaveCount(0);
  // Who has reserved the first table may come any moment: it is offered last.
  const tables = sheet.getByRole('radio');
  // Table 1 is reserved for 13:00, twelve minutes ago by the clock of this test, and so its guests
  // are still expected.
  await expect(tables.last()).toHaveAccessibleName(/^Mesa 1,.*Reserva 13:00/);
  await sheet.getByRole('radio', { name: /^Mesa 3,/ }).click();
  await expect(page.getByText('Check-in realizado')).toBeVisible();
  await expect(page.getByText(/Abono pagado \$30\.000/)).toBeVisible();
  await expect(button(page, new RegExp(`${birthday}, 10 personas, Sentada`))).toBeVisible();
  expect(stored(demo, birthday)).toMatchObject({ status: 'SEATED', tableId: tableId('3') });

  await button(page, /Valentina Herrera/).click();
  await press(page, 'No vino');
  await press(page, 'Marcar no vino');
  // A party that never came no longer counts for its day: 40 becomes 39.
  await expect(button(page, /^vie.? 8 · 39$/)).toBeVisible();

  // Rows far below are drawn only when people come near them.
  const scrollOnFrom = async (row: RegExp) => {
    // The wheel turns whatever lies under the mouse, so the pointer has to be brought over the
    // list first.
    await button(page, row).hover();
    await page.mouse.wheel(0, 500);
  };
  // He comes tonight. While somebody reads so, a colleague takes the call in which he cancels.
  await scrollOnFrom(/Joaquín Paillalef/);
  await button(page, /Ricardo Bustos/).click();
  // Both steps ask before they act on a reservation that is still far off. From 13:12 to 20:00 it
  // is 6 h 48 min, shown as 7 h. "Volver" must leave the record as it was, which the check after
  // the loop proves for both.
  for (const step of ['No vino', 'Check-in']) {
    await press(page, step);
    await expect(page.getByText(/^La reserva es para las 20:00 \(en 7 h\)/)).toBeVisible();
    await press(page, 'Volver');
  }
  expect(stored(demo, 'Ricardo Bustos')?.status).toBe('CONFIRMED');
  await press(page, 'Check-in');
  // The order matters: the question is already open when the record changes, so the page confirms
  // a step that was allowed when it was asked. The service refuses it, and the page has to take
  // the new status over and drop "Check-in".
  Object.assign(stored(demo, 'Ricardo Bustos') ?? {}, { status: 'CANCELLED' });
  await press(page, 'Sentar ahora');
  await expect(page.getByText('Cambio no permitido')).toBeVisible();
  await expect(button(page, 'Check-in')).toHaveCount(0);
  await page.goBack();

  await scrollOnFrom(/Ricardo Bustos/);
  await button(page, /Familia Quilodrán/).click();
  await press(page, 'Editar reserva');
  await sheet.getByRole('button', { name: /^sáb.? 9$/ }).click();
  await sheet.getByRole('button', { name: 'Guardar cambios' }).click();
  await expect(page.getByText('Reserva actualizada')).toBeVisible();
  await expect(page.getByText('09-05-2026')).toBeVisible();
  // Only the day was pressed in the form. 00:30 UTC on the 10th is 20:30 on Saturday the 9th at
  // -04:00.
  expect(stored(demo, 'Familia Quilodrán')?.startAt).toBe('2026-05-10T00:30:00.000Z');

  // The next morning somebody asks for the fee of the party that never came.
  demo.clock.set(SATURDAY_MORNING);
  // This changes the time that the page reads without firing its timers. The page is opened anew
  // right after it, so nothing has to wait for them.
  await page.clock.setSystemTime(SATURDAY_MORNING);
  await openAs(page, demo, '/reservations/calendar');
  await press(page, 'Anteriores');
  // Of the 40, one never came, one has cancelled and one has moved to Saturday, which leaves 37.
  await expect(button(page, /^vie.? 8 · 37$/)).toHaveAttribute('aria-pressed', 'true');
  // Nobody reserves for a day that is over.
  await press(page, 'Nueva reserva');
  // The form is opened while Friday is the chosen day, and still has to start on Saturday, which
  // is today by now.
  await expect(sheet.getByRole('button', { name: /^sáb.? 9$/ })).toHaveAttribute(
    'aria-pressed',
    'true',
  );
  await sheet.getByRole('button', { name: 'Cerrar' }).click();
  await button(page, /Valentina Herrera, 4 personas, No-show/).click();
  await press(page, 'Registrar cargo por no-show');
  await sheet.getByLabel('Referencia (opcional)').fill('Transferencia 4711');
  await sheet.getByRole('button', { name: 'Registrar cargo' }).click();
  await expect(page.getByText('$10.000 · Cobrado el 09-05-2026')).toBeVisible();
  // A deposit of as much would read the same.
  expect(stored(demo, 'Valentina Herrera')?.noShowFeeChargedAt).toBeTruthy();
});

test('a device at the door shows what a colleague does, and keeps the evening after midnight', async ({
  page,
  demo,
}) => {
  await startFriday(page, demo);
  await openScreen(page, '/reservations/calendar');
  const ricardo = button(page, /Ricardo Bustos/);
  await ricardo.click();
  await expect(button(page, 'Check-in')).toBeVisible();
  await page.goBack();
  await expect(ricardo).toBeVisible();
  // Nothing is pressed in the page after this write, so the new status can reach it only by the
  // page's own asking.
  Object.assign(stored(demo, 'Ricardo Bustos') ?? {}, { status: 'SEATED' });
  // Runs the page's timers for 31 seconds without waiting that long. The list has to have asked
  // again within that time.
  await page.clock.runFor(31_000);
  await expect(button(page, /Ricardo Bustos, 2 personas, Sentada/)).toBeVisible();
  await ricardo.click();
  await expect(page.getByText('2 personas · Sentada')).toBeVisible();
  // The opened reservation has shown "Check-in" before. An outdated copy of it would still offer
  // that button.
  await expect(button(page, 'Check-in')).toHaveCount(0);
  await page.goBack();

  demo.clock.set(AFTER_MIDNIGHT);
  await page.clock.setSystemTime(AFTER_MIDNIGHT);
  // Setting the time alone fires no timers. A good minute of them lets the page notice that the
  // date has changed.
  await page.clock.runFor(61_000);
  // From 20:00 to 00:10 it is 4 h 10 min, shown as 4 h.
  await expect(button(page, /Ricardo Bustos, 2 personas, Sentada, hace 4 h$/)).toBeVisible();
  // The date has changed, but the evening is still going on, so the open calendar must not jump to
  // Saturday.
  await expect(button(page, /^vie.? 8 · 40$/)).toHaveAttribute('aria-pressed', 'true');

  // Whoever opens it only now finds them, too, before those of the new day.
  await openAs(page, demo, '/reservations');
  await expect(page.getByRole('heading', { name: /^vie.* 8/ })).toBeVisible();
  await expect(button(page, /^Reserva de Ricardo Bustos/)).toBeVisible();
  await openAs(page, demo, '/reservations/calendar');
  await expect(button(page, /^vie.? 8 · 40$/)).toBeVisible();
  // Opened afresh, the calendar starts on the new day and keeps Friday within reach. The device
  // that stayed open above did the opposite and kept Friday chosen.
  await expect(button(page, /^sáb.? 9 /)).toHaveAttribute('aria-pressed', 'true');
});

test('the queue at the door: one party more, and the first one is called and seated', async ({
  page,
  demo,
}) => {
  await startFriday(page, demo);
  await openScreen(page, '/reservations/waitlist');
  await expect(page.getByText('1 esperando hace más de 30 min')).toBeVisible();
  // The name has to match exactly, so that no longer name is counted with it. What comes back is a
  // locator that searches again at each use, which is why "doubled" below can count 2 first and 1
  // later.
  const steps = (name: string) => page.getByRole('group', { name, exact: true });

  await press(page, 'Anotar en la fila');
  const sheet = openSheet(page);
  await sheet.getByLabel('Nombre').fill('Ignacia');
  await sheet.getByRole('button', { name: 'Más personas' }).click();
  // The browser sends it a second time by itself, and the service keeps both.
  demo.switches.add({ method: 'POST', path: 'reservations/waitlist', lose: 'answer' });
  await sheet.getByRole('button', { name: 'Anotar en la fila' }).click();
  await expect(page.getByText('Agregado a la fila')).toBeVisible();
  await expect(page.getByText('Ignacia quedó dos veces en la fila')).toBeVisible();
  const doubled = steps('Ignacia');
  await expect(doubled).toHaveCount(2);
  // The later of the two entries goes, so the party keeps the better place.
  await doubled.last().getByRole('button', { name: 'Se fue' }).click();
  await press(page, 'Sacar de la fila');
  await expect(doubled).toHaveCount(1);

  // A finger beside the sheet doesn't cost the guests their place.
  await press(page, 'Anotar en la fila');
  await expect(sheet.getByLabel('Nombre')).toHaveValue('');
  await sheet.getByLabel('Nombre').fill('Benjamín');
  // This is 42 characters long: two numbers of 15, 3 between them and 9 for the note. That is two
  // over the limit.
  await sheet.getByLabel('Teléfono (opcional)').fill('+56 9 8111 2222 / +56 9 8333 4444 (marido)');
  await expect(sheet.getByText('El teléfono admite hasta 40 caracteres')).toBeVisible();
  await sheet.getByLabel('Teléfono (opcional)').fill('+56 9 8111 2222');
  await tapBeside(page);
  await press(page, 'Seguir editando');
  // The next guests stand there before the answer for these has come, and keep theirs as well.
  const letThrough = await holdBack(page, '**/reservations/waitlist');
  await sheet.getByRole('button', { name: 'Anotar en la fila' }).click();
  await sheet.getByRole('button', { name: 'Cerrar' }).click();
  await press(page, 'Anotar en la fila');
  await sheet.getByLabel('Nombre').fill('Javiera');
  await tapBeside(page);
  await press(page, 'Seguir editando');
  letThrough();
  // The button can be pressed again once the held answer is in. Only then does it mean something
  // that the name below is still "Javiera", since a late answer could have emptied the form.
  await expect(sheet.getByRole('button', { name: 'Anotar en la fila' })).toBeEnabled();
  await expect(sheet.getByLabel('Nombre')).toHaveValue('Javiera');
  await sheet.getByRole('button', { name: 'Cerrar' }).click();
  await press(page, 'Descartar');
  // What was discarded is the form for Javiera. Benjamín had been sent before that and has to be
  // in the queue.
  await expect(steps('Benjamín')).toBeVisible();

  // She has left no phone, so that nothing would reach her.
  await steps('Carolina Vera').getByRole('button', { name: 'Avisar' }).click();
  await expect(page.getByText('Carolina Vera no dejó teléfono')).toBeVisible();
  await press(page, 'Volver');

  // The next party moves up, under the second tap.
  await tapTwice(page, steps('Rodrigo Espinoza').getByRole('button', { name: 'Avisar' }));
  await expect(steps('Rodrigo Espinoza')).toHaveCount(0);
  await press(page, 'Avisados');
  // One party called, not two: the second tap didn't reach the party that moved up.
  await expect(page.getByText('1 avisados, todavía sin sentarse')).toBeVisible();
  await steps('Rodrigo Espinoza').getByRole('button', { name: 'Sentar' }).click();
  await expect(page.getByText('Nadie avisado en este momento.')).toBeVisible();
  // A Map keeps the order of entry, so the rows come in the order in which the parties were noted,
  // not by position. Those who wait are numbered 1 to 5 without a gap. Those who have left the
  // queue keep their last number, which is why 1 stands there twice and 6 belongs to the cancelled
  // double.
  const queue = [...demo.state.waitlist.values()].map(({ status, position }) => [status, position]);
  expect(queue).toEqual([
    ['SEATED', 1],
    ['WAITING', 1],
    ['WAITING', 2],
    ['WAITING', 3],
    ['WAITING', 4],
    ['CANCELLED', 6],
    ['WAITING', 5],
  ]);

  // They still need a table, before a colleague seats others there.
  await press(page, 'Elegir mesa');
  await expect(page.getByRole('heading', { name: 'Mesas y Salón' })).toBeVisible();
});

test('somebody on the phone hears what is free, and gets it', async ({ page, demo }) => {
  await startFriday(page, demo);
  await openScreen(page, '/reservations/availability');
  await expect(button(page, /^vie.? 8$/)).toHaveAttribute('aria-pressed', 'true');
  // The screen was left open, and nobody can come on the day before.
  demo.clock.set(SATURDAY_MORNING);
  await page.clock.setSystemTime(SATURDAY_MORNING);
  // The page was not opened anew, so its own timers have to find out that Friday is over and
  // choose Saturday.
  await page.clock.runFor(61_000);
  await expect(button(page, /^sáb.? 9$/)).toHaveAttribute('aria-pressed', 'true');
  await expect(page.getByText('7 de 7 turnos con lugar')).toBeVisible();
  await button(page, '20:30, 50 libres').click();
  const sheet = openSheet(page);
  await sheet.getByLabel('Cliente').fill('Ana Rojas');
  await sheet.getByRole('button', { name: 'Crear reserva' }).click();
  // The form is sent with the party size it starts with. Two seats fewer are free at 20:30, 48
  // instead of 50, and the list shows it without being opened again.
  await expect(button(page, '20:30, 48 libres')).toBeVisible();

  // The master switch of the branch leaves nothing to offer.
  const branch = demo.state.branches.get(BRANCHES.center);
  // Changed in the stored branch while the page is open. Choosing another day afterwards makes the
  // page show hours that it hasn't shown yet.
  if (branch) branch.settings.reservationsEnabled = false;
  await button(page, /^dom.? 10$/).click();
  await expect(page.getByText(/^Sin turnos para esta fecha/)).toBeVisible();
});

test('rules are saved as typed, and only for the branch that they were read from', async ({
  page,
  demo,
}) => {
  test.skip(isPhone(page), 'There the way to the other branch is another one.');
  // Gives the settings that the demo itself works with, so an assignment to them counts as stored
  // at once. The test uses this to prepare both branches and later to play the colleague.
  const rulesOf = (branchId: string) => settingsOf(demo.state, branchId);
  rulesOf(BRANCHES.center).reservationDepositAmount = '15000.00';
  // The two branches get different lengths, so that a value carried over from one to the other
  // would be seen.
  rulesOf(BRANCHES.beach).reservationSlotDurationMinutes = 120;
  await openAs(page, demo, '/reservations/settings');
  const slots = page.getByRole('group', { name: 'Duración de cada bloque' });
  const minutes = page.getByLabel('Minutos');
  await expect(page.getByLabel('Monto del depósito (CLP)')).toHaveValue('15.000');
  await slots.getByRole('button', { name: 'Otro' }).click();
  await expect(minutes).toHaveValue('90');
  // The comma is the decimal sign here and the dot groups thousands: "1,5" is no whole number,
  // while "1.000" further down is a thousand minutes, or 16 h 40.
  await minutes.fill('1,5');
  await expect(page.getByText('Va un número entero.')).toBeVisible();
  await minutes.fill('5');
  await expect(page.getByText('El mínimo es 15.')).toBeVisible();
  await expect(button(page, 'Revisá los datos')).toBeDisabled();
  await minutes.fill('2 horas');
  await expect(page.getByText('Va en minutos, no en “horas”.')).toBeVisible();
  await minutes.fill('1.000');
  await expect(page.getByText(/en bloques de 16 h 40/)).toBeVisible();
  // A colleague has the same page open, and saves first.
  rulesOf(BRANCHES.center).maxReservationPartySize = 20;
  await press(page, 'Guardar cambios');
  await expect(button(page, 'Sin cambios')).toBeDisabled();
  // The page was read before the colleague's 20 was stored. It survives only if saving sends the
  // changed field and not the whole form. The deposit also keeps its stored spelling, although the
  // page shows it as 15.000.
  expect(rulesOf(BRANCHES.center)).toMatchObject({
    reservationSlotDurationMinutes: 1000,
    maxReservationPartySize: 20,
    reservationDepositAmount: '15000.00',
  });

  // Left unsaved on purpose: the change of branch has to ask first, and the 75 must not turn up in
  // the other branch.
  await minutes.fill('75');
  await page.getByRole('button', { name: 'Cambiar de sucursal' }).last().click();
  await page.getByRole('dialog').getByRole('button', { name: 'Boldo Concón' }).click();
  await press(page, 'Descartar');
  await expect(page.getByRole('heading', { name: 'Agenda de reservas' })).toBeVisible();
  const menu = page.getByRole('navigation', { name: 'Reservas' });
  await menu.getByRole('button', { name: 'Configuración' }).click();
  await expect(slots.getByRole('button', { name: '2 h' })).toHaveAttribute('aria-pressed', 'true');
  // Right after loading there is nothing to save, so neither the 75 nor the thousand minutes of
  // the first branch have come along.
  await expect(button(page, 'Sin cambios')).toBeDisabled();
  await page.getByRole('switch', { name: 'Lista de espera' }).click();
  await press(page, 'Guardar cambios');
  await expect(button(page, 'Sin cambios')).toBeDisabled();
  expect(rulesOf(BRANCHES.beach)).toMatchObject({
    waitlistEnabled: false,
    reservationSlotDurationMinutes: 120,
  });
  // The switch was turned off for the other branch, and this one must not follow.
  expect(rulesOf(BRANCHES.center).waitlistEnabled).toBe(true);
});
