import { deviceStore } from '@/core/device/deviceStore';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { ThermalPrinter } from '../transport/ThermalPrinter';
import { getThermalTransport } from '../transport/transportRegistry';
import type { PairedPrinters } from './readPairedPrinters';
import { readPairedPrinters } from './readPairedPrinters';

const { useStore, change, hydrate } = deviceStore<PairedPrinters>({
  key: 'kova.thermalPrinters.v1',
  initial: { printers: [], receiptId: null, kitchenId: null },
  read: readPairedPrinters,
});

/** The printers of this device and their roles. They outlive a sign-out. */
export const useThermalPrinters = useStore;

export const hydrateThermalPrinters = hydrate;

export function addThermalPrinter(printer: ThermalPrinter) {
  const paired = { ...printer, ...standsHere() };
  change(({ printers, receiptId }) => ({
    printers: [...without(printers, printer.deviceId), paired],
    receiptId: receiptId ?? printer.deviceId,
  }));
}

/** Whoever pairs or links a printer is beside it. */
function standsHere(): Pick<ThermalPrinter, 'branchId'> {
  const { activeBranchId } = useCurrentUserStore.getState();
  return activeBranchId ? { branchId: activeBranchId } : {};
}

export function removeThermalPrinter(deviceId: string) {
  const removed = useThermalPrinters.getState().printers.find(hasId(deviceId));
  change((paired) => {
    const printers = without(paired.printers, deviceId);
    return {
      printers,
      receiptId: paired.receiptId === deviceId ? (printers[0]?.deviceId ?? null) : paired.receiptId,
      kitchenId: paired.kitchenId === deviceId ? null : paired.kitchenId,
    };
  });
  if (removed) void letGoOf(removed);
}

/** A printer serves one device at a time, and the next one may be waiting for it. */
async function letGoOf(printer: ThermalPrinter) {
  const transport = await getThermalTransport();
  await transport?.disconnect(printer).catch(() => undefined);
}

export const setReceiptPrinter = (receiptId: string | null) => change(() => ({ receiptId }));

/** Null: the kitchen follows the receipt printer. */
export const setKitchenPrinter = (kitchenId: string | null) => change(() => ({ kitchenId }));

/** A field given as undefined is removed. */
export function updateThermalPrinter(deviceId: string, changes: Partial<ThermalPrinter>) {
  const all = changes.printerId ? { ...changes, ...standsHere() } : changes;
  change(({ printers }) => ({
    printers: printers.map((printer) =>
      printer.deviceId === deviceId ? { ...printer, ...all } : printer,
    ),
  }));
}

export const receiptPrinter = ({ printers, receiptId }: PairedPrinters) =>
  printers.find(hasId(receiptId)) ?? null;

export const kitchenPrinter = (paired: PairedPrinters) =>
  paired.printers.find(hasId(paired.kitchenId)) ?? receiptPrinter(paired);

const hasId =
  (id: string | null) =>
  ({ deviceId }: ThermalPrinter) =>
    deviceId === id;

const without = (printers: readonly ThermalPrinter[], id: string) =>
  printers.filter(({ deviceId }) => deviceId !== id);
