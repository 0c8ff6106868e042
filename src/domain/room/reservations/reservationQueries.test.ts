/*
 * Drives the reservation hooks against the demo service that startTestShift provides, and checks
 * both its state and the toasts that people see. Switches interfere with chosen requests: they
 * lose the request or its answer, hold it back, or run code as it comes in. A test typically adds
 * a switch, calls a hook and then compares what the service stored with what the hook returned.
 * Guests, tables and several expected numbers come from the demo's seed, so a change there can
 * alter the results here.
 */
import { stumbleAfter } from '#tests/stumbleAfter';
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { tableId } from '#demo/seed/floor';
import { memberId } from '#demo/seed/people';
import { reservationId } from '#demo/seed/reservations';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { startTestShift } from '#tests/startTestShift';
import { apiClient, setNavigationAdapter } from '@/core/api/apiClient';
import { addDays, endOfDayIso, startOfDayIso } from '@/core/dates/calendarDate';
import { todayIsoInTz, zonedWallTimeToUtcIso } from '@/core/dates/dates';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { finishLook } from '@/core/writes/lookLater';
import { useBranchSettings, useUpdateBranchSettings } from '@/domain/branches/branchQueries';
import { useFollowBranch } from '@/domain/branches/useFollowBranch';
import { useOpenOrdersByTable, useTables } from '../tables/tableQueries';
import { secondLook } from './guestCreation';
import {
  useChargeDeposit,
  useCheckInReservation,
  useConfirmReservation,
  useCreateReservation,
  useNoShowReservation,
  useUpdateReservation,
  useUpdateReservationAvailability,
  useUpdateReservationPolicy,
} from './reservationMutations';
import {
  useAvailability,
  useReservation,
  useReservationSettings,
  useReservationsInRange,
} from './reservationQueries';

const ZONE = 'America/Santiago';
const today = todayIsoInTz(ZONE);
/**
 * Three days ahead by default, which keeps a booking clear of the refusals for past dates and
 * short notice, whatever the hour at which the tests run.
 */
const at = (time: string, day = 3) => zonedWallTimeToUtcIso(addDays(today, day), time, ZONE);

const toast = jest.fn<string, [AddToastOptions]>(() => '');
let shift: Awaited<ReturnType<typeof startTestShift>>;
/**
 * Reads shift when called, so it works only after beforeEach has set it. The result's current
 * follows later renders, but anything destructured from it stays at the first one. That is enough
 * for mutateAsync, not for data.
 */
const use = <Result>(hook: () => Result) => renderHook(hook, { wrapper: shift.wrapper }).result;

/**
 * The expectation sits inside act, so that the state updates of the failed mutation are applied
 * before the test goes on.
 */
const refused = (write: () => Promise<unknown>) =>
  act(() => expect(write()).rejects.toBeInstanceOf(Error));

beforeEach(async () => {
  // Keeps console errors of the failures provoked here out of the test output.
  jest.spyOn(console, 'error').mockReturnValue();
  setToastAdapter({ add: toast });
  toast.mockClear();
  shift = await startTestShift();
});
afterEach(() => shift.end());

