/*
 * Tests the movements page against the demo service: what it says when the open till can't be
 * read, and in which time zone it dates the movements.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { bookCashMovement } from '#demo/flows/cashMovements';
import { BRANCHES } from '#demo/seed/businesses';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { Frame } from '#tests/rights/OnePage';
import { startTestShift } from '#tests/startTestShift';
import { CashMovementsPage } from './CashMovementsPage';

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

const open = () =>
  render(
    <Frame>
      <CashMovementsPage />
    </Frame>,
    { wrapper: shift.wrapper },
  );

it('doesn’t tell people to open a till while nobody knows whether one is open', async () => {
  const { switches } = shift.demo;
  // A failed request is not the same as having no till: the page must offer a retry here and not
  // advise opening one.
  switches.add({ path: 'pos-sessions/active', times: 9, answer: { status: 400 } });
  open();
  expect(await screen.findByText('No se pudo ver si hay una caja abierta.')).toBeVisible();
  expect(screen.queryByText('No hay una caja abierta') === null).toBe(true);
  // The failure has to be lifted before the retry, which then finds the sample till and its empty
  // list.
  switches.clear();
  fireEvent.press(screen.getByRole('button', { name: 'Reintentar' }));
  expect(await screen.findByText('Sin movimientos en esta caja.')).toBeVisible();
});

it('dates movements by the clocks of the branch, as the till’s own screen does', async () => {
  const { branches, tills } = shift.demo.state;
  // The zone is changed in the demo's own branch record, before the page is opened and reads it.
  Object.assign(branches.get(BRANCHES.center) ?? {}, { timeZone: 'Pacific/Easter' });
  const till = tills.get(SAMPLE_TILL);
  if (!till) throw new Error('No till is open.');
  const movement = { type: 'CASH_IN', amount: '5000.00', reason: 'Sencillo' } as const;
  // Booking returns the stored record, so its time can be set to a fixed moment. In July, 16:00
  // UTC is 10:00 on Easter Island, six hours behind, which is the time expected on the row.
  bookCashMovement(shift.demo, till, movement).createdAt = '2026-07-01T16:00:00.000Z';
  open();
  expect(await screen.findByText(/^Efectivo · .*, 10:00$/)).toBeVisible();
});
