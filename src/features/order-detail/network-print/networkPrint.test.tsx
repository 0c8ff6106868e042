import { stumbleAfter } from '#tests/stumbleAfter';
import '@/core/device/writeBehindStorage';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { printerId } from '#demo/seed/printers';
import { expectFailures } from '#tests/expectFailures';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { NetworkPrintSheet } from './NetworkPrintSheet';

jest.mock('@/printing/transport/pause', () => ({ pause: jest.fn() }));

it('sends the chosen paper to a network printer, once, and tells when nobody prints there', async () => {
  const toasts: AddToastOptions[] = [];
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  const titles = () => toasts.map(({ title }) => title);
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

  await waitFor(() =>
    expect(titles()).toEqual([
      'Enviado a la impresora de red',
      'Cocina todavía no tomó la comanda',
    ]),
  );
  toasts.splice(0);

  expectFailures();
  // The service queues the other one, and stumbles over that and all that follows.
  stumbleAfter(shift.demo.switches, { method: 'POST', path: 'print-jobs' });
  fireEvent.press(screen.getByRole('radio', { name: 'Comprobante' }));
  fireEvent.press(printer);
  await waitFor(() => expect(toasts[0]?.description).toMatch(/^Puede que ya esté hecho/));
  shift.demo.switches.clear();
  fireEvent.press(printer);
  await waitFor(() => expect(toasts[1]?.title).toBe('Enviado a la impresora de red'));
  expect(printJobs.size).toBe(2);
  await waitFor(() => expect(toasts[2]?.title).toBe('El comprobante no salió en Cocina'));
  await shift.end();
});
