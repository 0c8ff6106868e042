/*
 * Checks how paired printers get connected, watched and let go, from the warm-up before a sale to
 * the status a screen shows. All tests share one fake transport, whose `connect` calls are the
 * evidence. The clock is fake too, so intervals and limits pass only when `wait` moves it.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { User } from '@/core/session/types';
import { androidPermissions } from '@/platform/androidPermissions';
import type { ThermalPrinter } from '../transport/ThermalPrinter';
import type { ThermalTransport } from '../transport/ThermalTransport';
import { setThermalTransportFactory } from '../transport/transportRegistry';
import { removeThermalPrinter, useThermalPrinters } from './thermalPrinters';
import { usePrinterAutoConnect } from './usePrinterAutoConnect';
import { usePrinterConnection } from './usePrinterConnection';
import { warmThermalPrinters } from './warmThermalPrinters';

const printer = (deviceId: string): ThermalPrinter => ({
  deviceId,
  name: deviceId,
  cols: 48,
  hasAutoCutter: true,
});

const transport = {
  isConnected: jest.fn(() => false),
  isConnectedLive: jest.fn(async (): Promise<boolean> => false),
  connect: jest.fn(async () => {}),
  write: async () => {},
  disconnect: jest.fn(async () => {}),
} satisfies ThermalTransport;

/**
 * Each call has the printer as its one argument, so flattening gives the printers in the order
 * they were connected.
 */
const connected = () => transport.connect.mock.calls.flat();

beforeEach(() => {
  jest.useFakeTimers();
  // Clears the recorded calls, so that `connected()` starts empty, but keeps the default behaviour
  // of the mocks.
  jest.clearAllMocks();
  jest.spyOn(androidPermissions, 'request').mockResolvedValue(true);
  setThermalTransportFactory(async () => transport);
  useCurrentUserStore.getState().setUser({ id: 'cashier' } as User, {});
});
afterEach(() => jest.useRealTimers());

/**
 * Runs inside `act`, so that state changes set off by timers and promises reach the hook before
 * the next check.
 */
const wait = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));

it('connects ahead of a sale, each printer once in a while', async () => {
  const [till, bar] = [printer('till'), printer('bar')];
  // The second argument is the current time in milliseconds. The repeated printer connects once
  // and the null is passed over.
  await warmThermalPrinters([till, till, null], 0);
  expect(connected()).toEqual([till]);
  // The till was tried 10 seconds ago, which is too recent; the bar is new. At 20 seconds the till
  // is due again.
  await warmThermalPrinters([till, bar], 10_000);
  expect(connected()).toEqual([till, bar]);
  await warmThermalPrinters([till], 20_000);
  expect(connected()).toEqual([till, bar, till]);
  // Enough time has passed by 60 seconds, but a printer that is already connected is not called,
  // so the count stays at 3.
  transport.isConnected.mockReturnValueOnce(true);
  await warmThermalPrinters([till], 60_000);
  expect(connected()).toHaveLength(3);
});

it('connects the printers in use whenever the app comes to the screen', async () => {
  const listen = jest.spyOn(AppState, 'addEventListener');
  const printers = [printer('till'), printer('spare')];
  // Only the till has a task here. The spare is paired but prints nothing, so it must not be
  // connected.
  useThermalPrinters.setState({ printers, receiptId: 'till', kitchenId: null });
  await renderHook(usePrinterAutoConnect);
  await wait(0);
  expect(connected()).toEqual([printers[0]]);
  // Takes the handler from the latest subscription, to play the app's way to the background and
  // back by hand.
  const [, report] = listen.mock.calls.at(-1) ?? [];
  report?.('background');
  report?.('active');
  await wait(0);
  expect(connected()).toEqual([printers[0], printers[0]]);
});

it('leaves a removed printer to other devices', async () => {
  useThermalPrinters.setState({ printers: [printer('till')] });
  removeThermalPrinter('till');
  await wait(0);
  expect(transport.disconnect).toHaveBeenCalledWith(printer('till'));
});

it('asks a printer that was just paired at once', async () => {
  transport.isConnectedLive.mockResolvedValueOnce(true);
  const { result, rerender } = await renderHook(usePrinterConnection, { initialProps: [] });
  // The printer arrives after the first render. No time passes on the clock, so a status of
  // connected proves that the hook did not wait for its next regular check.
  await rerender([printer('till')]);
  await wait(0);
  expect(result.current.statusOf('till')).toBe('connected');
});

it('shows the newest state of a connection, and why it failed', async () => {
  const till = printer('till');
  const { result } = await renderHook(() => usePrinterConnection([till]));
  const status = () => result.current.statusOf('till');
  let answerLate = (_isConnected: boolean) => {};
  // Holds back the answer to one check, so that it can arrive after somebody has pressed connect.
  transport.isConnectedLive.mockImplementationOnce(
    () =>
      new Promise((resolve) => {
        answerLate = resolve;
      }),
  );
  await wait(2000);
  transport.connect.mockImplementationOnce(() => new Promise(() => {}));
  const outcome = result.current.connect(till);
  await wait(100);
  // This answer belongs to a question from before the connect and must not turn the status back to
  // disconnected.
  answerLate(false);
  await wait(2000);
  expect(status()).toBe('connecting');
  // With the 2.1 seconds before, this passes the 15-second limit of a connect that never settles.
  await wait(15_000);
  expect(await outcome).toBe(false);
  expect(status()).toBe('disconnected');
  expect(result.current.lastError('till')).toMatch(/^No respondió en 15 segundos/);
  transport.isConnectedLive.mockResolvedValue(true);
  await wait(2000);
  expect(status()).toBe('connected');
});