test('a party pays its deposit, is confirmed, and sits down at a table with an order', async () => {
  const id = reservationId('Cumpleaños de Martina Sepúlveda');
  const screen = use(() => ({
    reservation: useReservation(id),
    tables: useTables(),
    orders: useOpenOrdersByTable(),
    charge: useChargeDeposit(),
    confirm: useConfirmReservation(),
    checkIn: useCheckInReservation(),
  }));
  // A function, so that waitFor sees the latest render at each try.
  const status = () => screen.current.reservation.data?.status;
  await waitFor(() => expect(status()).toBe('PENDING'));
  // Still without its deposit, the reservation can't be confirmed. The same call succeeds once the
  // charge below is recorded.
  await refused(() => screen.current.confirm.mutateAsync(id));
  await act(() => screen.current.charge.mutateAsync({ id, amount: 30_000, reference: '' }));
  await act(() => screen.current.confirm.mutateAsync(id));
  await waitFor(() => expect(status()).toBe('CONFIRMED'));

  // Neither the reservation nor the call names a table, so the check-in is refused.
  await refused(() => screen.current.checkIn.mutateAsync({ id }));
  expect(toast.mock.lastCall?.[0].title).toBe('Falta la mesa');
  // Nobody adds these guests to an account of strangers, nor has a cart to go back to.
  Object.assign(shift.demo.state.tables.get(tableId('3')) ?? {}, { deletedAt: '2026-05-01' });
  // Table 4 has an open account, and table 3 was marked as deleted just above. Both refusals must
  // give advice that fits a party at the door.
  for (const [code, title, advice] of [
    ['4', 'La mesa ya tiene una cuenta abierta', /^Si ya son ellos, seguí con esa cuenta/],
    ['3', 'La mesa ya no está en el salón', /^Sentalos en una mesa libre/],
  ] as const) {
    // The reservation must survive these refusals unchanged, as the same one is seated at table 6
    // afterwards.
    await refused(() => screen.current.checkIn.mutateAsync({ id, tableId: tableId(code) }));
    const description = expect.stringMatching(advice);
    expect(toast.mock.lastCall?.[0]).toMatchObject({ title, description });
  }
  const table = tableId('6');
  const waiterId = memberId('garzon@boldo.test');
  await act(() => screen.current.checkIn.mutateAsync({ id, tableId: table, waiterId }));
  await waitFor(() => expect(status()).toBe('SEATED'));
  // No test code refetches the orders: the table shows up because the check-in refreshes their
  // family too.
  await waitFor(() => expect(screen.current.orders.byTable.has(table)).toBe(true));
  // Taken from the service's own state, to prove that the waiter reached the order and not just
  // the request.
  const account = [...shift.demo.state.orders.values()].find(({ tableId }) => tableId === table);
  expect(account?.waiterId).toBe(waiterId);
  const seated = screen.current.tables.data?.find((one) => one.id === table);
  expect(seated?.status).toBe('OCCUPIED');
});

test('a deposit is not taken for another one that a colleague records in the same second', async () => {
  const id = reservationId('Cumpleaños de Martina Sepúlveda');
  const reservation = shift.demo.state.reservations.get(id);
  const { charge } = use(() => ({ charge: useChargeDeposit() })).current;
  shift.demo.switches.add({
    method: 'POST',
    path: 'reservations/*/charge-deposit',
    // Runs as the charge comes in, after the hook has looked and found no deposit. Returning false
    // lets the request go on as usual, and it then meets the colleague's deposit.
    when() {
      const depositChargedAt = new Date().toISOString();
      // 12500 differs from the 30000 sent below. With equal amounts the hook would take this
      // deposit for its own, as the next test shows.
      Object.assign(reservation ?? {}, { depositAmount: '12500.00', depositChargedAt });
      return false;
    },
  });
  await refused(() => charge.mutateAsync({ id, amount: 30_000 }));
  expect(toast.mock.lastCall?.[0].title).toBe('Depósito ya cobrado');
});

test('a deposit that a colleague may have recorded just as well is not told as confirmed', async () => {
  const id = reservationId('Cumpleaños de Martina Sepúlveda');
  const reservation = shift.demo.state.reservations.get(id);
  const { charge } = use(() => ({ charge: useChargeDeposit() })).current;
  const path = 'reservations/*/charge-deposit';
  const record = () => act(() => charge.mutateAsync({ id, amount: 30_000 }));
  shift.demo.switches.add({
    method: 'POST',
    path,
    when() {
      // Just the time is set here. The hook matches on the amount as well, so the reservation must
      // already carry 30000 for this to pass as the same deposit.
      Object.assign(reservation ?? {}, { depositChargedAt: new Date().toISOString() });
      return false;
    },
  });
  // The charge resolves although the service refused it, but it was found by reading, hence not
  // confirmed.
  expect(await record()).toMatchObject({ isConfirmed: false });
  // Takes the colleague's deposit back, so that the second charge is really sent and its own
  // answer confirms it.
  Object.assign(reservation ?? {}, { depositChargedAt: null });
  shift.demo.switches.clear();
  expect(await record()).toMatchObject({ isConfirmed: true });
});

