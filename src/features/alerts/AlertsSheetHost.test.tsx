/*
 * Follows alerts from where they are shown to where they are dealt with. The first test starts a
 * shift and lets `AlertsController` fill the store, so the whole way from the header is covered.
 * The table below it writes the store by hand instead, to pair each trouble with the rights of the
 * user and compare the pages that are opened.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { AlertsFab } from '@/domain/alerts/AlertsFab';
import { alertsUiStore, useAlerts } from '@/domain/alerts/alertsUiStore';
import { setPrintHealth } from '@/domain/alerts/printHealth';
import { buildTerminalAlerts } from '@/domain/alerts/terminalAlerts';
import { Text } from '@/ui';
import { AlertsController } from './AlertsController';
import { AlertsSheetHost } from './AlertsSheetHost';

jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));
jest.mock('@/platform/audio', () => ({ audio: { createPlayer: () => null } }));
// A live link that never connects and never reports anything, so no test waits for a socket.
jest.mock('@/domain/live/realtime/socket', () => ({
  getSocket: () => ({ connected: false, on: () => {}, off: () => {} }),
  connectSocket: () => {},
}));

// Fixed answers for the printing side: one unprinted ticket and no printers. The sheet is a bare
// text that exists only while open, which is enough to see that it was asked for.
setPrintHealth({
  useUnprintedCount: () => 1,
  useHasPrinters: () => false,
  useHasTicketsOnPaper: () => false,
  SheetHost: ({ open }) => (open ? <Text>Estado de impresión</Text> : null),
});

const { openSheet } = alertsUiStore.getState();
const Header = () => <AlertsFab alerts={useAlerts()} onPress={openSheet} />;

it('leads from the header to the tickets that did not print', async () => {
  const shift = await startTestShift();
  render(
    <PhoneFrame>
      <Header />
      <AlertsController />
      <AlertsSheetHost />
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );
  fireEvent.press(await screen.findByRole('button', { name: '3 aviso(s). Pedidos nuevos · 2' }));
  fireEvent.press(screen.getByRole('button', { name: 'Sin imprimir · 1' }));
  expect(screen.getByText('Estado de impresión')).toBeVisible();
  // The row has to close the alerts before the print sheet opens, or the two would overlap.
  expect(alertsUiStore.getState().sheetOpen).toBe(false);
  await shift.end();
});

const UNREACHED = 'Los pedidos de este equipo no llegan a cocina';
const UNSERVED = 'Ninguna pantalla recibe Postres';
const SCREENS = 'BRANCH_SETTINGS_EDIT';
const PRINTERS = 'SETTINGS_PRINTERS_VIEW';

// Each case gives the rights, the row to press, the answer to the kitchen question and the pages
// then opened. Null means that no question comes up: with one of the two rights the kitchen row
// leads straight to its page, with none it leads nowhere.
it.each<[string[], string, string | null, string[]]>([
  [[SCREENS, PRINTERS], UNREACHED, 'En papel', ['/settings/printers']],
  [[SCREENS, PRINTERS], UNREACHED, 'En una pantalla', ['/kds-screens']],
  [[SCREENS], UNREACHED, null, ['/kds-screens']],
  [[PRINTERS], UNREACHED, null, ['/settings/printers']],
  [[], UNREACHED, null, []],
  [[SCREENS, PRINTERS], UNSERVED, null, ['/kds-screens']],
  [[PRINTERS], UNSERVED, null, []],
])(
  'leads whoever has %j from “%s” to what they may open: %s',
  async (rights, text, answer, pages) => {
    const shift = await startTestShift();
    // The mock is shared by the cases, so pages pushed in an earlier one would be counted here.
    const push = jest.mocked(router.push).mockClear();
    setPermissionEnforcement(true);
    // Turns a list such as ['BRANCH_SETTINGS_EDIT'] into an object with that key and a scope as
    // its value.
    const permissions = Object.fromEntries(rights.map((key) => [key, { scope: 'TENANT_ONLY' }]));
    useCurrentUserStore.setState({ permissions });
    // Both troubles are set in each case, and `text` picks the row that is pressed.
    const troubles = { isKitchenUnreached: true, unserved: ['Postres'] };
    const quiet = { onlinePending: 0, unprinted: 0, unsyncedSales: 0, heldUpOrders: 0 };
    const state = { ...quiet, ...troubles, isOffline: false, realtimeDown: false };
    alertsUiStore.setState({ alerts: buildTerminalAlerts(state), sheetOpen: true });
    render(
      <PhoneFrame>
        <AlertsSheetHost />
      </PhoneFrame>,
      { wrapper: shift.wrapper },
    );
    fireEvent.press(await screen.findByText(text));
    if (answer) {
      // With a question to answer, pressing the row must not have opened a page yet.
      expect(push).not.toHaveBeenCalled();
      fireEvent.press(screen.getByRole('button', { name: answer }));
    }
    // Flattening the calls turns [['/kds-screens']] into ['/kds-screens']. A second push would
    // lengthen the list and fail the comparison, and without a right it has to stay empty.
    expect(push.mock.calls.flat()).toEqual(pages);
    expect(screen.queryByText('¿Cómo lee la cocina los pedidos?')).toBeNull();
    // Store and enforcement outlive a case, so both are put back. The components are still mounted
    // and render again, hence `act`.
    act(() => alertsUiStore.setState({ alerts: [], sheetOpen: false }));
    setPermissionEnforcement(false);
    await shift.end();
  },
);
