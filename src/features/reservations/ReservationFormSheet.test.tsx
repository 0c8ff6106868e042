/*
 * Runs the reservation form against the demo service, from opening the sheet to the request it
 * sends and the toast it raises. Each test starts a shift, moves the branches to a time zone,
 * changes the demo's tables or reservations in place, and then opens the sheet. Checks read three
 * things: the bodies the demo received, the calls of onSuccess and the collected toasts. The zone
 * must have arrived before the sheet opens, as its times are worked out by the clock of the
 * branch. The last test also covers the slot list, which gives the same reason when no table is in
 * service.
 */
import '@/core/device/writeBehindStorage';
import {
  act,
  fireEvent,
  render,
  renderHook,
  screen,
  waitFor,
  within,
} from '@testing-library/react-native';
import type { ComponentProps } from 'react';
import { found } from '#demo/engine/refusal';
import { tableId } from '#demo/seed/floor';
import { reservationId } from '#demo/seed/reservations';
import { put } from '#demo/state';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { branchKeys } from '@/core/cache/queryKeys';
import { addDays } from '@/core/dates/calendarDate';
import { todayIsoInTz, zonedWallTimeToUtcIso } from '@/core/dates/dates';
import { setToastAdapter } from '@/core/notices/addToast';
import { useZoneHere } from '@/domain/branches/branchZone';
import { SlotList } from './availability/components/SlotList';
import { useAvailabilityCheck } from './availability/useAvailabilityCheck';
import { ReservationFormSheet } from './ReservationFormSheet';
// The sheet loads it on demand, which may take longer than a test waits.
import './form/ReservationForm';

/** No clock of the device shows what this one does. */
const ZONE = 'Pacific/Auckland';
/**
 * Three days ahead by the branch's calendar, so that none of the times used below has passed yet.
 */
const day = addDays(todayIsoInTz(ZONE), 3);
/**
 * Turns a wall time of that day into the UTC instant which the service stores and the requests
 * carry.
 */
const at = (time: string) => zonedWallTimeToUtcIso(day, time, ZONE);

let shift: Awaited<ReturnType<typeof startTestShift>>;
let toasts: (string | undefined)[];
const onSuccess = jest.fn();

// The shift comes first, because moving the branch needs its demo state and its wrapper. The
// toasts start empty for each test, as the checks compare the whole list.
beforeEach(async () => {
  jest.spyOn(console, 'error').mockReturnValue();
  shift = await startTestShift();
  await moveBranch(ZONE);
  toasts = [];
  // The adapter has to return a string. As push gives the new length, the first toast returns "1"
  // and the second "2".
  setToastAdapter({ add: ({ title }) => String(toasts.push(title)) });
});
// Forgets the calls of onSuccess, which the tests share, or their counts would add up. The result
// of end is returned so that Jest waits for it if it is a promise.
afterEach(() => {
  jest.clearAllMocks();
  return shift.end();
});

/** The clocks of its business show another time. */
async function moveBranch(timeZone: string) {
  // Changes the demo's own records, so the next read of the branches answers with the new zone.
  for (const branch of shift.demo.state.branches.values()) Object.assign(branch, { timeZone });
  await queryClient.invalidateQueries({ queryKey: branchKeys.all });
  // Mounted only to wait until the zone has come through the cache. Without this wait, the sheet
  // could open with the zone from before.
  const { result, unmount } = renderHook(useZoneHere, { wrapper: shift.wrapper });
  await waitFor(() => expect(result.current).toBe(timeZone));
  unmount();
}

/**
 * The form is ready once the text with "máx." is there. As onClose does nothing and onSuccess is a
 * mock, the sheet stays open after saving, and some tests save again.
 */
async function open(props: Partial<ComponentProps<typeof ReservationFormSheet>>) {
  render(
    <PhoneFrame>
      <ReservationFormSheet {...props} onSuccess={onSuccess} onClose={() => undefined} />
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );
  await screen.findByText(/máx\./);
}

const button = (name: string) => screen.getByRole('button', { name });
const press = (name: string) => fireEvent.press(button(name));
const write = (label: string, text: string) =>
  fireEvent.changeText(screen.getByLabelText(label), text);
/**
 * The bodies of the calls with this method, in the order the demo received them.
 */
const sent = (method: string) =>
  shift.demo.switches.received.filter((call) => call.method === method).map(({ body }) => body);