test('a deposit over which the service stumbled is recorded once, and the next press says so', async () => {
  const id = reservationId('Cumpleaños de Martina Sepúlveda');
  const { charge } = use(() => ({ charge: useChargeDeposit() })).current;
  const record = () => charge.mutateAsync({ id, amount: 30_000 });
  // The deposit gets recorded, yet the device hears of a failure.
  stumbleAfter(shift.demo.switches, { path: 'reservations/*/charge-deposit' });
  await refused(record);
  shift.demo.switches.clear();
  // The second press finds "30000.00" on the reservation and resolves with that.
  expect(await act(record)).toMatchObject({ now: { depositAmount: '30000.00' } });
  // No POST is on record after the second press, so it was settled by reading alone.
  expect(shift.demo.switches.received.filter(({ method }) => method === 'POST')).toEqual([]);
});

/** The reservation is made, and the device can't find that out. */
const loseAnswerAndSight = () =>
  shift.demo.switches.add({
    method: 'POST',
    path: 'reservations',
    lose: 'answer',
    // The calendar is cut off only once the creation comes in. Cutting it off earlier would break
    // the reading before the creation, and nothing would be sent. Two lost requests cover the look
    // that follows, and true lets this switch take the answer away.
    when: () => {
      shift.demo.switches.add({ path: 'reservations/calendar', lose: 'request', times: 2 });
      return true;
    },
  });

test('a reservation whose answers were lost is made once, and told from one of the same name', async () => {
  const { create } = use(() => ({ create: useCreateReservation() })).current;
  // Reused for every booking below, so name, size and time can't tell the reservations apart. What
  // was known beforehand has to.
  const party = { customerName: 'Ana', partySize: 2, startAt: at('20:00'), endAt: at('21:30') };
  const book = () => create.mutateAsync(party);
  const made = () =>
    [...shift.demo.state.reservations.values()].filter(
      ({ customerName }) => customerName === 'Ana',
    );
  await act(book);
  // This request doesn't reach the service. The Ana booked just before must not be taken for its
  // result, so the call fails and the count stays at one.
  shift.demo.switches.add({ method: 'POST', path: 'reservations', lose: 'request' });
  await refused(book);
  expect(toast.mock.lastCall?.[0].description).toContain('revisá la lista antes de repetir');
  expect(made()).toHaveLength(1);

  // Now the reservation is made and the answer lost. The look finds a second Ana who wasn't there
  // before, and the call resolves without a repeat.
  shift.demo.switches.add({ method: 'POST', path: 'reservations', lose: 'answer' });
  await act(book);
  expect(made()).toHaveLength(2);

  // Without a network nothing was sent that would have to be looked for.
  shift.demo.switches.add({ path: 'reservations/calendar', lose: 'request', times: 2 });
  // The reading before the creation fails here, so no POST goes out and the advice to check the
  // list would be misleading.
  const late = { ...party, startAt: at('21:00'), endAt: at('22:30') };
  await refused(() => create.mutateAsync(late));
  expect(toast.mock.lastCall?.[0].description).not.toContain('revisá la lista');
  shift.demo.switches.clear();

  // Nobody can look it up, either.
  loseAnswerAndSight();
  // Made as the third one, but unseen: the answer and the look after it are both lost.
  await refused(book);
  expect(made()).toHaveLength(3);
  // The same form tries again with notes added. It finds the third reservation and changes it, so
  // there is no fourth.
  await act(() => create.mutateAsync({ ...party, notes: 'Con torta' }));
  // The notes landed on the reservation whose answer was lost. The two earlier ones are untouched.
  expect(made().map(({ notes }) => notes)).toEqual([null, null, 'Con torta']);
  const warning = { title: 'Ana tiene dos reservas' };
  // Three reservations for Ana are no reason to warn: two were booked on purpose, and the retry
  // went into the third.
  expect(toast).not.toHaveBeenCalledWith(expect.objectContaining(warning));
});

