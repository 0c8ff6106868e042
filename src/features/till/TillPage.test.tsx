import '#tests/rights/OnePage';
import { act, fireEvent, screen } from '@testing-library/react-native';
import { bookCashMovement } from '#demo/flows/cashMovements';
import type { Till } from '#demo/records/sales';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { renderPage } from '#tests/rights/renderPage';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { cashMovementKeys } from '@/core/cache/queryKeys';

it('tells how the last tills were closed, and what cash went in and out of them, once none is open', async () => {
  const shift = await startTestShift();
  const till = shift.demo.state.tills.get(SAMPLE_TILL) as Till;
  bookCashMovement(shift.demo, till, { type: 'CASH_OUT', amount: '6000.00', reason: 'Propinas' });
  const closed = { status: 'CLOSED', countedCash: '44000.00', difference: '0.00' } as const;
  const closedAt = shift.demo.clock.iso();
  Object.assign(till, closed, { closedAt, closingNotes: 'Faltó la llave' });
  renderPage('/pos-session', shift);
  fireEvent.press(await screen.findByText('Faltó la llave'));
  await screen.findByText('Propinas');
  expect(screen.getByText('- $6.000')).toBeVisible();
  shift.demo.switches.add({ path: 'pos-sessions/*/cash-movements', answer: { status: 403 } });
  await act(() => queryClient.refetchQueries({ queryKey: cashMovementKeys.all }));
  expect(screen.getByText('- $6.000')).toBeVisible();
  await shift.end();
});
