import '@/core/device/writeBehindStorage';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { printerId } from '#demo/seed/printers';
import { startTestShift } from '#tests/startTestShift';
import { OverlayHost } from '@/ui';
import { NetworkPrintSheet } from './NetworkPrintSheet';

const METRICS = {
  frame: { x: 0, y: 0, width: 390, height: 844 },
  insets: { top: 0, left: 0, right: 0, bottom: 0 },
};

it('sends the chosen paper to a network printer, once', async () => {
  const shift = await startTestShift();
  const { orders, printers, printJobs } = shift.demo.state;
  const [orderId = ''] = orders.keys();
  Object.assign(printers.get(printerId('Cocina')) ?? {}, { type: 'NETWORK' });
  const onClose = jest.fn();
  render(
    <SafeAreaProvider initialMetrics={METRICS}>
      <OverlayHost>
        <NetworkPrintSheet orderId={orderId} onClose={onClose} />
      </OverlayHost>
    </SafeAreaProvider>,
    { wrapper: shift.wrapper },
  );
  const printer = await screen.findByRole('button', { name: 'Cocina' });
  expect(screen.queryByRole('button', { name: 'Caja' })).toBeNull();
  fireEvent.press(screen.getByRole('radio', { name: 'Comanda' }));
  fireEvent.press(printer);
  fireEvent.press(printer);
  await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1));
  expect([...printJobs.values()]).toMatchObject([
    { type: 'COMANDA_COCINA', orderId, printerId: printerId('Cocina') },
  ]);
  await shift.end();
});
