import type { ThermalPrinter } from '../transport/ThermalPrinter';

export type PairedPrinters = {
  /** In the order of pairing. */
  printers: ThermalPrinter[];
  receiptId: string | null;
  /** Null: the kitchen follows the receipt printer. */
  kitchenId: string | null;
};

/** `selectedId` is what older releases called the receipt printer. */
type StoredRecord = Partial<Record<'printers' | 'receiptId' | 'selectedId' | 'kitchenId', unknown>>;

/** What the device holds, or null when that is not a record of printers. */
export function readPairedPrinters(text: string): PairedPrinters | null {
  const record: StoredRecord | null = JSON.parse(text);
  if (!Array.isArray(record?.printers)) return null;
  return {
    printers: record.printers.filter(isThermalPrinter).map(withOwnLink),
    receiptId: idOrNull(record.receiptId) ?? idOrNull(record.selectedId),
    kitchenId: idOrNull(record.kitchenId),
  };
}

/** Older releases let two printers stand for the same registered one, and only the first got its papers. */
function withOwnLink(printer: ThermalPrinter, index: number, all: ThermalPrinter[]) {
  const first = all.findIndex(({ printerId }) => printerId === printer.printerId);
  return printer.printerId && first < index ? { ...printer, printerId: undefined } : printer;
}

const idOrNull = (value: unknown) => (typeof value === 'string' ? value : null);

function isThermalPrinter(value: unknown): value is ThermalPrinter {
  const { deviceId, name, cols } = (value ?? {}) as Partial<ThermalPrinter>;
  return typeof deviceId === 'string' && typeof name === 'string' && (cols === 32 || cols === 48);
}
