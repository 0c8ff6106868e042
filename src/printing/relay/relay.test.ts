/*
 * Tests the choice of a printer on plain lists, then the whole relay against the demo server of a
 * test shift. The second test is one long sequence: its job counts build on each other, so a step
 * added or moved changes the numbers after it. Lost requests, lost answers and server errors are
 * set up through the shift's switches just before the call that meets them.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { startTestShift } from '#tests/startTestShift';
import { useUpdateBranchSettings } from '@/domain/branches/branchQueries';
import type { BackendPrinter } from '../server-printers/BackendPrinter';
import { pickRelayPrinter } from './pickRelayPrinter';
import { useRelayPrint } from './useRelayPrint';

jest.spyOn(console, 'error').mockImplementation();

let shift: Awaited<ReturnType<typeof startTestShift>>;

beforeAll(async () => {
  shift = await startTestShift();
});
afterAll(() => shift.end());

const inactive = { id: 'inactive', isActive: false, isDefault: true };
const kitchen = { id: 'kitchen', isActive: true, printStation: 'COCINA' };
const till = { id: 'till', isActive: true, isDefault: true };
const spare = { id: 'spare', isActive: true };

// Each case gives the printers and the ids expected for receipts and for kitchen tickets. Inactive
// printers never win, even as default. Receipts avoid the kitchen's printer while another is
// active, and prefer the default `till` to `spare`; with no kitchen station around, tickets go to
// `till` too.
it.each([
  ['receipts away from the kitchen', [inactive, kitchen, spare, till], 'till', 'kitchen'],
  ['all on the only printer', [inactive, kitchen], 'kitchen', 'kitchen'],
  ['the kitchen on the preferred one', [spare, till], 'till', 'till'],
  ['nowhere', [inactive], undefined, undefined],
])('prints %s', (_case, printers, receipt, ticket) => {
  const list = printers as Partial<BackendPrinter>[] as BackendPrinter[];
  expect(pickRelayPrinter(list, 'receipt')?.id).toBe(receipt);
  expect(pickRelayPrinter(list, 'kitchen')?.id).toBe(ticket);
});

it('sends tickets to the device that has the printer, or says why not', async () => {
  const orderId = [...shift.demo.state.orders.keys()][0] ?? '';
  // Both hooks share one render, so the change of settings at the end reaches `canRelay`.
  const { result } = renderHook(() => ({ ...useRelayPrint(), change: useUpdateBranchSettings() }), {
    wrapper: shift.wrapper,
  });
  await waitFor(() => expect(result.current.canRelay).toBe(true));

  expect(await result.current.relayReceipt(orderId)).toEqual({ ok: true, printerName: 'Caja' });
  expect(await result.current.relayKitchen(orderId, { tableLabel: 'Mesa 4' })).toEqual({
    ok: true,
    printerName: 'Cocina',
  });
  // A Map keeps the order of insertion, so the receipt must be relayed before the kitchen ticket.
  expect([...shift.demo.state.printJobs.values()]).toMatchObject([
    { type: 'TICKET_CLIENTE', orderId, payloadJson: { businessName: 'Comprobante' } },
    { type: 'COMANDA_COCINA', orderId, payloadJson: { tableLabel: 'Mesa 4' } },
  ]);

  // With the answer lost, the job has reached the server and the relay still reports success; with
  // the request lost, nothing has arrived and it fails. Only the first adds a job, so 2 become 3.
  for (const lose of ['answer', 'request'] as const) {
    shift.demo.switches.add({ method: 'POST', path: 'print-jobs', lose });
    const { ok } = await result.current.relayReceipt(orderId, { footer: lose });
    expect(ok).toBe(lose === 'answer');
  }
  expect(shift.demo.state.printJobs.size).toBe(3);

  // Another device prints it meanwhile, and the network stays away for longer.
  const late = () => result.current.relayReceipt(orderId, { footer: 'late' });
  // The job is stored, the fourth, but neither the answer nor a look at the jobs gets through, so
  // the relay has to report a failure.
  shift.demo.switches.add({ method: 'POST', path: 'print-jobs', lose: 'answer' });
  shift.demo.switches.add({ method: 'GET', path: 'print-jobs', lose: 'request' });
  expect(await late()).toMatchObject({ ok: false });
  for (const job of shift.demo.state.printJobs.values()) job.status = 'PRINTED';
  // The repeat finds its earlier job although that is printed by now, and the count stays at 4.
  // The same call once more is a new wish for paper and makes it 5.
  expect([await late(), shift.demo.state.printJobs.size]).toMatchObject([{ ok: true }, 4]);
  expect([await late(), shift.demo.state.printJobs.size]).toMatchObject([{ ok: true }, 5]);

  // Here reading the order fails, before any job is created, and the error comes back as text
  // instead of being thrown.
  shift.demo.switches.add({ path: 'pos-orders/*', answer: { status: 500 } });
  expect(await result.current.relayReceipt(orderId)).toMatchObject({
    ok: false,
    error: expect.stringContaining('Error en el servidor'),
  });
  expect(await result.current.relayReceipt('unknown')).toMatchObject({
    ok: false,
    error: expect.stringContaining('No encontramos'),
  });
  await act(() =>
    result.current.change.mutateAsync({
      branchId: BRANCHES.center,
      relayPrintWhenNoPrinter: false,
    }),
  );
  // `canRelay` follows the changed settings, while relayReceipt refuses by itself even if a caller
  // ignores that flag.
  await waitFor(() => expect(result.current.canRelay).toBe(false));
  expect(await result.current.relayReceipt(orderId)).toEqual({
    ok: false,
    error: 'El envío a otro equipo está desactivado en los ajustes de la sucursal.',
  });
});
