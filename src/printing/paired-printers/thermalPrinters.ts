import { create } from 'zustand';
import { keyValueStore } from '@/platform/keyValueStore';
import { getThermalTransport } from '../transport/transportRegistry';
import { readPairedPrinters } from './readPairedPrinters';
import type { PairedPrinters, ThermalPrinter } from './ThermalPrinter';

const STORAGE_KEY = 'kova.thermalPrinters.v1';

type Change = (paired: PairedPrinters) => PairedPrinters;

/** The printers of this device and their roles. They outlive a sign-out. */
export const useThermalPrinters = create<PairedPrinters>()(() => ({
  printers: [],
  receiptId: null,
  kitchenId: null,
}));

/** What changed before the device's record was read, which must not be lost to it; null afterwards. */
let earlyChanges: Change[] | null = [];
let reading: Promise<void> | null = null;

/** Reads the device's record once, however many wait for it. */
export function hydrateThermalPrinters(): Promise<void> {
  reading ??= hydrate();
  return reading;
}

async function hydrate() {
  const stored = await keyValueStore.getItem(STORAGE_KEY).catch(() => null);
  const changes = earlyChanges ?? [];
  earlyChanges = null;
  const paired = readPairedPrinters(stored);
  if (paired) useThermalPrinters.setState(changes.reduce((state, change) => change(state), paired));
  if (changes.length > 0) save();
}

export const addThermalPrinter = (printer: ThermalPrinter) =>
  apply(({ printers, receiptId, kitchenId }) => ({
    printers: [...without(printers, printer.deviceId), printer],
    receiptId: receiptId ?? printer.deviceId,
    kitchenId,
  }));

export function removeThermalPrinter(deviceId: string) {
  const removed = useThermalPrinters.getState().printers.find(hasId(deviceId));
  apply((paired) => {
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

export const setReceiptPrinter = (receiptId: string | null) =>
  apply((paired) => ({ ...paired, receiptId }));

/** Null: the kitchen follows the receipt printer. */
export const setKitchenPrinter = (kitchenId: string | null) =>
  apply((paired) => ({ ...paired, kitchenId }));

/** A field given as undefined is removed. */
export const updateThermalPrinter = (deviceId: string, changes: Partial<ThermalPrinter>) =>
  apply((paired) => ({
    ...paired,
    printers: paired.printers.map((printer) =>
      printer.deviceId === deviceId ? { ...printer, ...changes } : printer,
    ),
  }));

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

function apply(change: Change) {
  useThermalPrinters.setState(change);
  if (earlyChanges) earlyChanges.push(change);
  else save();
}

function save() {
  const text = JSON.stringify(useThermalPrinters.getState());
  // The next change writes the whole record again.
  keyValueStore.setItem(STORAGE_KEY, text).catch(() => undefined);
}
