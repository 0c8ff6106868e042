/*
 * Checks that a refused read of the tables shows an error with a retry, not the text for a branch
 * without other tables, and that the retry fills the picker.
 */
import '@/core/device/writeBehindStorage';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { tableId } from '#demo/seed/floor';
import { qrPointId } from '#demo/seed/qrPoints';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { MoveQrPointToTable } from './MoveQrPointToTable';

test('tables that could not be read are not taken for none, and are asked for again', async () => {
  const shift = await startTestShift();
  // Nothing below takes this switch off, so the test counts on the 403 being over by the time of
  // the retry.
  shift.demo.switches.add({ path: 'dining-tables', answer: { status: 403 } });
  const point = {
    id: qrPointId('1'),
    mode: 'TABLE',
    tableId: tableId('1'),
    tableCode: '1',
    label: null,
    isActive: true,
    tableHasQr: true,
    locationId: BRANCHES.center,
  } as const;
  render(
    <PhoneFrame>
      <MoveQrPointToTable point={point} busy={false} onMove={() => undefined} />
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );
  expect(await screen.findByText('No se pudieron cargar las mesas')).toBeVisible();
  // Asked only once the error is on screen: before that, the text would be missing merely because
  // the read was still going on.
  expect(screen.queryByText(/^No hay otras mesas/)).toBeNull();

  fireEvent.press(screen.getByRole('button', { name: 'Reintentar' }));
  // The select's name joins its label with the placeholder, which shows the table the code is on
  // now.
  fireEvent.press(await screen.findByRole('button', { name: 'Mesa: Ahora: mesa 1' }));
  expect(await screen.findByRole('button', { name: 'Mesa 5' })).toBeVisible();
  await shift.end();
});
