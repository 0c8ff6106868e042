/*
 * Checks that searching for a table that is switched off leads from the empty result to editing
 * the floor, where that table is listed.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { tableId } from '#demo/seed/floor';
import { Frame } from '#tests/rights/OnePage';
import { startTestShift } from '#tests/startTestShift';
import { TablesPage } from './TablesPage';

test('whoever looks for a table that is switched off is led to where it is switched on again', async () => {
  const shift = await startTestShift();
  // Switched off before the page renders, so the first load already has it inactive.
  Object.assign(shift.demo.state.tables.get(tableId('T4')) ?? {}, { isActive: false });
  render(
    <Frame>
      <TablesPage />
    </Frame>,
    { wrapper: shift.wrapper },
  );
  await screen.findByText(/^13 mesas/);
  fireEvent.changeText(screen.getByPlaceholderText('Buscar mesa…'), 'T4');
  fireEvent.press(await screen.findByText('Editar salón'));
  await screen.findByText('Listo');
  // The search for T4 still stands, so the missing empty message means that editing finds the
  // inactive table too.
  expect(screen.queryByText(/No hay mesas/) === null).toBe(true);
  await shift.end();
});
