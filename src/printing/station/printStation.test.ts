/*
 * Runs the station against a demo service, with the printer transport and the foreground service
 * replaced by mocks. Tests put jobs into the service's queue, wake the station with socket events
 * or changes in the stores, and read the outcome from the listener status, the service's jobs and
 * the calls to the transport. The sign-in, the queue and the station outlive a test, so the order
 * of the tests counts: each switches the station off at its end, and the last one signs out
 * instead.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { BRANCHES } from '#demo/seed/businesses';
import { SAMPLE_PASSWORD } from '#demo/seed/people';
import { printerId } from '#demo/seed/printers';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { env } from '@/core/config/env';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { tokenStore } from '@/core/session/tokenStore';
import { disconnectSocket, getSocket } from '@/domain/live/realtime/socket';
import { appState } from '@/platform/appState';
import type { ForegroundService } from '@/platform/foregroundService/types';
import { keyValueStore } from '@/platform/keyValueStore';
import { useThermalPrinters } from '../paired-printers/thermalPrinters';
import { createPrintJob } from '../print-jobs/createPrintJob';
import type { ThermalTransport } from '../transport/ThermalTransport';
import { setThermalTransportFactory } from '../transport/transportRegistry';
import { useListenerStatus } from './listenerStatus';
import { startPrintStation, wakePrintStation } from './printStation';
import { hydrateStationMode, setStationModeEnabled } from './stationMode';
import { useRetryPrintJob } from './useRetryPrintJob';

type Task = Parameters<ForegroundService['start']>[1];

// The service gets its address only when it starts, so beforeAll fills it into this object.
jest.mock('@/core/config/env', () => ({ env: { wsUrl: '' } }));

const mockService = {
  start: jest.fn(async (_notice: unknown, _task: Task) => {}),
  stop: jest.fn(async () => {}),
};
// Jest lifts this call above the constants, and the imports may run the factory before mockService
// has its value. The getter puts off reading it until somebody uses the service.
jest.mock('@/platform/foregroundService', () => ({
  get foregroundService() {
    return mockService;
  },
}));

let shift: Awaited<ReturnType<typeof startTestShift>>;
const written = jest.fn<Promise<void>, unknown[]>(async () => {});

beforeAll(async () => {
  shift = await startTestShift();
  Object.assign(env, { wsUrl: shift.demo.apiUrl });
  const json = { email: 'duena@boldo.test', password: SAMPLE_PASSWORD };
  const session = await apiClient.post('auth/login', { json }).json<{ accessToken: string }>();
  await tokenStore.persist(session.accessToken);
  setThermalTransportFactory(
    async () =>
      ({
        connect: async () => {},
        write: written,
      }) as Partial<ThermalTransport> as ThermalTransport,
  );
  // Both devices are linked to the same printer of the service, so a job could go to either. The
  // tests expect all of them on the first.
  useThermalPrinters.setState({
    printers: [
      {
        deviceId: 'till',
        name: 'Caja',
        cols: 48,
        hasAutoCutter: true,
        printerId: printerId('Caja'),
      },
      {
        deviceId: 'spare',
        name: 'Otra',
        cols: 48,
        hasAutoCutter: true,
        printerId: printerId('Caja'),
      },
    ],
  });
  // Until the mode is hydrated, follow() starts no station, even where it is switched on.
  await hydrateStationMode();
});

// Forgets the calls but keeps the implementations, so writing still succeeds in the next test.
beforeEach(() => jest.clearAllMocks());

afterAll(async () => {
  disconnectSocket();
  await shift.end();
});

/**
 * Has to match the app's own text to the letter: one test puts it into the storage, another waits
 * for the app to write it there.
 */
const CUT_OFF_THERE =
  'La app se cerró mientras se imprimía. Puede haber salido: fijate en el papel antes de reimprimir.';

let orderNumber = 0;

/**
 * Without an order the ticket can't be taken for an echo of an earlier one, and no order is read
 * early for it. The number counts up, so no two tickets have the same content.
 */
const order = () =>
  createPrintJob({
    printerId: printerId('Caja'),
    orderId: null,
    type: 'COMANDA_COCINA',
    payloadJson: {
      orderNumber: ++orderNumber,
      lines: [{ name: 'Barros Luco', quantity: 1 }],
      diningMode: null,
    },
  });