test('a free slot between the half hours is booked once, on the clock of the branch', async () => {
  await open({
    defaultStartAt: at('12:45'),
    defaultEndAt: at('14:30'),
    defaultTableId: tableId('5'),
    defaultTableLabel: '5',
    maxPartySize: 1,
  });
  expect(screen.getByText('Mesa 5')).toBeVisible();
  expect(button('12:45')).toBeSelected();
  expect(screen.getByText('Termina a las 14:30')).toBeVisible();
  expect(screen.getByText('Esta mesa admite 1 persona.')).toBeVisible();
  // The table admits one person, and the request below has to carry a party of 1.
  press('Menos personas');
  expect(screen.getByText('Nombre requerido')).toBeVisible();
  // The spaces around the name are there on purpose: the request must have it trimmed.
  write('Cliente', ' Ana Rojas ');
  // Both presses share one act, so the second comes before the first can redraw the button as
  // disabled. The form has to hold back the second by other means, and exactly one POST may
  // arrive.
  act(() => {
    press('Crear reserva');
    press('Crear reserva');
  });
  await waitFor(() => expect(onSuccess).toHaveBeenCalledTimes(1));
  expect(sent('POST')).toEqual([
    {
      customerName: 'Ana Rojas',
      partySize: 1,
      startAt: at('12:45'),
      endAt: at('14:30'),
      tableId: tableId('5'),
    },
  ]);
  expect(toasts).toEqual(['Reserva creada']);
});

test('a party that is late can still get a note, and moves only to a time that is offered', async () => {
  const reservation = shift.demo.state.reservations.get(reservationId('Valentina Herrera'));
  if (!reservation) throw new Error('Nobody has reserved.');
  // Begun 20 minutes ago and ending in 70, so it lasts 90 minutes and its start is already past.
  const begun = new Date(Date.now() - 20 * 60_000).toISOString();
  const later = new Date(Date.now() + 70 * 60_000).toISOString();
  Object.assign(reservation, { startAt: begun, endAt: later });
  // A copy, so that the form's starting values don't change along with the demo's record.
  await open({ reservation: { ...reservation } });
  write('Teléfono (opcional)', '');
  write('Notas (opcional)', 'Llegan tarde');
  press('Guardar cambios');
  await waitFor(() => expect(onSuccess).toHaveBeenCalledTimes(1));
  // Just the changed fields are sent. An emptied phone becomes null, and the past start is left
  // out, which lets the note be saved.
  expect(sent('PATCH')).toEqual([{ customerPhone: null, notes: 'Llegan tarde' }]);

  // The first button is today, so the third is two days on, the same day that next works out
  // below.
  const [, , inTwoDays] = within(screen.getByLabelText('Fecha')).getAllByRole('button');
  if (inTwoDays) fireEvent.press(inTwoDays);
  press('21:30');
  press('2 h');
  press('Guardar cambios');
  await waitFor(() => expect(onSuccess).toHaveBeenCalledTimes(2));
  const next = addDays(todayIsoInTz(ZONE), 2);
  // The second PATCH. Two hours from 21:30 end at 23:30 on the same day.
  expect(sent('PATCH')[1]).toMatchObject({
    startAt: zonedWallTimeToUtcIso(next, '21:30', ZONE),
    endAt: zonedWallTimeToUtcIso(next, '23:30', ZONE),
  });
});

