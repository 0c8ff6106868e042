/*
 * Renders the till page against the demo service, with no till open, and checks the opening form,
 * the opening count and the list of closed tills. The tests change the service's records or the
 * branch's settings directly, some of them after the page is on the screen, as if the work were
 * done elsewhere. They then read the screen, the calls made or the notices shown. Each test starts
 * its own shift and ends it as its last step.
 */
import '#tests/rights/OnePage';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { bookCashMovement } from '#demo/flows/cashMovements';
import { branchNamed, todayAt } from '#demo/flows/reports/sales';
import type { Till } from '#demo/records/sales';
import { BRANCHES } from '#demo/seed/businesses';
import { memberId } from '#demo/seed/people';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { renderPage } from '#tests/rights/renderPage';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { cashMovementKeys } from '@/core/cache/queryKeys';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { setPermissionEnforcement } from '@/core/permissions/grants';

it('tells how the last tills were closed, and what cash went in and out of them, once none is open', async () => {
  const shift = await startTestShift();
  const till = shift.demo.state.tills.get(SAMPLE_TILL) as Till;
  // The movement is booked while the till is still open; only then is the till closed by hand in
  // the records.
  bookCashMovement(shift.demo, till, { type: 'CASH_OUT', amount: '6000.00', reason: 'Propinas' });
  const closed = { status: 'CLOSED', countedCash: '44000.00', difference: '0.00' } as const;
  const closedAt = shift.demo.clock.iso();
  Object.assign(till, closed, { closedAt, closingNotes: 'Faltó la llave' });
  renderPage('/pos-session', shift);
  fireEvent.press(await screen.findByText('Faltó la llave'));
  await screen.findByText('Propinas');
  expect(screen.getByText('- $6.000')).toBeVisible();
  // From here on the movements are refused, so the refetch fails. What had been read before must
  // stay on the screen.
  shift.demo.switches.add({ path: 'pos-sessions/*/cash-movements', answer: { status: 403 } });
  await act(() => queryClient.refetchQueries({ queryKey: cashMovementKeys.all }));
  expect(screen.getByText('- $6.000')).toBeVisible();
  await shift.end();
});

it('opens once a colleague has counted elsewhere, and goes on with a count that was begun here', async () => {
  // Kept aside because the mock needs the real timer: by way of globalThis it would call itself.
  const { setInterval } = globalThis;
  // Intervals run fifty times faster, so the wait of 500 ms below covers any that normally come
  // round within 25 seconds.
  const fast = jest
    .spyOn(globalThis, 'setInterval')
    .mockImplementation((look, delayMs = 0) => setInterval(look, delayMs / 50));
  const shift = await startTestShift();
  shift.setBranch({ requireOpeningCountForSession: true });
  const { tills, openingCounts } = shift.demo.state;
  tills.clear();
  const { id, ...entry } = found([...openingCounts.values()][0], 'a count');
  const today = todayAt(shift.demo, branchNamed(shift.demo, BRANCHES.center));
  // Only defined here: the colleague's count must arrive after a digit has been typed on this
  // device.
  const countElsewhere = () =>
    openingCounts.set('hers', { ...entry, id: 'hers', businessDate: today });
  renderPage('/pos-session', shift);
  const fish = await screen.findByLabelText('Reineta (kg)');
  fireEvent.changeText(fish, '1');
  countElsewhere();
  // Drops the calls made so far, so the check below sees only those of the next half second.
  shift.takeCalls();
  await new Promise((done) => setTimeout(done, 500));
  expect(shift.takeCalls()).not.toContain('GET pos/opening-count');
  // With the field empty no count is begun any more, and the page looks for the colleague's again.
  fireEvent.changeText(fish, '');
  // It comes by itself, perhaps under a finger.
  fireEvent.press(await screen.findByRole('button', { name: 'Abrir caja' }));
  await screen.findByRole('button', { name: 'Abrir caja', busy: false });
  expect(shift.takeCalls()).not.toContain('POST pos-sessions');
  fast.mockRestore();
  await shift.end();
});

