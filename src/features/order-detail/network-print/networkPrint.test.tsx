import '@/core/device/writeBehindStorage';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { printerId } from '#demo/seed/printers';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { NetworkPrintSheet } from './NetworkPrintSheet';

it('sends the chosen paper to a network printer, once', async () => {
  const shift = await startTestShift();
  const { orders, printers, printJobs } = shift.demo.state;
  const [orderId = ''] = orders.keys();
  Object.assign(printers.get(printerId('Cocina')) ?? {}, { type: 'NETWORK' });
  const onClose = jest.fn();
  render(
    <PhoneFrame>
      <NetworkPrintSheet orderId={orderId} onClose={onClose} />
    </PhoneFrame>,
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