test('a reservation that was given up and arrives beside the second one is told of', async () => {
  const { create } = use(() => ({ create: useCreateReservation() })).current;
  const party = { customerName: 'Eva', partySize: 2, startAt: at('20:00'), endAt: at('21:30') };
  const made = () =>
    [...shift.demo.state.reservations.values()].filter(
      ({ customerName }) => customerName === 'Eva',
    );
  // Taken out of the promise, so that the test decides when the held request reaches the service.
  let arrive = () => {};
  const arrives = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  shift.demo.switches.add({ method: 'POST', path: 'reservations', arrives });
  // The device gives up while the request is still under way, so there is no reservation yet to be
  // found.
  await refused(() => create.mutateAsync(party));
  // Same name, but three guests instead of two and a phone. The size is one of the fields a
  // creation is known by, which keeps the two reservations distinguishable.
  const again = { ...party, partySize: 3, customerPhone: '+56 9 8123 4500' };
  const second = await act(() => create.mutateAsync(again));
  // The first request lands only now, after the second reservation was made. No check during the
  // creation could have seen it.
  arrive();
  await waitFor(() => expect(made()).toHaveLength(2));
  // Carries out the later look right away instead of waiting for its time to come.
  await act(() => finishLook(secondLook(second)));
  expect(toast.mock.lastCall?.[0].title).toBe('Eva tiene dos reservas');
});

// Neither change touches the name, so branch and guest still lead from the second form to the
// first try.
test.each([
  ['at another time', { startAt: at('22:00'), endAt: at('23:30') }],
  ['with more guests', { partySize: 4 }],
])(
  'a reservation without an answer that is made again %s is shown beside it',
  async (_how, changes) => {
    const navigate = jest.fn();
    setNavigationAdapter({ navigate });
    const party = { customerName: 'Inés', partySize: 2, startAt: at('20:00'), endAt: at('21:30') };
    // Two hooks stand for two forms. The second knows nothing of the first form's try and has to
    // find it by branch and guest.
    const forms = use(() => ({ first: useCreateReservation(), next: useCreateReservation() }));
    loseAnswerAndSight();
    await refused(() => forms.current.first.mutateAsync(party));
    // The service has this reservation although the form was told of a failure.
    const first = [...shift.demo.state.reservations.values()].find(
      ({ customerName }) => customerName === 'Inés',
    );
    await act(() => forms.current.next.mutateAsync({ ...party, ...changes }));
    await waitFor(() => expect(toast.mock.lastCall?.[0].title).toBe('Inés tiene dos reservas'));
    // The text describes the first reservation, for 2 at 20:00, in both cases. The one just made
    // may be for 4 or at 22:00.
    expect(toast.mock.lastCall?.[0].description).toMatch(/^La otra es para 2, .* 20:00\./);
    // Pressing the toast's button has to open the forgotten reservation, not the new one.
    toast.mock.lastCall?.[0].action?.onPress();
    expect(navigate).toHaveBeenCalledWith({ to: `/reservations/${first?.id}` });
  },
);

// The last column is the number of reservations left at the end: one where the earlier try was
// changed, two where it was kept. The second case has a new name but the old phone, the third
// shares neither.
test.each([
  ['is changed where the time is corrected', { startAt: at('22:00'), endAt: at('23:30') }, 1],
  ['is changed where the name is corrected', { customerName: 'Inés Rojas' }, 1],
  [
    'stays beside one for another guest',
    { customerName: 'Raúl', customerPhone: '+56 9 7000 1122' },
    2,
  ],
])(
  'in the form that had no answer for a reservation, that one %s',
  async (_what, changes, count) => {
    // A single hook this time: both tries come from one form, which is what allows the earlier
    // reservation to be changed.
    const { create } = use(() => ({ create: useCreateReservation() })).current;
    // New reservations are told by their ids, since the name itself changes in two of the cases.
    const before = new Set(shift.demo.state.reservations.keys());
    const party = {
      customerName: 'Inés',
      customerPhone: '+56 9 8123 4500',
      partySize: 2,
      startAt: at('20:00'),
      endAt: at('21:30'),
    };
    loseAnswerAndSight();
    await refused(() => create.mutateAsync(party));
    await act(() => create.mutateAsync({ ...party, ...changes }));
    const made = [...shift.demo.state.reservations.values()].filter(({ id }) => !before.has(id));
    expect(made).toHaveLength(count);
    // A Map keeps the order of insertion, so the last one is the newest. Where there is just one,
    // it must carry the corrected values.
    expect(made.at(-1)).toMatchObject({ ...party, ...changes });
    // The names differ here, so the toast can't speak of one guest with two reservations and names
    // the other guest instead.
    if (count === 2) {
      await waitFor(() =>
        expect(toast.mock.lastCall?.[0].title).toBe('También hay una reserva de Inés'),
      );
    }
  },
);

