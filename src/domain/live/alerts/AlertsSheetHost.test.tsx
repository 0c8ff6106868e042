/*
 * Follows one path through the alerts on a rendered screen: the header button opens the sheet, and
 * its entry for unprinted tickets leads on to the print sheet. Sound, socket and print state are
 * replaced. Header and sheet meet only in `alertsUiStore`, so the test also reads the outcome
 * there.
 */
import '@/core/device/writeBehindStorage';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { startTestShift } from '#tests/startTestShift';
import { OverlayHost, Text } from '@/ui';
import { AlertsController } from './AlertsController';
import { AlertsFab } from './AlertsFab';
import { AlertsSheetHost } from './AlertsSheetHost';
import { alertsUiStore, useAlerts } from './alertsUiStore';
import { setPrintHealth } from './printHealth';

/**
 * Without initial metrics the provider waits for a native measurement before it draws its
 * children.
 */
const METRICS = {
  frame: { x: 0, y: 0, width: 390, height: 844 },
  insets: { top: 24, left: 0, right: 0, bottom: 0 },
};

jest.mock('@/platform/audio', () => ({ audio: { createPlayer: () => null } }));
jest.mock('../realtime/socket', () => ({
  getSocket: () => ({ connected: false, on: () => {}, off: () => {} }),
  connectSocket: () => {},
}));

setPrintHealth({
  useUnprintedCount: () => 1,
  SheetHost: ({ open }) => (open ? <Text>Estado de impresión</Text> : null),
});

const { openSheet } = alertsUiStore.getState();
const Header = () => <AlertsFab alerts={useAlerts()} onPress={openSheet} />;

it('leads from the header to the tickets that did not print', async () => {
  const shift = await startTestShift();
  render(
    <SafeAreaProvider initialMetrics={METRICS}>
      <OverlayHost>
        <Header />
        <AlertsController />
        <AlertsSheetHost />
      </OverlayHost>
    </SafeAreaProvider>,
    { wrapper: shift.wrapper },
  );
  // The 2 new orders and the 1 unprinted ticket set above make 3. The button is awaited because
  // its name is complete only once the orders have loaded.
  fireEvent.press(await screen.findByRole('button', { name: '3 aviso(s). Pedidos nuevos · 2' }));
  fireEvent.press(screen.getByRole('button', { name: 'Sin imprimir · 1' }));
  expect(screen.getByText('Estado de impresión')).toBeVisible();
  // The alerts sheet has to close as the print sheet opens, so that the two don't lie on top of
  // each other.
  expect(alertsUiStore.getState().sheetOpen).toBe(false);
  await shift.end();
});