it('says that the count is missing to whoever opens on a device that was left open overnight', async () => {
  // Refusals are written there, too.
  const write = jest.spyOn(console, 'error').mockImplementation();
  const notices: AddToastOptions[] = [];
  // push returns the new length, which serves as the notice's id: "1" for the first.
  setToastAdapter({ add: (notice) => String(notices.push(notice)) });
  const shift = await startTestShift();
  shift.demo.state.tills.clear();
  renderPage('/pos-session', shift);
  const open = await screen.findByRole('button', { name: 'Abrir caja' });
  // The rule changes after the page has rendered, so the button pressed next still follows the old
  // one.
  shift.setBranch({ requireOpeningCountForSession: true });
  fireEvent.press(open);
  fireEvent.changeText(await screen.findByLabelText('Reineta (kg)'), '1');
  fireEvent.changeText(screen.getByLabelText('Torta tres leches (unidad)'), '2');
  await waitFor(() => expect(notices).toMatchObject([{ title: 'Falta el conteo de apertura' }]));
  fireEvent.press(screen.getByRole('button', { name: 'Guardar conteo y continuar' }));
  await screen.findByRole('button', { name: 'Abrir caja', busy: false });
  expect(screen.queryByText(/^Falta el conteo/) === null).toBe(true);
  write.mockRestore();
  await shift.end();
});

/** Of seven tills that closed last night, the first was the cashier's. */
it.each([
  ['the next shift of a shared till reads all notes', 'caja@boldo.test', false, 5, '1 2 3 4 5'],
  ['a cashier with a till of their own reads no others', 'caja@boldo.test', true, 5, '1'],
  ['who answers for all reads all of them', 'encargada@boldo.test', true, 7, '1 2 3 4 5 6 7'],
])('%s', async (_case, reader, hasOwnTills, closings, readable) => {
  // The reader decides whose notes are shown, and the branch's setting whether a cashier sees
  // those of others.
  const shift = await startTestShift(reader);
  setPermissionEnforcement(true);
  shift.setBranch({ allowMultipleOpenSessions: hasOwnTills });
  const { tills } = shift.demo.state;
  const till = tills.get(SAMPLE_TILL) as Till;
  tills.clear();
  const closedAt = new Date(shift.demo.clock.now().getTime() - 20 * HOUR_MS).toISOString();
  const closed = { ...till, status: 'CLOSED', closedAt, difference: '-1500.00' } as const;
  // The service begins with the latest.
  for (const closingNotes of ['7', '6', '5', '4', '3', '2', '1']) {
    const userId = memberId(closingNotes === '1' ? 'caja@boldo.test' : 'duena@boldo.test');
    // A Map keeps the order of insertion, so note 1, put in last, is the latest closing and is
    // shown first.
    tills.set(closingNotes, { ...closed, id: closingNotes, userId, closingNotes });
  }
  renderPage('/pos-session', shift);
  await waitFor(() => expect(notesShown()).toBe(readable));
  // Closings can outnumber readable notes: in the second case five are listed, and only the
  // cashier's own shows its note.
  expect(screen.getAllByText('Faltante de $1.500')).toHaveLength(closings);
  // Where all seven are listed, six belong to the owner and carry that name; the seventh is the
  // cashier's.
  const named = closings === 7 ? 6 : 0;
  await waitFor(() => expect(screen.queryAllByText('Caja de Camila Rojas')).toHaveLength(named));
  setPermissionEnforcement(false);
  await shift.end();
});

const HOUR_MS = 60 * 60_000;

/**
 * Joins the texts that are a single digit, in screen order, so one string checks both which notes
 * appear and their sequence.
 */
const notesShown = () =>
  screen
    .queryAllByText(/^\d$/)
    .map(({ props }) => props.children)
    .join(' ');
