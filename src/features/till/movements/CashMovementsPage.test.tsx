import { fireEvent, render, screen } from '@testing-library/react-native';
import { Frame } from '#tests/rights/OnePage';
import { startTestShift } from '#tests/startTestShift';
import { CashMovementsPage } from './CashMovementsPage';

it('doesn’t tell people to open a till while nobody knows whether one is open', async () => {
  const shift = await startTestShift();
  const { switches } = shift.demo;
  switches.add({ path: 'pos-sessions/active', times: 9, answer: { status: 400 } });
  render(
    <Frame>
      <CashMovementsPage />
    </Frame>,
    { wrapper: shift.wrapper },
  );
  expect(await screen.findByText('No se pudo ver si hay una caja abierta.')).toBeVisible();
  expect(screen.queryByText('No hay una caja abierta') === null).toBe(true);
  switches.clear();
  fireEvent.press(screen.getByRole('button', { name: 'Reintentar' }));
  expect(await screen.findByText('Sin movimientos en esta caja.')).toBeVisible();
  await shift.end();
});
