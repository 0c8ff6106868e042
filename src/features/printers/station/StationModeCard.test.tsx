/*
 * Follows the station card through one long story: no printer linked, linked, switched on,
 * printing, linked to a printer that gets no tickets, switched off, and linked to a deleted one.
 * The test moves three things the card depends on, namely the demo's records, the paired printers
 * and the listener's status, and checks the texts and the switch after each move. The order
 * matters, since each step starts from the state the last one left.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { printerId } from '#demo/seed/printers';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { formatDateTime } from '@/core/dates/dates';
import { useThermalPrinters } from '@/printing/paired-printers/thermalPrinters';
import {
  recordListenerError,
  recordListenerPrinted,
  setSocketConnected,
} from '@/printing/station/listenerStatus';
import { stationModeSnapshot } from '@/printing/station/stationMode';
import { StationModeCard } from './StationModeCard';

let shift: Awaited<ReturnType<typeof startTestShift>>;

beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

/**
 * Replaces the whole list, so linking one printer unlinks the one before. `printerId` ties the
 * pairing to the registered printer of that name.
 */
const link = (name: string | null) =>
  act(() =>
    useThermalPrinters.setState({
      printers: name
        ? [{ deviceId: 'till', name, cols: 48, hasAutoCutter: true, printerId: printerId(name) }]
        : [],
    }),
  );

/**
 * A function, so each check finds the switch as it is at that moment.
 */
const mainSwitch = () =>
  screen.getByRole('switch', { name: 'Imprimir automáticamente en este teléfono' });

it('is switched on only when tickets can arrive, and off at any time', async () => {
  // Set before rendering: this choice is what makes tickets arrive once Cocina is linked.
  Object.assign(shift.demo.state.branches.get(BRANCHES.center)?.settings ?? {}, {
    defaultKitchenPrinterId: printerId('Cocina'),
  });
  render(<StationModeCard />, { wrapper: shift.wrapper });
  expect(screen.getByText('Falta completar la configuración')).toBeOnTheScreen();
  expect(mainSwitch()).toBeDisabled();

  link('Cocina');
  expect(screen.getByText('Impresión automática apagada')).toBeOnTheScreen();
  fireEvent.press(mainSwitch());
  expect(stationModeSnapshot().enabled).toBe(true);
  expect(screen.getByText('Esperando conexión con Kova')).toBeOnTheScreen();

  // The expected texts go through the same formatDateTime, so they hold in whatever time zone the
  // test runs.
  const printedAt = Date.parse('2026-12-23T15:00:00Z');
  // One print and one error at the same moment: the count stays at one, and both lines show.
  act(() => {
    setSocketConnected(true);
    recordListenerPrinted('Ticket cliente', printedAt);
    recordListenerError('Comanda cocina: Sin papel', printedAt);
  });
  expect(screen.getByText('Recepción automática activa')).toBeOnTheScreen();
  const lastPrint = `Ticket cliente · ${formatDateTime(printedAt)} · 1 impresión`;
  expect(screen.getByText(lastPrint)).toBeOnTheScreen();
  const problem = `Comanda cocina: Sin papel · ${formatDateTime(printedAt)}`;
  expect(screen.getByText(problem)).toBeOnTheScreen();

  // Caja is not the kitchen printer chosen above, so its tickets would not come here. The station
  // is still on, which is why the switch can be pressed next.
  link('Caja');
  await waitFor(() =>
    expect(screen.getByText('Las impresiones no van a llegar acá')).toBeOnTheScreen(),
  );
  fireEvent.press(mainSwitch());
  expect(stationModeSnapshot().enabled).toBe(false);
  // Once off it cannot be switched on again while Caja has no tickets to receive.
  expect(mainSwitch()).toBeDisabled();
  // A bar has tickets of its own, whatever the branch has chosen for its kitchen.
  Object.assign(shift.demo.state.printers.get(printerId('Caja')) ?? {}, { printStation: 'BARRA' });
  // The demo's record was changed directly, so the app learns of it only by fetching again.
  await act(() => queryClient.invalidateQueries());
  await waitFor(() => expect(mainSwitch()).toBeEnabled());

  link('Cocina');
  expect(mainSwitch()).toBeEnabled();
  // The phone stays paired with Cocina while its record is marked as deleted, and that alone has
  // to block the switch.
  Object.assign(shift.demo.state.printers.get(printerId('Cocina')) ?? {}, { deletedAt: 'today' });
  await act(() => queryClient.invalidateQueries());
  expect(await screen.findByText(/^Falta asociar una impresora/)).toBeOnTheScreen();
  expect(mainSwitch()).toBeDisabled();
});
