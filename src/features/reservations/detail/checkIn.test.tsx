/*
 * Exercises check-in and the deposit form against the demo service, from the pressed button to the
 * request and the toast. Tests play the colleague or the bad connection by changing the demo's
 * state directly or by adding switches that spoil certain requests. The first three deal with the
 * table and its open account, the other four with a deposit and whether its cash reaches the till.
 * Each one has to start a shift, because the shared cleanup ends it.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { tableId } from '#demo/seed/floor';
import { reservationId } from '#demo/seed/reservations';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { stumbleAfter } from '#tests/stumbleAfter';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { useReservation } from '@/domain/room/reservations/reservationQueries';
import type { Reservation } from '@/domain/room/reservations/types';
import { feesApart } from '@/domain/till/closingNotes';
import { ReservationActions } from './components/ReservationActions';
import { ReservationFeeSheet } from './components/ReservationFeeSheet';
import { useReservationFeeForm } from './useReservationFeeForm';

// No navigator is mounted here, so the router is replaced by one that has nowhere to go back to
// and a screen that counts as focused.
jest.mock('expo-router', () => ({
  router: { canGoBack: () => false },
  useNavigation: () => ({ isFocused: () => true }),
}));
// Refusals are written there, too.
jest.spyOn(console, 'error').mockImplementation();

const id = reservationId('Valentina Herrera');
let shift: Awaited<ReturnType<typeof startTestShift>>;
/**
 * Every toast in the order it was shown, emptied before each test so that exact comparisons hold.
 */
let toasts: AddToastOptions[];

beforeEach(() => {
  toasts = [];
  // push returns the new length, so the first toast gets the id "1" and the next one "2".
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
});
afterEach(() => shift.end());

/**
 * Reads the reservation through its query instead of taking a fixed object, so the actions follow
 * whatever a refetch brings. It renders nothing until there is data.
 */
function OpenReservation() {
  const { data } = useReservation(id);
  return data ? <ReservationActions reservation={data} /> : null;
}

/** A party that has reserved table 1 is at the door. */
async function open(email?: string) {
  shift = await startTestShift(email);
  // The party is due right now, so a press on "Check-in" doesn't first ask whether they have
  // really come.
  const startAt = shift.demo.clock.iso();
  Object.assign(shift.demo.state.reservations.get(id) ?? {}, { startAt });
  render(
    <PhoneFrame>
      <OpenReservation />
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );
  await screen.findByRole('button', { name: 'Check-in' });
}

/**
 * Writes the join straight into the demo's state. join('5', '1') points table 5 at table 1, and
 * the pair is then called "1 + 5".
 */
const join = (code: string, into: string) =>
  Object.assign(shift.demo.state.tables.get(tableId(code)) ?? {}, {
    mergedIntoTableId: tableId(into),
  });
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
/**
 * Counts the check-ins that reached the demo service, which tells a question on the screen from a
 * request already sent.
 */
const arrivals = () =>
  shift.demo.switches.received.filter(({ path }) => path.endsWith('/check-in')).length;

/**
 * findByText rejects when the title doesn't turn up in time, so awaiting this is already the
 * check.
 */
const isOpen = (title: string) => screen.findByText(title);

// Both directions matter: the party's table 1 is once the one joined to another and once the one
// that the other is joined to.
it.each([
  ['1', '2'],
  ['2', '1'],
])(
  'nobody is seated among strangers when table %s was joined to %s meanwhile',
  async (...tables) => {
    await open();
    join(...tables);
    press('Check-in');
    await isOpen('¿En qué mesa se sientan?');
    expect(toasts).toMatchObject([{ title: 'La mesa ya tiene una cuenta abierta' }]);
    expect(arrivals()).toBe(0);
    // Table 3 has to be listed first. Before the list has loaded, the next check would pass simply
    // because no table is there.
    await screen.findByRole('radio', { name: /^Mesa 3,/ });
    expect(screen.queryByRole('radio', { name: /^Mesa [12],/ })).toBeNull();
  },
);

it('asks whose the table is where guests have only ordered by its code, also of people who can’t see that', async () => {
  await open('garzon@boldo.test');
  join('5', '1');
  press('Check-in');
  await isOpen('La mesa 1 + 5 figura ocupada');
  press('Elegir otra mesa');
  await isOpen('¿En qué mesa se sientan?');
  // Declining the question has sent nothing and shown no toast. Only the second round, answered
  // with "Sentar igual", seats the party.
  expect([toasts, arrivals()]).toEqual([[], 0]);
  press('Cerrar');

  press('Check-in');
  await isOpen('La mesa 1 + 5 figura ocupada');
  press('Sentar igual');
  await waitFor(() => expect(toasts).toMatchObject([{ title: 'Check-in realizado' }]));
});