it('tells the service what came out before a restart, and over which papers the app was closed', async () => {
  const claimed = [await order(), await order()].map(({ id }) =>
    shift.demo.state.printJobs.get(id),
  );
  // Changes the service's own records: both jobs are now claimed, with no end reported.
  for (const job of claimed) Object.assign(job ?? {}, { status: 'SENT' });
  const outcomes = claimed.map((job, index) => [
    job?.id,
    { branchId: BRANCHES.center, problem: index === 0 ? null : CUT_OFF_THERE },
  ]);
  const state = { outcomeOf: Object.fromEntries(outcomes) };
  // Has to be in the storage before the station starts, since listen() reports the left papers as
  // it begins. A problem of null stands for a paper that came out.
  await keyValueStore.setItem('kova-unreported-jobs', JSON.stringify({ state, version: 0 }));
  setStationModeEnabled(true);
  startPrintStation();
  await waitFor(() =>
    expect(claimed).toMatchObject([
      { status: 'PRINTED' },
      { status: 'FAILED', errorMessage: CUT_OFF_THERE },
    ]),
  );
  // Both ends are only reported. Printing again could put a second ticket on the paper.
  expect(written).not.toHaveBeenCalled();
  act(() => setStationModeEnabled(false));
});

it('prints what comes in while it is a station, and only then', async () => {
  const { result } = renderHook(useListenerStatus);
  startPrintStation();
  // Starting only subscribes to the stores here: with the mode off, follow() finds no tenant to
  // listen for.
  expect(result.current.phase).toBe('off');
  await order();
  act(() => setStationModeEnabled(true));
  // The order from before the switch comes out without any event, because a new station begins
  // with a drain.
  await waitFor(() =>
    expect(result.current).toMatchObject({ printedCount: 1, serviceRunning: true }),
  );
  // An event sent before the socket is connected would be lost, so the test waits for it first.
  await waitFor(() => expect(getSocket().connected).toBe(true));
  await waitFor(() => expect(result.current.phase).toBe('listening'));

  // The job is there only after the event that announced it.
  // An order comes in while the ticket of another one is on its way to the paper.
  let finish = () => {};
  // The first ticket is out by now, so this holds back the second one until finish() is called.
  // Writes after it succeed at once again.
  written.mockImplementationOnce(
    () =>
      new Promise((resolve) => {
        finish = resolve;
      }),
  );
  await order();
  shift.demo.realtime.emitToAll('online:new_order');
  await waitFor(() => expect(written).toHaveBeenCalledTimes(2));
  // Should the app be closed now, its next start tells of this paper.
  await waitFor(async () =>
    expect(await keyValueStore.getItem('kova-unreported-jobs')).toContain(CUT_OFF_THERE),
  );
  await order();
  shift.demo.realtime.emitToAll('online:new_order');
  // Looks are a second apart, so some fall into these two seconds while the second ticket is still
  // being written. They must neither print it again nor lose the third.
  await act(() => new Promise((resolve) => setTimeout(resolve, 2000)));
  finish();
  await waitFor(() => expect(result.current.printedCount).toBe(3));
  expect(result.current).toMatchObject({ lastPrintedLabel: 'Comanda cocina', lastError: null });
  expect(written.mock.calls.map(([printer]) => printer)).toEqual(
    Array(3).fill(expect.objectContaining({ deviceId: 'till' })),
  );

  act(() => setStationModeEnabled(false));
  expect(result.current).toMatchObject({ phase: 'off', printedCount: 0 });
  await waitFor(() => expect(mockService.stop).toHaveBeenCalledTimes(1));
  // Stays in the queue, as no station is on. The next test relies on it: it makes no order of its
  // own and expects one paper.
  await order();
  // Drops the requests that making the order has caused, so that the list below holds only what
  // follows the event.
  shift.takeCalls();
  shift.demo.realtime.emitToAll('online:new_order');
  await act(() => new Promise((resolve) => setTimeout(resolve, 100)));
  expect(shift.takeCalls()).toEqual([]);
});

