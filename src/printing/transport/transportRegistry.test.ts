/*
 * Follows tickets from `sendToPrinter` through the registry to a faked desktop bridge, and checks
 * what people are told where there is no way to print. The bridge is replaced by a spy on
 * `runtime.desktopBridge`, whose `invoke` records commands, hangs or fails as a test needs. The
 * real desktop transport runs on top of it, so its order of commands and its time limits are under
 * test too.
 */
import '@/core/device/writeBehindStorage';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { User } from '@/core/session/types';
import { bluetooth } from '@/platform/bluetooth';
import { bluetooth as browserBluetooth } from '@/platform/bluetooth/index.web';
import { runtime } from '@/platform/runtime';
import { preparePrinters } from '../preparePrinters';
import { mayBeOnPaper } from './mayBeOnPaper';
import { failureText } from './PrintTransportError';
import { sendToPrinter } from './sendToPrinter';
import { getThermalTransport, thermalUnavailableReason } from './transportRegistry';

const printer = { deviceId: 'AA', name: 'Caja', cols: 48, hasAutoCutter: true } as const;

beforeEach(() => {
  preparePrinters();
  // With nobody signed in, `sendToPrinter` would also disconnect, and the first test would see one
  // more command.
  useCurrentUserStore.getState().setUser({ id: 'cashier' } as User, {});
});
afterEach(() => jest.restoreAllMocks());

it('leaves the work to the desktop shell where there is one', async () => {
  const answers: Record<string, unknown> = { ble_scan: [{ id: 'BB', name: '' }] };
  const invoke = jest.fn(async (command: string, _args: object) => answers[command]);
  jest.spyOn(runtime, 'desktopBridge').mockImplementation((): never => ({ invoke }) as never);
  const transport = await getThermalTransport();
  await sendToPrinter(printer, Uint8Array.of(27, 64));
  expect(transport?.isConnected(printer)).toBe(true);
  // The shell's answer here is undefined, and anything but true counts as not connected. That
  // answer also corrects what `isConnected` says next.
  expect(await transport?.isConnectedLive?.(printer)).toBe(false);
  expect(transport?.isConnected(printer)).toBe(false);
  const found = jest.fn();
  // The shell takes whole seconds, at least one: 400 ms rounds to 0 and is raised to 1, 1500 ms
  // rounds to 2.
  await transport?.scan?.(found, 400);
  await transport?.scan?.(found, 1500);
  expect(found).toHaveBeenCalledWith({ ...printer, deviceId: 'BB', name: '' });
  expect(invoke.mock.calls).toEqual([
    ['ble_connect', { id: 'AA' }],
    ['ble_write', { id: 'AA', bytes: [27, 64] }],
    ['ble_is_connected', { id: 'AA' }],
    ['ble_scan', { secs: 1 }],
    ['ble_scan', { secs: 2 }],
  ]);
});

it('has a desktop shell let go of a printer only after the paper under way', async () => {
  const calls: string[] = [];
  let finish = () => {};
  const invoke = async (command: string) => {
    calls.push(command);
    if (command !== 'ble_write') return;
    await new Promise<void>((resolve) => {
      finish = resolve;
    });
    calls.push('paper');
  };
  jest.spyOn(runtime, 'desktopBridge').mockImplementation((): never => ({ invoke }) as never);
  const transport = await getThermalTransport();
  // `write` runs up to its first wait before it returns, so `finish` is already the real one and
  // `disconnect` finds the paper it has to wait for.
  const printing = transport?.write(printer, [27]);
  const leaving = transport?.disconnect(printer);
  finish();
  await Promise.all([printing, leaving]);
  expect(calls).toEqual(['ble_write', 'paper', 'ble_disconnect']);
  // The finished write marks the printer as connected, so `disconnect` has to clear that mark
  // afterwards.
  expect(transport?.isConnected(printer)).toBe(false);
});

it.each([
  ['before anything was printed', 'ble_connect', false],
  ['while it printed', 'ble_write', true],
])('knows of a shell that gave up %s whether there may be a paper', async (_when, at, expected) => {
  const invoke = async (command: string) => {
    // A bare text, not an Error. `failEarly` wraps it when connecting fails; from a write it
    // arrives as it is, is not noted as early, and so counts as maybe on paper.
    if (command === at) throw 'no answer';
  };
  jest.spyOn(runtime, 'desktopBridge').mockImplementation((): never => ({ invoke }) as never);
  const failure = await sendToPrinter(printer, [27]).catch((error) => error);
  expect(failureText(failure)).toBe('no answer');
  expect(mayBeOnPaper(failure)).toBe(expected);
});

it('does not wait for ever for a shell that never answers', async () => {
  jest.useFakeTimers();
  const invoke = () => new Promise(() => undefined);
  jest.spyOn(runtime, 'desktopBridge').mockImplementation((): never => ({ invoke }) as never);
  const printing = sendToPrinter(printer, [27]).catch(String);
  // Exactly the desktop transport's limit for connecting. The command for that hangs first, so no
  // write is ever sent.
  await jest.advanceTimersByTimeAsync(30_000);
  jest.useRealTimers();
  expect(await printing).toContain('La impresora no respondió a tiempo.');
});

it('says so where a shell has no commands for printers', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const create = jest.spyOn(bluetooth, 'createClient');
  jest.spyOn(runtime, 'desktopBridge').mockImplementation((): never => ({}) as never);
  expect(await thermalUnavailableReason()).toContain('KovaPOS Desktop no respondió');
  // A shell without commands must not make the app fall back to its own Bluetooth.
  expect(create).not.toHaveBeenCalled();
});

it('says once and for all why a browser can not print', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const create = jest
    .spyOn(bluetooth, 'createClient')
    .mockImplementation(browserBluetooth.createClient);
  // Both calls share one promise, and its null is kept.
  expect(await Promise.all([getThermalTransport(), getThermalTransport()])).toEqual([null, null]);
  expect(await thermalUnavailableReason()).toContain('no está disponible en esta build');
  await expect(sendToPrinter(printer, [])).rejects.toThrow('Bluetooth no disponible');
  // One attempt for four requests: the two above, the one for the reason and the one from
  // `sendToPrinter`.
  expect(create).toHaveBeenCalledTimes(1);
});