it('takes the account that the first, unheard check-in has opened for that of the party', async () => {
  await open();
  shift.demo.switches.add({ method: 'POST', path: 'reservations/*/check-in', lose: 'answer' });
  // Reading the reservation fails as well, so the app can't learn that the first check-in went
  // through. The high count outlasts repeated reads.
  shift.demo.switches.add({ path: `reservations/${id}`, times: 99, answer: { status: 503 } });
  press('Check-in');
  await waitFor(() => expect(toasts).toHaveLength(1));
  // The button is disabled while the first attempt runs, and a press on it then would do nothing.
  await waitFor(() => expect(screen.getByRole('button', { name: 'Check-in' })).toBeEnabled());
  shift.demo.switches.clear();
  press('Check-in');
  await waitFor(() => expect(toasts.at(-1)).toMatchObject({ title: 'Check-in realizado' }));
});

it('warns whoever takes the deposit of a party from which a colleague has just taken it', async () => {
  shift = await startTestShift();
  const { state, switches } = shift.demo;
  const party = state.reservations.get(reservationId('Cumpleaños de Martina Sepúlveda'));
  // Runs the form's hook without its sheet. The shift is passed as the options because it carries
  // the wrapper with the providers.
  const { result: form } = renderHook(
    () => useReservationFeeForm(party as Reservation, 'deposito', () => undefined),
    shift,
  );
  act(() => form.current.setReference(' Transferencia 4711 '));
  switches.add({
    method: 'POST',
    path: 'reservations/*/charge-deposit',
    // Used for its side effect: the deposit becomes charged just as the request comes in, after
    // the form was filled. Returning false keeps the switch itself from applying.
    when() {
      Object.assign(party ?? {}, { depositChargedAt: new Date().toISOString() });
      return false;
    },
  });
  act(() => form.current.submit());
  await waitFor(() => expect(toasts).toMatchObject([{ title: 'El cobro ya figura registrado' }]));
  const sent = switches.received.find(({ method }) => method === 'POST');
  // The amount was never typed, so the form starts with what is owed. The spaces around the
  // reference are gone.
  expect(sent?.body).toEqual({ amount: 30_000, reference: 'Transferencia 4711' });
});

const untilReady = () =>
  waitFor(() => expect(screen.getByRole('button', { name: 'Registrar depósito' })).toBeEnabled());

/** A party owes $30.000, and somebody takes it. */
async function openDeposit() {
  shift = await startTestShift();
  const { reservations } = shift.demo.state;
  const party = reservations.get(reservationId('Cumpleaños de Martina Sepúlveda')) as Reservation;
  render(
    <PhoneFrame>
      <ReservationFeeSheet reservation={party} tipo="deposito" onClose={() => undefined} />
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );
  // The till may be slow to answer.
  expect(screen.queryByText(/^Registrarlo no lo suma/)).toBeNull();
  expect(screen.getByRole('button', { name: 'Registrar depósito' })).toBeDisabled();
  await untilReady();
  // This is the very object in the demo's state, so a test can check on it what the service has
  // changed in place.
  return party;
}

it('offers to put the cash of a deposit into the till, and asks before it records less than the party owes', async () => {
  const party = await openDeposit();
  const amount = screen.getByLabelText('Monto (CLP)');
  fireEvent.changeText(screen.getByLabelText(/^Referencia/), 'Contado, lo recibió Ana');
  fireEvent.changeText(amount, '3000');
  press('Registrar depósito');
  await isOpen('¿Registrar $3.000 de $30.000?');
  press('Volver');
  fireEvent.changeText(amount, '30000');
  await untilReady();
  press('Registrar depósito');
  await isOpen('¿$30.000 entran a la caja de ahora?');
  press('Registrar ingreso');
  await waitFor(() => expect(toasts.at(-1)?.title).toBe('Ingreso de $30.000 registrado'));
  // The cash went into the till, so nothing is left over for its closing to mention.
  expect(feesApart.take({ id: SAMPLE_TILL, locationId: BRANCHES.center })).toBe(0);
  expect(party).toMatchObject({ depositAmount: '30000.00' });
  expect([...shift.demo.state.cashMovements.values()].slice(-1)).toMatchObject([
    { type: 'CASH_IN', amount: '30000.00', reason: expect.stringMatching(/^Abono de Cumpleaños/) },
  ]);
});

it('says that the cash of a recorded deposit may be missing in the till, where nobody has heard', async () => {
  await openDeposit();
  // Only the cash movement stumbles. The deposit is recorded before it, hence a success followed
  // by a doubt in the toasts.
  stumbleAfter(shift.demo.switches, { method: 'POST', path: 'pos-sessions/*/cash-movements' });
  press('Registrar depósito');
  await isOpen('¿$30.000 entran a la caja de ahora?');
  press('Registrar ingreso');
  await waitFor(() =>
    expect(toasts.map(({ title }) => title)).toEqual([
      'Depósito registrado',
      'Puede que el ingreso de $30.000 ya esté en la caja',
    ]),
  );
});

it('has the closing of the till name a deposit that whoever took it has not put there', async () => {
  await openDeposit();
  // Nobody waits to be asked until it answers.
  shift.demo.switches.add({ path: 'pos-sessions/transfer-targets', lose: 'silence' });
  press('Registrar depósito');
  await isOpen('¿$30.000 entran a la caja de ahora?');
  press('No entran');
  await waitFor(() =>
    expect(feesApart.take({ id: SAMPLE_TILL, locationId: BRANCHES.center })).toBe(30_000),
  );
});
