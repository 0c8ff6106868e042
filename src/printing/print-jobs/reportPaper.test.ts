import '@/core/device/writeBehindStorage';
import { renderHook, waitFor } from '@testing-library/react-native';
import { addPrintJob } from '#demo/flows/printJobs';
import { BRANCHES, RESTAURANT } from '#demo/seed/businesses';
import { printerId } from '#demo/seed/printers';
import { startTestShift } from '#tests/startTestShift';
import { keyValueStore } from '@/platform/keyValueStore';
import { useOwedTickets } from '../kitchen-tickets/useOwedTickets';

it('tells the service after a restart of what came out before it', async () => {
  const shift = await startTestShift();
  const job = { orderId: null, type: 'COMANDA_COCINA', payloadJson: { lines: [] } } as const;
  const { id } = addPrintJob(shift.demo, RESTAURANT, { ...job, printerId: printerId('Cocina') });
  const printed = shift.demo.state.printJobs.get(id);
  Object.assign(printed ?? {}, { status: 'SENT' });
  const state = { branchOf: { [id]: BRANCHES.center } };
  await keyValueStore.setItem('kova-unreported-jobs', JSON.stringify({ state, version: 0 }));
  renderHook(useOwedTickets, { wrapper: shift.wrapper });
  await waitFor(() => expect(printed?.status).toBe('PRINTED'));
  await shift.end();
});
