/*
 * Checks that a signed-out device gives its printer up, but not before the paper in progress is
 * complete. It runs the real print path over a fake Bluetooth library, once for each way a session
 * can end. The steps build on each other: print while signed in, sign out during a print, print
 * while signed out, then sign in again.
 */
import '@/core/device/writeBehindStorage';
import { FakeBleManager, FakePrinter } from '#tests/bluetooth/FakeBleManager';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { User } from '@/core/session/types';
import { androidPermissions } from '@/platform/androidPermissions';
import { preparePrinters } from '../preparePrinters';
import { printBytes } from './printBytes';
import { addThermalPrinter, useThermalPrinters } from './thermalPrinters';
import { warmThermalPrinters } from './warmThermalPrinters';

jest.mock('react-native-ble-plx', () => ({
  BleManager: jest.requireActual('#tests/bluetooth/FakeBleManager').FakeBleManager,
  ScanMode: { LowLatency: 2 },
}));

const PRINTER = { deviceId: 'AA:01', name: 'Caja', cols: 48, hasAutoCutter: true } as const;
const PAPER = Array(1000).fill(65);

it.each(['clearUser', 'suspendUser'] as const)(
  'leaves its printer to other devices after the last paper, once a session ends with %s',
  async (end) => {
    // The delay for each chunk keeps a paper under way long enough for the session to end in the
    // middle of it.
    const printer = Object.assign(new FakePrinter(PRINTER.deviceId), { chunkMs: 5 });
    FakeBleManager.reset(printer);
    jest.spyOn(androidPermissions, 'areGranted').mockResolvedValue(true);
    preparePrinters();
    const store = useCurrentUserStore.getState();
    store.setUser({ id: 'cashier' } as User, {});
    addThermalPrinter(PRINTER);
    // Polls until the printer is free. If it never is, the test runs into its time limit.
    const isFree = async () => {
      while (printer.isConnected) await new Promise((resolve) => setTimeout(resolve, 5));
    };

    expect(await printBytes(PAPER)).toEqual({ ok: true });
    expect(printer.isConnected).toBe(true);
    // Not awaited yet, so that the session ends while this paper is still printing.
    const last = printBytes(PAPER);
    store[end]();
    expect(await last).toEqual({ ok: true });
    await isFree();
    // Two papers of 1000 bytes each: the sign-out cut nothing off.
    expect(printer.connections.flat()).toHaveLength(2000);

    // A paper that waited for an answer calls the printer once more.
    expect(await printBytes(PAPER)).toEqual({ ok: true });
    await isFree();
    // Letting go ends the connection, not the pairing.
    expect(useThermalPrinters.getState().printers).toHaveLength(1);

    store.setUser({ id: 'waiter' } as User, {});
    await warmThermalPrinters([PRINTER]);
    expect(await printBytes(PAPER)).toEqual({ ok: true });
    // With somebody signed in again, the connection is kept after a paper, as at the start.
    expect(printer.isConnected).toBe(true);
    store.clearUser();
  },
);
