/*
 * Follows papers that are sent by hand to a printer of the demo service: when people are told that
 * nobody took one, and that a repeated press does not queue it again. The first test holds time
 * still with a mocked pause and lets the watcher go on one look at a time; the second one drives
 * the sheet itself. Both put in their own toast adapter and end the shift that they started.
 */
import { stumbleAfter } from '#tests/stumbleAfter';
import '@/core/device/writeBehindStorage';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { addPrintJob } from '#demo/flows/printJobs';
import { RESTAURANT } from '#demo/seed/businesses';
import { printerId } from '#demo/seed/printers';
import { expectFailures } from '#tests/expectFailures';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { queueByHand } from '@/printing/kitchen-tickets/queueByHand';
import { pause } from '@/printing/transport/pause';
import { NetworkPrintSheet } from './NetworkPrintSheet';

// Without a real wait the looks at a job follow each other at once, unless a test gives the mock
// an implementation, as the first one does.
jest.mock('@/printing/transport/pause', () => ({ pause: jest.fn() }));

it('tells of a ticket where nobody is at work, and only until it is out', async () => {
  // Holds what is on the screen now and not what was ever shown, since a dismissed notice is
  // deleted by the same key that added it.
  const shown = new Map<string, string>();
  setToastAdapter({
    add: ({ title, dedupeKey = title }) => {
      shown.set(dedupeKey, title);
      return dedupeKey;
    },
    dismiss: (id) => shown.delete(id),
    isShown: (id) => shown.has(id),
  });
  // Every pause leaves its resolver here. isPausing waits until the watcher rests, and look wakes
  // it for one more look; the two have to take turns, or look would find nothing to release.
  const pauses: (() => void)[] = [];
  jest.mocked(pause).mockImplementation(() => new Promise((resolve) => pauses.push(resolve)));
  const isPausing = () => waitFor(() => expect(pauses).toHaveLength(1));
  const look = () => pauses.pop()?.();
  const shift = await startTestShift();
  const { orders, printJobs } = shift.demo.state;
  const [orderId = ''] = orders.keys();
  const kitchen = { id: printerId('Cocina'), name: 'Cocina' };
  await queueByHand(orderId, kitchen);
  // Taken before the receipts are added, while the ticket is the only job.
  const [ticket] = printJobs.values();
  const payloadJson = { lines: [], total: '0' };
  const receipt = { printerId: kitchen.id, orderId, type: 'TICKET_CLIENTE', payloadJson } as const;
  const others = [1, 2].map(() => addPrintJob(shift.demo, RESTAURANT, receipt));
  await isPausing();
  // One receipt is taken between one look and the next, so the printer's station is visibly at
  // work and the waiting ticket is no reason for a notice.
  for (const { id } of others) {
    look();
    await isPausing();
    // A station has taken it.
    Object.assign(printJobs.get(id) ?? {}, { status: 'SENT' });
  }
  // This look still finds the second receipt newly taken and stays quiet. Only the one after it,
  // with no change in between, brings the notice.
  look();
  await isPausing();
  expect([...shown.values()]).toEqual([]);
  look();
  await waitFor(() => expect([...shown.values()]).toEqual(['Cocina todavía no tomó la comanda']));
  await isPausing();
  // Once the ticket is out, the next look has to take its notice away again.
  Object.assign(ticket ?? {}, { status: 'PRINTED' });
  look();
  await waitFor(() => expect([...shown.values()]).toEqual([]));
  jest.mocked(pause).mockReset();
  await shift.end();
});

it('sends the chosen paper to a network printer, once, and tells when nobody prints there', async () => {
  const toasts: AddToastOptions[] = [];
  // push returns the new length, which serves as the id of the toast.
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  const titles = () => toasts.map(({ title }) => title);
  const shift = await startTestShift();
  const { orders, printers, printJobs } = shift.demo.state;
  const [orderId = ''] = orders.keys();
  // Only network printers are offered, so one is made of the kitchen's; "Caja" is left as it was
  // and must not appear.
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
  // Arrives while the first press is still being worked on, and must not add a second job.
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
  // Empties the very array that the adapter fills, so that the indexes below begin at 0 again.
  toasts.splice(0);

  expectFailures();
  // The service queues the other one, and stumbles over that and all that follows.
  stumbleAfter(shift.demo.switches, { method: 'POST', path: 'print-jobs' });
  fireEvent.press(screen.getByRole('radio', { name: 'Comprobante' }));
  fireEvent.press(printer);
  // The receipt is queued, but its answer and what follows fail, so the toast can only say that it
  // may be done.
  await waitFor(() => expect(toasts[0]?.description).toMatch(/^Puede que ya esté hecho/));
  shift.demo.switches.clear();
  fireEvent.press(printer);
  await waitFor(() => expect(toasts[1]?.title).toBe('Enviado a la impresora de red'));
  // The kitchen ticket and one receipt: the second press was told as sent without adding another
  // job.
  expect(printJobs.size).toBe(2);
  await waitFor(() => expect(toasts[2]?.title).toBe('El comprobante no salió en Cocina'));
  await shift.end();
});