test('a reservation whose table others have by then takes the smallest one that is left, once people agree', async () => {
  const { reservations, tables } = shift.demo.state;
  const own = found(reservations.get(reservationId('Ricardo Bustos')), 'the reservation');
  reservations.clear();
  // Books a party of 4 for two hours: "13:00" gives 13 + 2, so it ends at "15:00". The start has
  // to be a full hour, no later than 21:00, for the end to stay on the same day.
  const book = (id: string, code: string, start: string, status = own.status) =>
    put(reservations, {
      ...{ ...own, id, status, partySize: 4, tableId: tableId(code) },
      ...{ startAt: at(start), endAt: at(`${Number(start.slice(0, 2)) + 2}:00`) },
    });
  const moved = book(own.id, '1', '13:00');
  // At 20:00 the party of 4 looks for a table until 22:00. Table 1 is booked for those hours, and
  // table 3 is occupied from 19:00 to 21:00. The cancelled booking doesn't hold table 4, which has
  // 4 seats, and table 6 is free with 8. The smallest one left is therefore table 4.
  book('same table', '1', '20:00');
  book('still there', '3', '19:00', 'SEATED');
  book('has cancelled', '4', '20:00', 'CANCELLED');
  // Takes the other tables out of service, so that only these four can be proposed.
  for (const { id } of tables.values()) {
    const isLeft = ['1', '3', '4', '6'].some((code) => tableId(code) === id);
    Object.assign(tables.get(id) ?? {}, { isActive: isLeft, seats: id === tableId('6') ? 8 : 4 });
  }
  // Only today: by then they stand alone again.
  Object.assign(tables.get(tableId('4')) ?? {}, { mergedIntoTableId: tableId('3') });
  await open({ reservation: { ...moved } });
  press('20:00');
  press('Guardar cambios');
  await screen.findByText('¿La reserva pasa a la mesa 4?');
  // Declining must save nothing: no toast appears, and the button can be pressed again.
  press('Volver');
  await waitFor(() => expect(button('Guardar cambios')).toBeEnabled());
  expect(toasts).toEqual([]);

  press('Guardar cambios');
  fireEvent.press(await screen.findByRole('button', { name: 'Pasar a la mesa 4' }));
  await waitFor(() => expect(onSuccess).toHaveBeenCalledTimes(1));
  // Reads the demo's record itself, so this shows what was stored and not just what was sent.
  expect(moved).toMatchObject({ tableId: tableId('4'), startAt: at('20:00') });
  expect(toasts).toEqual(['Reserva actualizada']);

  // Now nothing but the largest is left, and somebody else has it.
  Object.assign(moved, { tableId: tableId('1'), startAt: at('13:00'), endAt: at('15:00') });
  // The form still asks for 20:00 to 22:00. Table 4 is booked for just those hours, and table 6
  // from 21:00 overlaps the last one. With no table to propose, the conflict is told without a
  // question.
  book('a colleague took it', '4', '20:00');
  book('large party', '6', '21:00');
  press('Guardar cambios');
  await waitFor(() => expect(toasts.at(-1)).toBe('Horario ocupado'));
  expect(screen.queryByText(/^¿La reserva pasa/)).toBeNull();
});

test('late in the evening a new reservation starts at the next time that is offered', async () => {
  // Whatever the time, the clocks of this zone show nine in the evening and some minutes.
  const ahead = ((21 - new Date().getUTCHours() + 36) % 24) - 12;
  // The signs of the Etc zones are reversed. At 15 UTC, ahead is (42 % 24) - 12 = 6, and Etc/GMT-6
  // runs six hours ahead, at 21. At 3 UTC it is -6, and Etc/GMT+6 also shows 21.
  const zone = `Etc/GMT${ahead > 0 ? '-' : '+'}${Math.abs(ahead)}`;
  await moveBranch(zone);
  await open({});
  const [next] = within(screen.getByLabelText('Hora de inicio')).getAllByRole('button');
  if (!next) throw new Error('No time is offered.');
  expect(next).toBeSelected();
  // The time is read from the button, as the minutes of the real clock decide which one is offered
  // first.
  const time = within(next).getByText(/^2[23]:/).props.children;
  write('Cliente', 'Ana Rojas');
  press('Crear reserva');
  const startAt = zonedWallTimeToUtcIso(todayIsoInTz(zone), time, zone);
  await waitFor(() => expect(sent('POST')).toMatchObject([{ startAt }]));

  // On another day the evening's limit no longer applies, and the usual 20:00 is selected again.
  const [, tomorrow] = within(screen.getByLabelText('Fecha')).getAllByRole('button');
  if (tomorrow) fireEvent.press(tomorrow);
  expect(button('20:00')).toBeSelected();
});

/**
 * The hook can only run inside a component, so this one joins it to the list.
 */
const Slots = () => <SlotList check={useAvailabilityCheck()} />;

test('a branch without a table in service says so, instead of blaming the hour', async () => {
  const none = 'Todavía no hay mesas configuradas en esta sucursal.';
  for (const table of shift.demo.state.tables.values()) table.isActive = false;
  await open({});
  expect(await screen.findByText(none)).toBeVisible();
  screen.unmount();

  render(<Slots />, { wrapper: shift.wrapper });
  expect(await screen.findByText(none)).toBeVisible();
  screen.unmount();

  // Now both reasons hold, as the tables are still out of service. The cache is emptied so that
  // the settings are read anew, and the switched-off reservations must win over the missing
  // tables.
  shift.setBranch({ reservationsEnabled: false });
  queryClient.clear();
  await open({});
  expect(await screen.findByText(/^Las reservas están apagadas/)).toBeVisible();
  expect(screen.queryByText(none)).toBeNull();
});