it('begins once its branch is known, and prints at once what somebody there puts back', async () => {
  const { activeBranchId, setActiveBranch } = useCurrentUserStore.getState();
  const { result } = renderHook(
    () => ({ status: useListenerStatus(), retry: useRetryPrintJob() }),
    {
      wrapper: shift.wrapper,
    },
  );
  // The mode is on and the user signed in, yet without a branch follow() has no tenant, and the
  // phase stays off.
  act(() => {
    setActiveBranch(null);
    setStationModeEnabled(true);
  });
  expect(result.current.status.phase).toBe('off');
  act(() => setActiveBranch(activeBranchId));
  await waitFor(() => expect(result.current.status).toMatchObject({ printedCount: 1 }));
  expect(result.current.status.lastError).toBeNull();

  await waitFor(() => expect(result.current.status.phase).toBe('listening'));
  // A Map keeps the order of insertion, so the last job is the one that was just printed. Marking
  // it as failed makes it one that can be put back.
  const job = found([...shift.demo.state.printJobs.values()].at(-1), 'the job');
  job.status = 'FAILED';
  await act(() => result.current.retry.mutateAsync(job));
  // Two, because the station has run on since the first paper. A new start would have set the
  // count back to 0.
  await waitFor(() => expect(result.current.status.printedCount).toBe(2));
  act(() => setStationModeEnabled(false));
});

it('soon finds what another device sends for an order, and asks at most once a second', async () => {
  const { result } = renderHook(useListenerStatus);
  act(() => setStationModeEnabled(true));
  await waitFor(() => expect(getSocket().connected).toBe(true));
  await waitFor(() => expect(result.current.phase).toBe('listening'));
  // From here on, the requests come from the events and not from the drains at the start.
  shift.takeCalls();
  const start = Date.now();
  for (let event = 0; event < 30; event++) {
    shift.demo.realtime.emitToAll(event % 2 ? 'order:created' : 'order:updated');
    await act(() => new Promise((resolve) => setTimeout(resolve, 50)));
  }
  const looks = shift.takeCalls().filter((call) => call === 'GET print-jobs').length;
  expect(looks).toBeGreaterThan(0);
  // One look at once and one for each second begun: if the 30 events take 1600 ms, the limit is 1
  // + 2 = 3.
  expect(looks).toBeLessThanOrEqual(1 + Math.ceil((Date.now() - start) / 1000));
  // No event is emitted after this one. The last of the 30 set the looks back to five, which
  // leaves some seconds to find the job.
  await order();
  await waitFor(() => expect(result.current.printedCount).toBe(1));
  act(() => setStationModeEnabled(false));
});

it('gets its service with a message when the system refused it before, and ends with the sign-out', async () => {
  // Refuses the first start alone, the one that the station tries by itself. The message's attempt
  // then succeeds.
  mockService.start.mockRejectedValueOnce(new Error('Start not allowed from the background'));
  const { result } = renderHook(useListenerStatus);
  act(() => setStationModeEnabled(true));
  await waitFor(() => expect(result.current.phase).toBe('listening'));
  expect(result.current.serviceRunning).toBe(false);
  // As long as the service runs, so does the message's task: after it the app's code may be ended.
  jest.spyOn(appState, 'isActive').mockReturnValue(false);
  const hasResolved = jest.fn();
  // With the app inactive, wakePrintStation waits for the end of the station. The void keeps act
  // from waiting for it too, which would block the test before the sign-out.
  await act(async () => void wakePrintStation().then(hasResolved));
  await waitFor(() => expect(result.current.serviceRunning).toBe(true));
  await act(() => new Promise((resolve) => setTimeout(resolve, 100)));
  expect(hasResolved).not.toHaveBeenCalled();

  // Signing out leaves the mode on, but follow() finds no user and ends the station. That settles
  // hasEnded, and with it the message's task.
  act(() => useCurrentUserStore.getState().clearUser());
  await waitFor(() => expect(hasResolved).toHaveBeenCalled());
  expect(result.current).toMatchObject({ phase: 'off', serviceRunning: false });
  await waitFor(() => expect(mockService.stop).toHaveBeenCalledTimes(1));
});
