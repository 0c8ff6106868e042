import { useThermalUnavailableReason } from '../transport/transportRegistry';
import { kickDrawer, printBytes } from './printBytes';
import { printReceipt, printReceiptFromOrder } from './printReceipt';
import { kitchenPrinter, receiptPrinter, useThermalPrinters } from './thermalPrinters';

const PRINTING = {
  printReceipt,
  printReceiptFromOrder,
  printBytes,
  kickDrawer,
};

/** Prints on the printers paired with this device. Nothing here rejects: the answers say what failed. */
export function usePrintThermal() {
  const paired = useThermalPrinters();
  const unavailableReason = useThermalUnavailableReason();
  const printer = receiptPrinter(paired);
  return {
    available: printer !== null && unavailableReason === null,
    printer,
    kitchenPrinter: kitchenPrinter(paired),
    ...PRINTING,
  };
}
