import { deviceStore } from '@/core/device/deviceStore';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { normalizeStation } from '@/domain/kitchen/routing/normalizeStation';
import type { BackendPrinter } from '../server-printers/BackendPrinter';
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
  change(({ printers, receiptId }) => {
    const others = without(printers, printer.deviceId);
    // Whoever pairs one with its link does it for the kitchen.
    const isForKitchen = printer.printerId !== undefined && others.length > 0;
    return {
      printers: [...others.map(withoutLink(printer.printerId)), paired],
      receiptId: receiptId ?? (isForKitchen ? null : printer.deviceId),
    };
  });
}

/** Whoever pairs or links a printer is beside it. */
function standsHere(): Pick<ThermalPrinter, 'branchId'> {
  const { activeBranchId } = useCurrentUserStore.getState();
  return activeBranchId ? { branchId: activeBranchId } : {};
}

/** Where none of the others may take over the receipts, the next one that is paired does. */
export function removeThermalPrinter(
  deviceId: string,
  mayTakeReceipts: (printer: ThermalPrinter) => boolean = () => true,
) {
  const removed = useThermalPrinters.getState().printers.find(hasId(deviceId));
  change((paired) => {
    const printers = without(paired.printers, deviceId);
    const heir = printers.find(mayTakeReceipts);
    return {
      printers,
      receiptId: paired.receiptId === deviceId ? (heir?.deviceId ?? null) : paired.receiptId,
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
      printer.deviceId === deviceId
        ? { ...printer, ...all }
        : withoutLink(changes.printerId)(printer),
    ),
  }));
}

/**
 * Papers for a registered printer come out of this one from now on. A station of the same name goes with them, and the
 * kitchen: they would keep the dishes that this device sells at the printer that had both.
 */
export function linkThermalPrinter(
  deviceId: string,
  { id, printStation }: Pick<BackendPrinter, 'id' | 'printStation'>,
) {
  const { printers } = useThermalPrinters.getState();
  const earlier = printers.find(
    (printer) =>
      printer.deviceId !== deviceId &&
      printer.printerId === id &&
      normalizeStation(printer.station) === normalizeStation(printStation),
  );
  const station = printers.find(hasId(deviceId))?.station ?? earlier?.station;
  updateThermalPrinter(deviceId, {
    printerId: id,
    linkedStation: printStation ?? undefined,
    notPrinterId: undefined,
    station,
  });
  if (earlier) giveUpKitchen([earlier.deviceId], deviceId);
}

/** For printers that another one replaces. They keep the receipts, which nobody looks for in a kitchen. */
export const giveUpKitchen = (deviceIds: readonly string[], successorId: string) =>
  change(({ printers, kitchenId }) => ({
    printers: printers.map((printer) =>
      deviceIds.includes(printer.deviceId) ? { ...printer, station: undefined } : printer,
    ),
    kitchenId: kitchenId !== null && deviceIds.includes(kitchenId) ? successorId : kitchenId,
  }));

export const receiptPrinter = ({ printers, receiptId }: PairedPrinters) =>
  printers.find(hasId(receiptId)) ?? null;

export const kitchenPrinter = (paired: PairedPrinters) =>
  paired.printers.find(hasId(paired.kitchenId)) ?? receiptPrinter(paired);

/** Of two printers that stand for the same registered one, only the first would get its papers. */
const withoutLink =
  (printerId: string | undefined) =>
  (printer: ThermalPrinter): ThermalPrinter =>
    printerId && printer.printerId === printerId ? { ...printer, printerId: undefined } : printer;

const hasId =
  (id: string | null) =>
  ({ deviceId }: ThermalPrinter) =>
    deviceId === id;

const without = (printers: readonly ThermalPrinter[], id: string) =>
  printers.filter(({ deviceId }) => deviceId !== id);
