/*
 * Plays a start of the app that finds notes of an earlier run in the device's storage, and waits
 * until the service has heard both outcomes: one job that came out and one over which the app was
 * closed.
 */
import '@/core/device/writeBehindStorage';
import { renderHook, waitFor } from '@testing-library/react-native';
import { addPrintJob } from '#demo/flows/printJobs';
import { BRANCHES, RESTAURANT } from '#demo/seed/businesses';
import { printerId } from '#demo/seed/printers';
import { startTestShift } from '#tests/startTestShift';
import { keyValueStore } from '@/platform/keyValueStore';
import { useOwedTickets } from '../kitchen-tickets/useOwedTickets';

/**
 * The same text that `reportPaper.ts` puts together. A note with exactly this problem is reported
 * only if it was there before the start, since it otherwise means that a printer is still at work.
 */
const CUT_OFF_THERE =
  'La app se cerró mientras se imprimía. Puede haber salido: fijate en el papel antes de reimprimir.';

it('tells the service after a restart what came out before it, and over which papers the app was closed', async () => {
  const shift = await startTestShift();
  const job = { orderId: null, type: 'COMANDA_COCINA', payloadJson: { lines: [] } } as const;
  const outcomes = [null, CUT_OFF_THERE].map((problem) => {
    const { id } = addPrintJob(shift.demo, RESTAURANT, { ...job, printerId: printerId('Cocina') });
    return [id, { branchId: BRANCHES.center, problem }];
  });
  // The demo's own job objects, so the wait below sees their status change.
  const jobs = [...shift.demo.state.printJobs.values()];
  for (const claimed of jobs) claimed.status = 'SENT';
  const state = { outcomeOf: Object.fromEntries(outcomes) };
  // Key, field and the wrapping in `state` have to fit what the device notes read, and the notes
  // must be stored before the hook is rendered.
  await keyValueStore.setItem('kova-unreported-jobs', JSON.stringify({ state, version: 0 }));
  renderHook(useOwedTickets, { wrapper: shift.wrapper });
  await waitFor(() =>
    expect(jobs).toMatchObject([
      { status: 'PRINTED' },
      { status: 'FAILED', errorMessage: CUT_OFF_THERE },
    ]),
  );
  await shift.end();
});