// The Friday is 7 + (5 - weekday) % 7 days ahead. From a Wednesday, 3, that is 7 + 2 = 9 days.
// From a Saturday, 6, the remainder is -1 and it is 6 days. So it lies at least six days off, well
// past the lead time.
test('the settings decide what can be reserved, and what a guest owes who did not come', async () => {
  // Closed on Mondays: the next Friday has lunch and dinner.
  const friday = addDays(today, 7 + ((5 - new Date(today).getUTCDay()) % 7));
  const ricardo = reservationId('Ricardo Bustos');
  const screen = use(() => ({
    settings: useReservationSettings(),
    branch: useBranchSettings(BRANCHES.center),
    saveBranch: useUpdateBranchSettings(),
    follow: useFollowBranch(),
    slots: useAvailability({ date: friday, partySize: 4 }),
    slotsForOne: useAvailability({ date: friday, partySize: 1 }),
    day: useReservationsInRange({
      dateFrom: startOfDayIso(today, ZONE),
      dateTo: endOfDayIso(today, ZONE),
    }),
    idle: [
      useAvailability({ date: friday, partySize: 0 }),
      useAvailability({ date: friday, partySize: 2, enabled: false }),
      useReservationsInRange({ dateFrom: '', dateTo: '' }),
      useReservation(''),
    ],
    open: useUpdateReservationAvailability(),
    policy: useUpdateReservationPolicy(),
    noShow: useNoShowReservation(),
  }));
  // Counts the slots that can be taken. It is undefined until the first answer, which waitFor sits
  // out.
  const free = () => screen.current.slots.data?.slots.filter(({ available }) => available).length;
  await waitFor(() => expect(free()).toBe(7));
  await waitFor(() => expect(screen.current.slotsForOne.data?.slots).toHaveLength(7));
  expect(screen.current.slots.data?.slots[0]?.start).toBe(
    zonedWallTimeToUtcIso(friday, '12:00', ZONE),
  );
  await waitFor(() => expect(screen.current.day.data).toHaveLength(7));
  // Zero guests, a disabled query, an empty range and an empty id must not send anything: all four
  // stay idle.
  expect(screen.current.idle.map(({ fetchStatus }) => fetchStatus)).toEqual(Array(4).fill('idle'));

  const policy = {
    reservationDepositRequired: true,
    reservationDepositAmount: 5000,
    reservationNoShowFeeAmount: null,
  };
  // Without a no-show fee in the policy, marking Ricardo as absent must leave his amount at null.
  // The order matters, since the policy has to be in place before the step.
  await act(() => screen.current.policy.mutateAsync(policy));
  await act(() => screen.current.noShow.mutateAsync(ricardo));
  const absent = () => screen.current.day.data?.find(({ id }) => id === ricardo);
  await waitFor(() => expect(absent()).toMatchObject({ status: 'NO_SHOW', noShowFeeAmount: null }));

  const closed = { reservationsEnabled: false, waitlistEnabled: false };
  await act(() => screen.current.open.mutateAsync(closed));
  // The availability is fetched anew because saving the settings refreshes the whole reservation
  // family.
  await waitFor(() => expect(free()).toBe(0));
  // The deposit set earlier is still there, so saving the availability left the policy alone. It
  // was sent as the number 5000 and comes back as text with two decimals.
  expect(screen.current.settings.data).toMatchObject({
    ...closed,
    locationId: BRANCHES.center,
    maxReservationPartySize: 12,
    reservationDepositAmount: '5000.00',
  });

  // The branch's own settings have the same switch.
  await waitFor(() => expect(screen.current.branch.data?.reservationsEnabled).toBe(false));
  const reopened = { branchId: BRANCHES.center, reservationsEnabled: true };
  // Saved through the branch's hook, not the reservations' one. The slots come back only if that
  // write reaches the reservation queries as well.
  await act(() => screen.current.saveBranch.mutateAsync(reopened));
  await waitFor(() => expect(free()).toBe(7));
});

