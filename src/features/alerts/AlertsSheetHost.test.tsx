import '@/core/device/writeBehindStorage';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { AlertsFab } from '@/domain/alerts/AlertsFab';
import { alertsUiStore, useAlerts } from '@/domain/alerts/alertsUiStore';
import { setPrintHealth } from '@/domain/alerts/printHealth';
import { Text } from '@/ui';
import { AlertsController } from './AlertsController';
import { AlertsSheetHost } from './AlertsSheetHost';

jest.mock('@/platform/audio', () => ({ audio: { createPlayer: () => null } }));
jest.mock('@/domain/live/realtime/socket', () => ({
  getSocket: () => ({ connected: false, on: () => {}, off: () => {} }),
  connectSocket: () => {},
}));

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
  expect(alertsUiStore.getState().sheetOpen).toBe(false);
  await shift.end();
});