test('the service refuses what a branch can not hold or a reservation is not ready for', async () => {
  // Goes to the service directly, past the hooks and their toasts. A success gives 'done', a
  // refusal its code without the common prefix.
  const codeOf = (path: string, json?: object) =>
    apiClient.post(path, { json }).then(
      () => 'done',
      ({ errorCode }) => errorCode?.replace('RESERVATION_', ''),
    );
  // The base is a valid booking, so a refusal is due to what a line changes, or to bookings made
  // before it.
  const book = (changes: object) =>
    codeOf('reservations', {
      customerName: 'Ana',
      partySize: 2,
      startAt: at('20:00'),
      endAt: at('21:30'),
      ...changes,
    });
  const soon = (minutes: number) => new Date(Date.now() + minutes * 60_000).toISOString();
  const table = { tableId: tableId('1') };
  // An end equal to the start is refused as well, not just one before it.
  expect(await book({ endAt: at('20:00') })).toBe('INVALID_RANGE');
  expect(await book({ startAt: soon(-5), endAt: soon(90) })).toBe('PAST_DATE');
  // Half an hour's notice is too short. Five minutes in the past, just above, has a code of its
  // own.
  expect(await book({ startAt: soon(30), endAt: soon(90) })).toBe('LEAD_TIME');
  // One more than the 12 that the settings allow.
  expect(await book({ partySize: 13 })).toBe('PARTY_TOO_LARGE');
  // The calls run from left to right: the first takes table 1, the second asks for the same table
  // at the same time.
  expect([await book(table), await book(table)]).toEqual(['done', 'CONFLICT']);
  // These ask for up to 4 × 12 = 48 guests on top of the two at table 1. After that the branch
  // hasn't room for even two more.
  for (let party = 0; party < 4; party += 1) await book({ partySize: 12 });
  expect(await book({})).toBe('CAPACITY_EXCEEDED');

  // The seeded reservations are in different states, so a guest's name picks the state from which
  // the step is tried.
  const step = (name: string, action: string, json?: object) =>
    codeOf(`reservations/${reservationId(name)}/${action}`, json);
  const paid = { amount: 1000 };
  expect(await step('Sofía Valdés', 'confirm')).toBe('INVALID_TRANSITION');
  expect(await step('Isabel Contreras', 'check-in', {})).toBe('ALREADY_CHECKED_IN');
  expect(await step('Familia Quilodrán', 'check-in', {})).toBe('TABLE_REQUIRED');
  // A table joined to another counts as occupied, even without an order of its own.
  const joined = { mergedIntoTableId: tableId('2') };
  Object.assign(shift.demo.state.tables.get(tableId('3')) ?? {}, joined);
  expect(await step('Ricardo Bustos', 'check-in', { tableId: tableId('3') })).toBe(
    'TABLE_ALREADY_OCCUPIED',
  );
  // From here on the till is closed, which check-in doesn't accept. The charges below don't depend
  // on it.
  Object.assign(shift.demo.state.tills.get(SAMPLE_TILL) ?? {}, { status: 'CLOSED' });
  expect(await step('Ricardo Bustos', 'check-in', {})).toBe('NO_OPEN_SESSION');
  const office = 'Oficina Notarial Lastarria';
  expect(await step(office, 'charge-deposit', paid)).toBe('DEPOSIT_ALREADY_CHARGED');
  // This reservation isn't a no-show, so there is no fee to charge, whatever the amount.
  expect(await step(office, 'charge-no-show-fee', paid)).toBe('NOT_NO_SHOW');
  // The same charge goes out twice: the first is recorded, and that is what makes the second one
  // fail.
  expect(await step('Andrés Molina', 'charge-no-show-fee', paid)).toBe('done');
  expect(await step('Andrés Molina', 'charge-no-show-fee', paid)).toBe(
    'NO_SHOW_FEE_ALREADY_CHARGED',
  );
});

it('takes two more into a party although the answer is lost', async () => {
  const id = reservationId('Familia Quilodrán');
  const change = use(() => useUpdateReservation(id));
  // The change reaches the service, and just its answer is lost.
  shift.demo.switches.add({ method: 'PATCH', path: 'reservations/*', lose: 'answer' });
  // The new total is sent, not the two that join. Sending it a second time would still leave a
  // party of 8.
  await act(() => change.current.mutateAsync({ partySize: 8 }));
  expect(shift.demo.state.reservations.get(id)?.partySize).toBe(8);
  // To the person at the screen this was an ordinary success, with no error and no doubt to tell
  // of.
  expect(toast).not.toHaveBeenCalled();
});
